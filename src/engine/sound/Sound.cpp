/*
 * Finds sounds by name in a list that is read from a JSON file at first use. A Sound only points
 * to its entry; the list is not changed after reading and is never freed, so these pointers stay
 * valid.
 */
#include "engine/sound/Sound.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/sound/SoundData.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <set>

namespace {

std::map<std::string, Sound::Data> ReadList()
{
	std::map<std::string, Sound::Data> sounds;
	std::ifstream file(Assets::Path("sounds/index.json"));
	// Parsing does not throw: a missing or broken file gives a value that is no object, and the
	// list stays empty.
	const Json list = Json::parse(file, nullptr, false);
	if (!list.is_object()) {
		Log::Error("The list of sounds " + Assets::Path("sounds/index.json") + " cannot be read");
		return sounds;
	}
	for (const auto& [name, entry] : list.items())
		sounds.emplace(name, Sound::Data{name, entry.value("seconds", 0.0f)});
	return sounds;
}

std::map<std::string, Sound::Data>& All()
{
	// Never freed: the device may still be playing when the program ends.
	static auto& sounds = *new std::map<std::string, Sound::Data>(ReadList());
	return sounds;
}

} // namespace

Sound::Sound(const std::string& name)
{
	if (name.empty())
		return;
	const auto found = All().find(name);
	// Keeps the names already reported, so each is logged once.
	static std::set<std::string> missing;
	if (found != All().end())
		data = &found->second;
	else if (missing.insert(name).second)
		Log::Error("There is no sound \"" + name + "\"");
}

bool Sound::Exists(const std::string& name)
{
	return All().contains(name);
}

const std::string& Sound::Name() const
{
	static const std::string none;
	return data ? data->name : none;
}

float Sound::Seconds() const
{
	return data ? data->seconds : 0;
}

Sound Reader<Sound>::Read(const Json& json)
{
	const std::string name = Reader<std::string>::Read(json);
	// Stricter than the constructor, which logs an unknown name and leaves the sound empty. An
	// empty name is allowed and means no sound.
	if (!name.empty() && !Sound::Exists(name))
		throw std::runtime_error("there is no sound \"" + name + "\"");
	return Sound(name);
}
