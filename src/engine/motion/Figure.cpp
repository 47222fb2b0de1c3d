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
                                          .Operation("Act", &Figure::Act)
                                          .Operation("Wear", &Figure::Wear)
                                          .Operation("ClearTracks", &Figure::ClearTracks);

// All tracks of a figure are carried on together, the lowest first, so that the higher one wins.
class FigureMotion final : public Movement
{
public:
	explicit FigureMotion(Figure* figure) : figure(figure) {}
	bool Advance(double now) override { return figure && figure->Advance(now); }

private:
	Ref<Figure> figure;
};

bool Figure::Advance(double now)
{
	// What a clip calls may change the tracks.
	for (auto track = tracks.begin(); track != tracks.end();) {
		const int number = track->first;
		track->second->Advance(now);
		track = tracks.upper_bound(number);
	}
	return std::ranges::any_of(tracks, [](const auto& track) { return track.second->IsPlaying(); });
}

void Figure::Play(int number, const std::string& name, bool loops)
{
	const auto clip = Clips.find(name);
	if (clip == Clips.end() || !IsShown())
		return;
	ClipRun::Owned& run = runs[{number, name}];
	if (!run)
		run.reset(new ClipRun(this, clip->second, [this, name] { OnEnd.Fire(name); }));
	ClipRun*& track = tracks[number];
	if (track)
		track->Stop();
	track = run.get();
	track->PlayLed(loops);
	if (!motion) {
		auto* made = new FigureMotion(this);
		made->Begin();
		motion = made;
	}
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
