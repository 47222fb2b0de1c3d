#include "engine/motion/Clip.h"

#include "engine/core/Assets.h"
#include "engine/core/World.h"
#include "engine/draw/SpriteGraphic.h"
#include "engine/motion/Ease.h"

#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>

struct ClipData
{
	struct Key
	{
		float time;
		Ease ease;
		Property::Values values;
		Sprite sprite;
	};
	struct Track
	{
		enum class What : std::uint8_t
		{
			Numbers,
			Active,
			Sprite
		};
		What what;
		std::string path;
		std::string property;
		std::vector<Key> keys;
	};
	struct Event
	{
		float time;
		Reader<Signal>::Plan call;
	};
	std::vector<Track> tracks;
	std::vector<Event> events;
	std::string next;
	float length = 0;
	bool loops = false;
};

namespace {

// Which words a clip may use, and how many numbers their keys have. Others name a field: "CanvasGroup.Alpha".
struct Word
{
	std::size_t least;
	std::size_t most;
};
const std::map<std::string, Word, std::less<>> words = {{"position", {2, 3}}, {"x", {1, 1}}, {"y", {1, 1}},
    {"rotation", {1, 1}}, {"scale", {1, 2}}, {"alpha", {1, 1}}, {"fill", {1, 1}}, {"color", {3, 4}}};

[[noreturn]] void Fail(const std::string& text)
{
	throw std::runtime_error(text);
}

// "Component.Field" must be a number or a colour.
Word WordOf(const std::string& property)
{
	if (const auto word = words.find(property); word != words.end())
		return word->second;
	const auto dot = property.find('.');
	const Kind* kind = dot == std::string::npos ? nullptr : Kind::Find(property.substr(0, dot));
	const Kind::FieldInfo* field = kind ? kind->FindField(property.substr(dot + 1)) : nullptr;
	if (!field)
		Fail("nothing is called \"" + property + "\"");
	if (field->Holds(typeid(float)))
		return {1, 1};
	if (field->Holds(typeid(Color)))
		return {3, 4};
	Fail("\"" + property + "\" is nothing that moves");
}

Property::Values ReadValues(const Json& json, const std::string& property, Word word)
{
	if (word.most == 4) {
		const Color color = Reader<Color>::Read(json);
		return {color.r, color.g, color.b, color.a};
	}
	if (json.is_number() && word.least == 1) {
		const float value = Reader<float>::Read(json);
		return {value, value};
	}
	if (!json.is_array() || json.size() < std::max<std::size_t>(word.least, 2) || json.size() > word.most)
		Fail("\"" + property + "\" cannot be " + json.dump());
	Property::Values values{};
	for (std::size_t i = 0; i < json.size(); i++)
		values[i] = Reader<float>::Read(json[i]);
	return values;
}

ClipData::Track ReadTrack(const std::string& path, const std::string& property, const Json& keys)
{
	ClipData::Track track{ClipData::Track::What::Numbers, path == "." ? "" : path, property, {}};
	Word word{};
	if (property == "active")
		track.what = ClipData::Track::What::Active;
	else if (property == "sprite")
		track.what = ClipData::Track::What::Sprite;
	else
		word = WordOf(property);
	ExpectArray(keys);
	for (const Json& json : keys) {
		if (!json.is_array() || json.size() < 2 || json.size() > 3)
			Fail("a key is [time, value] or [time, value, ease], not " + json.dump());
		ClipData::Key key{Reader<float>::Read(json[0]), Ease::OutQuad, {}, {}};
		if (!track.keys.empty() && key.time < track.keys.back().time)
			Fail("the keys of \"" + property + "\" are not in order");
		if (track.what == ClipData::Track::What::Active)
			key.values[0] = Reader<bool>::Read(json[1]);
		else if (track.what == ClipData::Track::What::Sprite)
			key.sprite = Reader<Sprite>::Read(json[1]);
		else
			key.values = ReadValues(json[1], property, word);
		// A place without a depth leaves the depth alone.
		if (property == "position" && json[1].size() == 2)
			track.property = "place";
		if (json.size() > 2)
			key.ease = Reader<Ease>::Read(json[2]);
		track.keys.push_back(std::move(key));
	}
	if (track.keys.empty())
		Fail("\"" + property + "\" has no keys");
	return track;
}

std::shared_ptr<ClipData> ReadClip(const Json& json)
{
	auto clip = std::make_shared<ClipData>();
	ExpectObject(json);
	for (const auto& [word, value] : json.items()) {
		if (word == "tracks") {
			for (const auto& [path, properties] : value.items()) {
				ExpectObject(properties);
				for (const auto& [property, keys] : properties.items()) {
					try {
						clip->tracks.push_back(ReadTrack(path, property, keys));
					} catch (const std::exception& error) {
						Fail("tracks/" + path + "/" + property + ": " + error.what());
					}
				}
			}
		} else if (word == "events") {
			ExpectArray(value);
			for (const Json& event : value) {
				if (!event.is_array() || event.size() != 2)
					Fail("an event is [time, \"Component.Operation(argument)\"], not " + event.dump());
				clip->events.push_back({Reader<float>::Read(event[0]), Reader<Signal>::Read(event[1])});
			}
		} else if (word == "length") {
			clip->length = Reader<float>::Read(value);
		} else if (word == "loop") {
			clip->loops = Reader<bool>::Read(value);
		} else if (word == "next") {
			clip->next = Reader<std::string>::Read(value);
		} else if (word != "note") {
			Fail("unknown word \"" + word + "\"");
		}
	}
	std::stable_sort(
	    clip->events.begin(), clip->events.end(), [](const auto& a, const auto& b) { return a.time < b.time; });
	if (clip->length <= 0) {
		for (const auto& track : clip->tracks)
			clip->length = std::max(clip->length, track.keys.back().time);
		if (!clip->events.empty())
			clip->length = std::max(clip->length, clip->events.back().time);
	}
	return clip;
}

std::shared_ptr<const ClipData> LoadClip(const std::string& name)
{
	static std::map<std::string, std::shared_ptr<const ClipData>> known;
	const std::string path = Assets::Path("clips/" + name + ".json");
	auto& clip = known[path];
	if (clip)
		return clip;
	std::ifstream in(path);
	if (!in)
		Fail("there is no clip \"" + name + "\"");
	try {
		clip = ReadClip(Json::parse(in));
	} catch (const std::exception& error) {
		Fail("clips/" + name + ".json: " + error.what());
	}
	return clip;
}

} // namespace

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
	plan.clip.data = json.is_string() ? LoadClip(json.get<std::string>()) : ReadClip(json);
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
			Fail(target->Path() + " has no \"" + track.property + "\" that a clip could change");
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
	const float length = clip.data->length;
	const std::uint32_t play = plays;
	while (playing) {
		// Counted as a wait is counted, so that a routine that waits for the clip's length goes on in the frame of its
		// end.
		const bool reached = now >= begun + length;
		time = reached ? length : static_cast<float>(now - begun);
		Pose();
		FireEvents();
		if (plays != play || !playing)
			return;
		const bool over = reached && (!loops || length <= 0);
		if (over)
			playing = false;
		ShowOrHide();
		if (!over && (!reached || !playing))
			return;
		whenOver();
		if (over || plays != play)
			return;
		begun += length;
		time = 0;
		called = -1;
	}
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
				Property::Values values;
				for (std::size_t n = 0; n < values.size(); n++)
					values[n] = Mix(last.values[n], key.values[n], part);
				target.property.Write(values);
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
