#include "engine/motion/ClipData.h"

#include "engine/core/Assets.h"

#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>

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

std::shared_ptr<const ClipData> ClipData::Read(const Json& json)
{
	return json.is_string() ? LoadClip(json.get<std::string>()) : ReadClip(json);
}
