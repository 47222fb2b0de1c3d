/*
 * Checks clips against the object that plays them and runs them over time. Play() binds tracks and
 * events to their objects and shows the first pose; Advance() then closes the rounds that have
 * passed, poses for the time since `begun` and fires the events that are due. Events and
 * `whenOver` can stop or restart the same run, so the code after them asks GoesOn() with the
 * play's number from before.
 */
#include "engine/motion/Clip.h"

#include "engine/core/World.h"
#include "engine/draw/SpriteGraphic.h"
#include "engine/motion/ClipData.h"

#include <algorithm>

float Clip::Length() const
{
	return data ? data->length : 0;
}

const std::string& Clip::Next() const
{
	static const std::string none;
	return data ? data->next : none;
}

static bool CanChange(Object& target, const ClipData::Track& track)
{
	switch (track.what) {
	case ClipData::Track::What::Active:
		return true;
	case ClipData::Track::What::Sprite:
		return target.Get<SpriteGraphic>() != nullptr;
	default:
		return static_cast<bool>(Property::Find(target, track.property));
	}
}

Reader<Clip>::Plan Reader<Clip>::Read(const Json& json)
{
	Plan plan;
	plan.clip.data = ClipData::Read(json);
	return plan;
}

Clip Reader<Clip>::Build(const Plan& plan, const Assembly& assembly)
{
	// Copies of a plan share `fits`, so the check is made once and not for every object built from
	// it.
	if (*plan.fits)
		return plan.clip;
	for (const ClipData::Track& track : plan.clip.data->tracks) {
		Object* target = track.path.empty() ? assembly.self : assembly.Find(track.path);
		if (!CanChange(*target, track))
			throw std::runtime_error(target->Path() + " has no \"" + track.property + "\" that a clip could change");
	}
	// Built only to bring out mistakes; the results are dropped, since Bind() makes its own for
	// each run.
	for (const ClipData::Event& event : plan.clip.data->events)
		Reader<Signal>::Build(event.call, assembly);
	*plan.fits = true;
	return plan.clip;
}

ClipRun::ClipRun(Component* player, Clip clip, std::function<void()> whenOver)
    : player(player), clip(std::move(clip)), whenOver(std::move(whenOver))
{}

void ClipRun::Bind()
{
	const ClipData& data = *clip.data;
	// Parts of the object may have gone since, or live on as something else.
	const auto stands = [](const Target& target) { return target.object != nullptr; };
	const auto answers = [](const Signal& event) {
		return std::all_of(event.bindings.begin(), event.bindings.end(),
		    [](const Signal::Binding& binding) { return binding.target != nullptr; });
	};
	// Binding is kept between plays while every target still stands. One lost object or listener
	// has all of it looked up again.
	const bool isBound = targets.size() == data.tracks.size() && events.size() == data.events.size();
	if (isBound && std::ranges::all_of(targets, stands) && std::ranges::all_of(events, answers))
		return;
	targets.clear();
	for (const ClipData::Track& track : data.tracks) {
		// Added even if the object is not found, because Pose() pairs targets and tracks by index.
		Target& target = targets.emplace_back();
		target.object = track.path.empty() ? player->object : player->object->Child(track.path);
		if (!target.object)
			continue;
		if (track.what == ClipData::Track::What::Numbers)
			target.property = Property::Find(*target.object, track.property);
		else if (track.what == ClipData::Track::What::Sprite)
			target.graphic = target.object->Get<SpriteGraphic>();
	}
	events.clear();
	const Assembly assembly{player->object, player->object};
	for (const ClipData::Event& event : data.events) {
		Signal& signal = events.emplace_back();
		World::Guard(player->object, "a clip's event", [&] { signal = Reader<Signal>::Build(event.call, assembly); });
	}
}

void ClipRun::Play()
{
	Play(clip.data->loops);
}

void ClipRun::Play(bool again)
{
	// A new number makes GoesOn() fail for an earlier play that is still in the midst of firing an
	// event.
	plays++;
	playing = true;
	loops = again;
	begun = Time::Clock();
	nextEvent = 0;
	Bind();
	// Only the pose: events at time 0 wait for the first Advance().
	Pose(0);
}

// A late frame may close several rounds. With a loop of 0.5 begun at 10 and `now` at 11.2, rounds
// end at 10.5 and 11, each with its events and `whenOver`, and then the pose for 0.2 is shown.
void ClipRun::Advance(double now)
{
	if (!playing)
		return;
	// Counted as a wait is counted, so that a routine that waits for the clip's length goes on in the frame of its end.
	while (now >= begun + clip.data->length)
		if (!EndRound())
			return;
	const auto time = static_cast<float>(now - begun);
	if (ShowAt(time))
		ShowOrHide(time);
}

bool ClipRun::EndRound()
{
	const std::uint32_t play = plays;
	const float length = clip.data->length;
	if (!ShowAt(length))
		return false;
	// The next round is ready before anybody hears of this one's end: they may stop the clip or begin it anew.
	playing = loops && length > 0;
	// Moved on by the length and not set to the present time, so a loop does not drift with the
	// frames.
	begun += length;
	nextEvent = 0;
	ShowOrHide(length);
	whenOver();
	// False after a clip that does not loop, as `playing` was cleared above. That ends the loop in
	// Advance().
	return GoesOn(play);
}

bool ClipRun::ShowAt(float time)
{
	const std::uint32_t play = plays;
	Pose(time);
	// `nextEvent` is raised before the event fires. If the event begins the clip anew, Play() sets
	// it to 0, and that must not be overwritten.
	while (GoesOn(play) && nextEvent < events.size() && clip.data->events[nextEvent].time <= time)
		events[nextEvent++].Fire();
	return GoesOn(play);
}

void ClipRun::Pose(float time)
{
	for (std::size_t i = 0; i < targets.size(); i++) {
		const ClipData::Track& track = clip.data->tracks[i];
		const Target& target = targets[i];
		switch (track.what) {
		case ClipData::Track::What::Numbers:
			target.property.Write(track.ValuesAt(time));
			break;
		case ClipData::Track::What::Sprite:
			if (target.graphic)
				target.graphic->sprite = track.KeyAt(time).sprite;
			break;
		case ClipData::Track::What::Active:
			// An empty path is the player itself, which is left to ShowOrHide().
			if (target.object && !track.path.empty())
				target.object->SetActive(track.KeyAt(time).values[0] != 0);
			break;
		}
	}
}

// The player's own object is shown or hidden last: hiding it ends the clip, and its events must have come by then.
void ClipRun::ShowOrHide(float time)
{
	for (const ClipData::Track& track : clip.data->tracks)
		if (track.what == ClipData::Track::What::Active && track.path.empty())
			player->object->SetActive(track.KeyAt(time).values[0] != 0);
}
