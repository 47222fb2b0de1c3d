/*
 * Plays clips on numbered tracks and dresses the children in a skin. Play puts a run on a track
 * and sees to it that one movement is under way, which calls Advance every frame until no track
 * plays any more. Runs are kept for reuse, while the tracks only point to them.
 */
#include "engine/motion/Figure.h"

#include "engine/core/World.h"
#include "engine/draw/Image.h"

#include <algorithm>

static const auto figureDescription = Describe<Figure>("Figure")
                                          .Field("Clips", &Figure::Clips)
                                          .Field("Skins", &Figure::Skins)
                                          .Field("Skin", &Figure::Skin)
                                          .Field("Default", &Figure::Default)
                                          .Field("OnEnd", &Figure::OnEnd)
                                          .Operation("Act", &Figure::Act);

bool Figure::Advance(double now)
{
	// What a clip calls may change the tracks.
	for (auto track = tracks.begin(); track != tracks.end();) {
		// The number outlives the track: if a callback clears the tracks, the iterator is no
		// longer valid, but upper_bound still finds the next higher one.
		const int number = track->first;
		track->second->Advance(now);
		track = tracks.upper_bound(number);
	}
	// False ends the movement; the next Play then starts a new one.
	return std::ranges::any_of(tracks, [](const auto& track) { return track.second->IsPlaying(); });
}

void Figure::Play(int number, const std::string& name, bool loops)
{
	const auto clip = Clips.find(name);
	if (clip == Clips.end() || !IsShown())
		return;
	const auto whenOver = [this, name] { OnEnd.Fire(name); };
	// Made only at the first play of this clip on this track. A map does not move its elements, so
	// the pointers in the tracks stay valid as others are added.
	ClipRun& run = runs.try_emplace({number, name}, this, clip->second, whenOver).first->second;
	ClipRun*& track = tracks[number];
	if (track)
		track->Stop();
	track = &run;
	track->Play(loops);
	if (!motion)
		motion = new MovementOf(this);
}

void Figure::ClearTracks()
{
	for (const auto& [number, run] : tracks)
		run->Stop();
	tracks.clear();
}

void Figure::Wear(const std::string& skin)
{
	const auto found = Skins.find(skin);
	if (found == Skins.end())
		return;
	Skin = skin;
	for (const auto& [part, sprite] : found->second) {
		Object* child = object->Child(part);
		if (!child)
			continue;
		SetSprite(*child, sprite);
		child->SetActive(!sprite.IsEmpty());
	}
}

void Figure::OnEnable()
{
	Wear(Skin);
	// Its other faces will be wanted without notice.
	object->ForEach<Image>([](Image* part) { part->sprite.Prepare(); }, true);
	Play(0, Default, true);
}
