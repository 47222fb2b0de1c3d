/*
 * Plays one of several named clips at a time. Play() stops the latest run, starts the chosen one
 * and makes a MovementOf if there is none; Advance() passes the time to the present run and
 * answers whether it still plays.
 */
#include "engine/motion/ClipPlayer.h"

static const auto clipPlayerDescription = Describe<ClipPlayer>("ClipPlayer")
                                              .Field("Clips", &ClipPlayer::Clips)
                                              .Field("Default", &ClipPlayer::Default)
                                              .Field("PlayOnShow", &ClipPlayer::PlayOnShow)
                                              .Field("OnEnd", &ClipPlayer::OnEnd)
                                              .Operation("Play", &ClipPlayer::Play);

const std::string& ClipPlayer::NameOr(const std::string& clip) const
{
	if (!clip.empty())
		return clip;
	return Default.empty() && Clips.size() == 1 ? Clips.begin()->first : Default;
}

void ClipPlayer::Play(const std::string& name)
{
	const auto clip = Clips.find(NameOr(name));
	if (clip == Clips.end() || !IsShown())
		return;
	Stop();
	latest = clip->first;
	const auto whenOver = [this, played = latest, next = clip->second.Next()] {
		OnEnd.Fire(played);
		// Not if a listener of OnEnd has begun a clip, nor while this one loops.
		if (!next.empty() && !IsPlaying())
			Play(next);
	};
	// An existing run is used again with its first callback. Entries of a std::map do not move, so
	// `run` stays valid as others are added.
	run = &runs.try_emplace(latest, this, clip->second, whenOver).first->second;
	run->Play();
	if (!motion)
		motion = new MovementOf(this);
}

bool ClipPlayer::Advance(double now)
{
	// `run` is set by now, since Play() makes the movement only after it.
	run->Advance(now);
	return IsPlaying();
}

float ClipPlayer::Length(const std::string& clip) const
{
	const auto found = Clips.find(NameOr(clip));
	return found == Clips.end() ? 0 : found->second.Length();
}

void ClipPlayer::OnEnable()
{
	if (PlayOnShow)
		Play();
}
