/*
 * Plays a mumbled clip and moves the mouth for a fixed time that goes with the clip's number, not
 * with the sound itself. Mumble passes through Idle first, which stops a running Talk, so that two
 * of them do not fight over the image. TalkSprites needs at least one sprite, as Idle takes the
 * first one as soon as the head is enabled.
 */
#include "map/companions/ExplorerHead.h"

#include "app/sound/MusicFactory.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/draw/Image.h"
#include "engine/sound/AudioSource.h"

#include <array>

static const auto explorerHeadDescription = Describe<ExplorerHead>("ExplorerHead")
                                                .Field("TalkSprites", &ExplorerHead::TalkSprites)
                                                .Field("Mumbles", &ExplorerHead::Mumbles)
                                                .Operation("Mumble", &ExplorerHead::Mumble);

// By clip; any further one is said with a closed mouth.
static constexpr std::array SpeakingTimes = {1.1f, 1.2f, 2.5f, 1.6f, 2.0f};
static constexpr float MouthTime = 0.08f;

void ExplorerHead::Mumble(int index)
{
	const auto clip = static_cast<std::size_t>(index);
	const MusicFactory& sounds = *MusicFactory::Current();
	auto* voice = Get<AudioSource>();
	voice->clip = Mumbles.at(clip);
	voice->volume = static_cast<float>(sounds.SoundVolume) / 100;
	// With the sound off, the mouth still moves.
	if (sounds.IsOpenSound)
		voice->Play();
	Idle();
	if (clip < SpeakingTimes.size())
		Run(Talk(SpeakingTimes[clip]));
}

// The mouth opens frame by frame, stays for a moment, and closes in the same way.
Routine ExplorerHead::Talk(float seconds)
{
	// With three sprites a round has five steps and shows 1, 2, 2, 1, 0: the widest mouth lasts
	// for two steps, 0.16 seconds, and the closed one ends the round.
	const std::size_t round = 2 * TalkSprites.size() - 1;
	for (float spoken = 0; spoken < seconds; spoken += Time::Delta()) {
		const std::size_t step = static_cast<std::size_t>(spoken / MouthTime) % round + 1;
		Get<Image>()->sprite = TalkSprites[std::min(step, round - step)];
		co_await NextFrame();
	}
	Idle();
}

void ExplorerHead::Idle()
{
	StopRoutines();
	Get<Image>()->sprite = TalkSprites.front();
}
