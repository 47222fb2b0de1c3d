/*
 * Turns a clip's JSON into ClipData and works out a track's values at a given time. A string names
 * a file under clips, which is read once and then shared; other JSON is read where it stands. The
 * readers throw at the first mistake, and the callers above them add the track or the file to the
 * message. Playing relies on what is ensured here: tracks have keys, and keys and events are in
 * order of time.
 */
#include "engine/motion/ClipData.h"

#include "engine/core/Assets.h"

#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>

namespace {

// How the values of a property are written.
enum class Form
{
	Number,
	// One number or two.
	Scale,
	// Two numbers or three.
	Place,
	Color,
	Sprite,
	Active
};
// Other words name a field: "CanvasGroup.Alpha".
const std::map<std::string, Form, std::less<>> forms = {{"position", Form::Place}, {"x", Form::Number},
    {"y", Form::Number}, {"rotation", Form::Number}, {"scale", Form::Scale}, {"alpha", Form::Number},
    {"fill", Form::Number}, {"color", Form::Color}, {"sprite", Form::Sprite}, {"active", Form::Active}};

// Being [[noreturn]], it lets FormOf() end without a value and use `field` right after the check.
[[noreturn]] void Fail(const std::string& text)
{
	throw std::runtime_error(text);
}

Form FormOf(const std::string& property)
{
	if (const auto form = forms.find(property); form != forms.end())
		return form->second;
	// "CanvasGroup.Alpha" is split at its first dot into the kind and its field. Only float and
	// Color fields are accepted.
	const auto dot = property.find('.');
	const Kind* kind = dot == std::string::npos ? nullptr : Kind::Find(property.substr(0, dot));
	const Kind::FieldInfo* field = kind ? kind->FindField(property.substr(dot + 1)) : nullptr;
	if (!field)
		Fail("nothing is called \"" + property + "\"");
	if (field->Holds(typeid(float)))
		return Form::Number;
	if (field->Holds(typeid(Color)))
		return Form::Color;
	Fail("\"" + property + "\" is nothing that moves");
}

// A single number fills both values, so a scale of 0.5 becomes 0.5 by 0.5. A place needs two or
// three numbers, a scale takes one or two, and a plain number refuses arrays.
Property::Values ReadNumbers(const Json& json, const std::string& property, Form form)
{
	if (json.is_number() && form != Form::Place) {
		const float value = Reader<float>::Read(json);
		return {value, value};
	}
	const bool isPair = json.is_array() && json.size() == 2;
	const bool hasDepth = json.is_array() && json.size() == 3 && form == Form::Place;
	if (form == Form::Number || (!isPair && !hasDepth))
		Fail("\"" + property + "\" cannot be " + json.dump());
	Property::Values values{};
	for (std::size_t i = 0; i < json.size(); i++)
		values[i] = Reader<float>::Read(json[i]);
	return values;
}

ClipData::Key ReadKey(const Json& json, const std::string& property, Form form)
{
	if (!json.is_array() || json.size() < 2 || json.size() > 3)
		Fail("a key is [time, value] or [time, value, ease], not " + json.dump());
	// The ease belongs to the way towards this key, so that of a track's first key has no effect.
	// OutQuad holds where none is written.
	ClipData::Key key{Reader<float>::Read(json[0]), Ease::OutQuad, {}, {}};
	if (form == Form::Active) {
		// Kept as 1 or 0; ClipRun compares it with 0.
		key.values[0] = Reader<bool>::Read(json[1]);
	} else if (form == Form::Sprite) {
		key.sprite = Reader<Sprite>::Read(json[1]);
	} else if (form == Form::Color) {
		const Color color = Reader<Color>::Read(json[1]);
		key.values = {color.r, color.g, color.b, color.a};
	} else {
		key.values = ReadNumbers(json[1], property, form);
	}
	if (json.size() > 2)
		key.ease = Reader<Ease>::Read(json[2]);
	return key;
}

ClipData::Track ReadTrack(const std::string& path, const std::string& property, const Json& keys)
{
	using What = ClipData::Track::What;
	const Form form = FormOf(property);
	// The player's own "." becomes an empty path, which is what ClipRun looks for.
	ClipData::Track track{What::Numbers, path == "." ? "" : path, property, {}};
	if (form == Form::Active)
		track.what = What::Active;
	else if (form == Form::Sprite)
		track.what = What::Sprite;
	ExpectArray(keys);
	if (keys.empty())
		Fail("\"" + property + "\" has no keys");
	for (const Json& key : keys)
		track.keys.push_back(ReadKey(key, property, form));
	// Equal times are allowed and make a jump: from that time on the later key counts.
	if (!std::ranges::is_sorted(track.keys, {}, &ClipData::Key::time))
		Fail("the keys of \"" + property + "\" are not in order");
	// A place without a depth leaves the depth alone.
	if (property == "position" && std::ranges::any_of(keys, [](const Json& key) { return key[1].size() == 2; }))
		track.property = "place";
	return track;
}

std::vector<ClipData::Track> ReadTracks(const Json& json)
{
	std::vector<ClipData::Track> tracks;
	for (const auto& [path, properties] : json.items()) {
		ExpectObject(properties);
		for (const auto& [property, keys] : properties.items()) {
			try {
				tracks.push_back(ReadTrack(path, property, keys));
			} catch (const std::exception& error) {
				// A mistake in "alpha" of "Shine" is reported with "tracks/Shine/alpha: " before
				// it.
				Fail("tracks/" + path + "/" + property + ": " + error.what());
			}
		}
	}
	return tracks;
}

std::vector<ClipData::Event> ReadEvents(const Json& json)
{
	std::vector<ClipData::Event> events;
	ExpectArray(json);
	for (const Json& event : json) {
		if (!event.is_array() || event.size() != 2)
			Fail("an event is [time, \"Component.Operation(argument)\"], not " + event.dump());
		events.push_back({Reader<float>::Read(event[0]), Reader<Signal>::Read(event[1])});
	}
	// Events may be written in any order, but ClipRun walks through them once from the front.
	// Those of the same time keep their written order.
	std::ranges::stable_sort(events, {}, &ClipData::Event::time);
	return events;
}

std::shared_ptr<ClipData> ReadClip(const Json& json)
{
	auto clip = std::make_shared<ClipData>();
	ExpectObject(json);
	for (const auto& [word, value] : json.items()) {
		if (word == "tracks")
			clip->tracks = ReadTracks(value);
		else if (word == "events")
			clip->events = ReadEvents(value);
		else if (word == "length")
			clip->length = Reader<float>::Read(value);
		else if (word == "loop")
			clip->loops = Reader<bool>::Read(value);
		else if (word == "next")
			clip->next = Reader<std::string>::Read(value);
		else if (word != "note")
			Fail("unknown word \"" + word + "\"");
	}
	// Without a positive length the clip lasts until its last key or event: keys up to 0.4 and an
	// event at 0.5 give 0.5. A written length may be shorter, and events after it never fire.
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
	// A failed read leaves an empty pointer here, so the next call tries the file again.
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

std::shared_ptr<const ClipData> ClipData::Read(const Json& json)
{
	return json.is_string() ? LoadClip(json.get<std::string>()) : ReadClip(json);
}

const ClipData::Key& ClipData::Track::KeyAt(float time) const
{
	// The first key after `time`. With keys at 0, 0.2 and 0.4, a time of 0.2 finds the one at 0.4,
	// and the key before it is the answer: a key counts from its very moment.
	const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
	return next == keys.begin() ? *next : *std::prev(next);
}

Property::Values ClipData::Track::ValuesAt(float time) const
{
	const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
	// Outside the keys the first or last value holds, without any mixing.
	if (next == keys.begin() || next == keys.end())
		return KeyAt(time).values;
	const Key& last = *std::prev(next);
	// Keys of 0 at 0 and 1 at 0.25 are 0.4 of the way at 0.1, before easing. The divisor is never
	// 0, since `last` is not after `time` and `next` is.
	return Mix(last.values, next->values, Eased(next->ease, (time - last.time) / (next->time - last.time)));
}
