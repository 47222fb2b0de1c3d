/*
 * Resolves names to shared art through one table, which is filled from the index at first use.
 * Sprites of the same name hold the same Art, so pixels loaded through one serve the others. A
 * sprite made from a Picture gets art of its own that stays out of the table.
 */
#include "engine/draw/Sprite.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/draw/SpriteArt.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <SDL_image.h>
#include <unordered_map>

namespace {

using ArtByName = std::unordered_map<std::string, std::shared_ptr<Sprite::Art>>;

ArtByName ReadList()
{
	IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG); // before several threads read pictures
	ArtByName art;
	std::ifstream file(Assets::Path("art/index.json"));
	// Parsing without exceptions makes a missing file and a malformed one alike: neither gives an
	// object.
	auto index = nlohmann::json::parse(file, nullptr, false);
	if (!index.is_object()) {
		Log::Error("The list of pictures " + Assets::Path("art/index.json") + " cannot be read");
		Assets::Lack("art/index.json");
		return art;
	}
	for (auto& [name, entry] : index.items()) {
		auto made = std::make_shared<Sprite::Art>();
		made->name = name;
		made->file = "art/" + name + ".png";
		made->size = {entry.at("width"), entry.at("height")};
		made->pixelsPerUnit = entry.at("pixels");
		if (auto slice = entry.find("slice"); slice != entry.end())
			made->slice = {slice->at(0), slice->at(1), slice->at(2), slice->at(3)};
		art.emplace(name, std::move(made));
	}
	return art;
}

ArtByName& All()
{
	// Never freed, so it stays valid while static objects are destroyed at exit.
	static auto& art = *new ArtByName(ReadList());
	return art;
}

} // namespace

Sprite::Sprite(const std::string& name)
{
	if (name.empty())
		return;
	auto& all = All();
	auto found = all.find(name);
	if (found == all.end()) {
		Log::Error("There is no picture \"" + name + "\"");
		// The empty art has size zero, so the sprite counts as false, and the next request finds
		// it without another error.
		found = all.emplace(name, std::make_shared<Art>()).first;
	}
	art = found->second;
}

Sprite::Sprite(Picture picture, float pixelsPerUnit, Slice slice)
{
	picture.Finish();
	// Measured before the picture is moved away: 512 pixels at 2 per unit are 256 units.
	Vec2 size{picture.Width() / pixelsPerUnit, picture.Height() / pixelsPerUnit};
	art = std::make_shared<Art>(std::make_shared<const Picture>(std::move(picture)));
	// This art has no file to be read from again, so ReleaseIfUnseen leaves its pixels alone.
	art->size = size;
	art->pixelsPerUnit = pixelsPerUnit;
	art->slice = slice;
}

bool Sprite::Exists(const std::string& name)
{
	auto& all = All();
	auto found = all.find(name);
	return found != all.end() && found->second->size.x > 0;
}

void Sprite::ReleaseUnused()
{
	for (auto& [name, art] : All())
		art->ReleaseIfUnseen();
}

Sprite::operator bool() const
{
	return art && art->size.x > 0;
}

const std::string& Sprite::Name() const
{
	static const std::string none;
	return art ? art->name : none;
}

Vec2 Sprite::Size() const
{
	return art ? art->size : Vec2();
}

const Sprite::Slice& Sprite::Borders() const
{
	static const Slice none;
	return art ? art->slice : none;
}

void Sprite::Prepare() const
{
	if (art)
		art->Prepare();
}

const Picture* Sprite::Pixels() const
{
	return art ? art->Master() : nullptr;
}

Sprite Reader<Sprite>::Read(const Json& json)
{
	std::string name = Reader<std::string>::Read(json);
	// Checked first, because the constructor would log an unknown name and add it to the table.
	if (!name.empty() && !Sprite::Exists(name))
		throw std::runtime_error("unknown sprite \"" + name + "\"");
	return Sprite(name);
}
