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

Reader<Clip>::Plan Reader<Clip>::Read(const Json& json)
{
	Plan plan;
	plan.clip.data = ClipData::Read(json);
	return plan;
}

Clip Reader<Clip>::Build(const Plan& plan, const Assembly& assembly)
{
	if (*plan.fits)
		return plan.clip;
	for (const ClipData::Track& track : plan.clip.data->tracks) {
		Object* target = track.path.empty() ? assembly.self : assembly.Find(track.path);
		const bool has = track.what == ClipData::Track::What::Active ||
		    (track.what == ClipData::Track::What::Sprite ? target->Get<SpriteGraphic>() != nullptr
		                                                 : static_cast<bool>(Property::Find(*target, track.property)));
		if (!has)
			throw std::runtime_error(target->Path() + " has no \"" + track.property + "\" that a clip could change");
	}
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
	if (plays > 1 && std::ranges::all_of(targets, stands) && std::ranges::all_of(events, answers))
		return;
	targets.clear();
	for (const ClipData::Track& track : data.tracks) {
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

void ClipRun::Play(bool decided)
{
	plays++;
	loops = decided;
	time = 0;
	called = -1;
	playing = true;
	begun = Time::Clock();
	Bind();
	Pose();
}

void ClipRun::Advance(double now)
{
	const std::uint32_t play = plays;
	const float length = clip.data->length;
	// Counted as a wait is counted, so that a routine that waits for the clip's length goes on in the frame of its end.
	while (playing && plays == play && now >= begun + length)
		EndRound();
	if (playing && plays == play && ShowAt(static_cast<float>(now - begun)))
		ShowOrHide();
}

void ClipRun::EndRound()
{
	const float length = clip.data->length;
	if (!ShowAt(length))
		return;
	const bool again = loops && length > 0;
	playing = again;
	ShowOrHide();
	if (again && !playing)
		return;
	begun += length;
	called = -1;
	whenOver();
}

bool ClipRun::ShowAt(float moment)
{
	const std::uint32_t play = plays;
	time = moment;
	Pose();
	FireEvents();
	return playing && plays == play;
}

void ClipRun::Pose()
{
	for (std::size_t i = 0; i < targets.size(); i++) {
		const ClipData::Track& track = clip.data->tracks[i];
		const Target& target = targets[i];
		const auto& keys = track.keys;
		std::size_t next = 0;
		while (next < keys.size() && keys[next].time <= time)
			next++;
		const ClipData::Key& last = keys[next > 0 ? next - 1 : 0];
		switch (track.what) {
		case ClipData::Track::What::Numbers:
			if (!target.property)
				break;
			if (next == 0 || next == keys.size()) {
				target.property.Write(last.values);
			} else {
				const ClipData::Key& key = keys[next];
				const float part = Eased(key.ease, (time - last.time) / (key.time - last.time));
				target.property.Write(Mix(last.values, key.values, part));
			}
			break;
		case ClipData::Track::What::Sprite:
			if (target.graphic)
				target.graphic->sprite = last.sprite;
			break;
		case ClipData::Track::What::Active:
			if (target.object && !track.path.empty())
				target.object->SetActive(last.values[0] != 0);
			break;
		}
	}
}

// The player's own object is shown or hidden last: hiding it ends the clip, and its events must have come by then.
void ClipRun::ShowOrHide()
{
	for (const ClipData::Track& track : clip.data->tracks) {
		if (track.what != ClipData::Track::What::Active || !track.path.empty())
			continue;
		const auto next = std::upper_bound(track.keys.begin(), track.keys.end(), time,
		    [](float at, const ClipData::Key& key) { return at < key.time; });
		player->object->SetActive((next == track.keys.begin() ? next : next - 1)->values[0] != 0);
	}
}

void ClipRun::FireEvents()
{
	const std::uint32_t play = plays;
	const float now = time, before = std::exchange(called, now);
	for (std::size_t i = 0; i < events.size() && play == plays && playing; i++) {
		const float at = clip.data->events[i].time;
		if (at > before && at <= now)
			events[i].Fire();
	}
}
