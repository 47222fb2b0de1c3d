#include "Sheets.h"

#include "app/windows/WindowController.h"
#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "data/settings/Keys.h"
#include "data/tables/Lands.h"
#include "data/text/Localization.h"
#include "economy/ads/AdsFactory.h"
#include "economy/events/season/Season.h"
#include "engine/core/Random.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Layout.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Text.h"
#include "platform/Device.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <nlohmann/json.hpp>

namespace {

constexpr int Width = 540;
constexpr int Height = 960;

// The goals of what does not name one in its template, by how the template's name begins. The last that fits counts.
const std::pair<const char*, const char*> CountedAs[] = {{"Blue", "blue"}, {"Red", "red"}, {"Green", "green"},
    {"Pink", "pink"}, {"Yellow", "yellow"}, {"White", "white"}, {"Random", "random"}, {"Dirt", "Dirt"},
    {"GiftBox", "GiftBox"}, {"Lilipad", "lilipad"}, {"LilipadHard", "lilipad2"}, {"LeavesSpread", "LeavesSpread"}};

Picture SideBySide(const std::vector<Picture>& pictures, int columns)
{
	const int count = static_cast<int>(pictures.size());
	Picture sheet(Width * columns, Height * ((count + columns - 1) / columns), {1, 1, 1, 1});
	for (int i = 0; i < count; i++)
		for (int y = 0; y < Height; y++)
			std::copy_n(pictures[i].Row(y), Width, sheet.Row(i / columns * Height + y) + i % columns * Width);
	return sheet;
}

// Says which words are larger than their box, as small as they may get there.
void CheckTexts(const std::string& place)
{
	constexpr float tolerance = 1.05f;
	for (const Object* root : World::Current().Roots())
		root->ForEach<Text>([&](Text* label) {
			const auto* layout = label->Get<Layout>();
			const Vec2 box = layout && label->IsShown() ? layout->Size() : Vec2();
			if (box.x <= 0 || box.y <= 0 || label->text.empty())
				return;
			const float usual = label->fontSize;
			if (label->smallestSize > 0)
				label->fontSize = std::min(usual, label->smallestSize);
			const Vec2 size = label->Measure(label->wraps ? box.x : 0);
			label->fontSize = usual;
			if (size.x > box.x * tolerance || size.y > box.y * tolerance)
				std::printf("%s: %s leaves its box of %.0f x %.0f with %.0f x %.0f: %s\n", place.c_str(),
				    label->object->Path().c_str(), box.x, box.y, size.x, size.y, label->text.c_str());
		});
}

// A scene for a player who has come as far as that level, and perhaps a window over it.
Picture Visit(const std::string& scene, int level, const std::string& window = {}, bool won = false)
{
	TestDevice device;
	if (const char* language = std::getenv("GLIMMERWAY_LANGUAGE"))
		Localization::SwitchLanguage(language);
	Device::Get().preferences.SetInt(Keys::first_loading, 1);
	Device::Get().preferences.SetInt(Keys::opened_level, level);
	Random::Seed(1);
	Screen::SetSize(Width, Height);
	LevelFactory::CurrentLevel = level;
	World world;
	world.At(World::Phase::Input, [] { Device::Get().Frame(); });
	const auto wait = [&](int frames) {
		while (frames-- > 0)
			world.Frame();
	};
	DataBase::Instance()->SevenDayIsOpened = true;
	Season::AddShell(); // the season begins
	world.LoadScene(scene);
	wait(1);
	// With videos to offer, a window shows all that it has.
	if (!window.empty() && !AdsFactory::current)
		Template(Paths::GetAdsFactory).Make();
	wait(scene == "PlayNew" ? 400 : 200);
	// What the map opens by itself is not what was asked for.
	while (WindowController* open = WindowController::Topmost()) {
		open->Close();
		wait(30);
	}
	if (won) {
		MainGamePlay::current->GameMode = GameModes::LevelCleared;
		MainGamePlay::current->Score = 54'320;
	}
	if (!window.empty()) {
		WindowController::Open(window, "Canvas");
		wait(won ? 240 : 100);
	}
	CheckTexts(window.empty() ? scene : window);
	return SceneView::Take();
}

// Lays things out in rows, one cell a unit, from the upper left corner.
class Shelf
{
public:
	static constexpr int Columns = 40;

	// What is added next stays together in one row.
	void Begin(const std::string& name, int cells)
	{
		if (next.x + static_cast<float>(cells) > Columns)
			next = {0, next.y - RowHeight};
		auto* label = Object::Make("Name")->Add<Text>();
		label->text = name;
		label->fontSize = 0.2f;
		label->object->position = next + Vec2{label->Measure(0).x / 2, -0.2f};
	}
	Vec2 Take(float cells = 1)
	{
		next.x += cells;
		return next + Vec2{-cells / 2, -0.9f};
	}
	static void Put(const Sprite& picture, Vec2 place, int order)
	{
		auto* shown = Object::Make("Picture")->Add<SpriteRenderer>();
		shown->sprite = picture;
		shown->layer = "GameBoard";
		shown->order = order;
		shown->object->position = place;
	}
	float Rows() const { return RowHeight - next.y; }

private:
	static constexpr float RowHeight = 1.5f;
	Vec2 next;
};

// The template as it stands in a cell; what is larger is made to fit.
void PutThing(const std::string& path, const Json& strength, Vec2 place)
{
	Object* thing = Template(path).Make();
	Box bounds = Box::Around({}, {1, 1});
	SpriteRenderer* main = nullptr;
	thing->ForEach<SpriteRenderer>([&](SpriteRenderer* part) {
		if (!main)
			main = part;
		if (part == main && strength.is_string())
			part->sprite = Sprite(strength.get<std::string>());
		const Vec2 from = part->object->ToWorld(part->GetBox().from).Flat(),
		           to = part->object->ToWorld(part->GetBox().to).Flat();
		bounds = {{std::min(bounds.from.x, from.x), std::min(bounds.from.y, from.y)},
		    {std::max(bounds.to.x, to.x), std::max(bounds.to.y, to.y)}};
	});
	const float largest = std::max(bounds.Size().x, bounds.Size().y);
	const float scale = largest < 1.5f ? 1 : 1 / largest;
	thing->scale = {scale, scale};
	thing->position = largest < 1.5f ? place : place - bounds.Center() * scale;
	// These lie over a piece.
	if (main && main->order > 10 && largest < 1.5f)
		Shelf::Put(Sprite("pieces/yellow"), place, 0);
}

} // namespace

Picture BoardSheet()
{
	constexpr int cell = 58; // as on a phone of 540 x 960
	const std::string covers[] = {"", "blocks/leaves-2", "blocks/snow-2", "blocks/leaves-spread"};
	TestDevice device;
	World world;
	Shelf shelf;
	for (const std::string& path : Template::AllPaths()) {
		const auto isIn = [&](const char* folder) { return path.starts_with(std::string("UI/Play/") + folder); };
		if (!(isIn("Blocks/") || isIn("Jewel/") || isIn("Puzzles/")) || isIn("Blocks/Made/"))
			continue;
		const Json written = Template(path).Written();
		Json strengths = Json::array({nullptr});
		const std::string name = path.substr(path.rfind('/') + 1);
		std::string goal;
		for (const auto& [begins, counted] : CountedAs)
			if (name.starts_with(begins))
				goal = counted;
		for (const Json& component : written.value("components", Json::object())) {
			goal = component.value("ObstacleName", goal);
			for (const char* list : {"HitSprites", "CrateSprites", "Faces", "ColorFaces", "LilipadRes", "Scrambled"})
				if (component.contains(list) && strengths[0].is_null())
					strengths = component[list];
		}
		// Only a base for others.
		if (strengths[0].is_null() && written.dump().find("\"Sprite\"") == std::string::npos)
			continue;
		shelf.Begin(name, static_cast<int>(std::size(covers) * strengths.size()) + 2);
		if (!goal.empty())
			Shelf::Put(BaseConfig::Instance()->GetTargetRes(goal), shelf.Take(), 0);
		for (const std::string& cover : covers)
			for (const Json& strength : strengths) {
				const Vec2 place = shelf.Take();
				Shelf::Put(Sprite("board/lake-light"), place, -10);
				Shelf::Put(Sprite(cover), place, -5);
				// A piece wants a board to live on; its picture is all there is to see.
				if (!isIn("Jewel/"))
					PutThing(path, strength, place);
				else if (strength.is_string())
					Shelf::Put(Sprite(strength.get<std::string>()), place, 0);
			}
		shelf.Take(0.5f);
	}
	auto* camera = Object::Make("MainCamera")->Add<Camera>();
	camera->background = {0.45f, 0.36f, 0.3f, 1};
	camera->size = shelf.Rows() / 2;
	camera->object->position = Vec2{Shelf::Columns / 2.f, -shelf.Rows() / 2};
	Screen::SetSize(Shelf::Columns * cell, static_cast<int>(shelf.Rows() * cell));
	return SceneView::Take();
}

Picture LandsSheet()
{
	std::vector<Picture> screens;
	for (const Lands::Land& land : Lands::All()) {
		screens.push_back(Visit("LevelMap", land.firstLevel + 45));
		screens.push_back(Visit("PlayNew", land.firstLevel + 45));
		screens.push_back(Visit("PlayNew", land.firstLevel + 55));
	}
	return SideBySide(screens, 12);
}

Picture WindowsSheet()
{
	constexpr int level = 205;
	std::vector<Picture> screens;
	for (const std::string& path : Template::AllPaths()) {
		if (path == "UI/Window" ||
		    !Template(path).Written().contains(Json::json_pointer("/components/WindowController")))
			continue;
		std::printf("%zu %s\n", screens.size() + 1, path.c_str());
		const bool inPlay = path.starts_with("UI/Play/") || path.starts_with("UI/Pause/");
		screens.push_back(Visit(inPlay ? "PlayNew" : "LevelMap", level, path));
		if (path.ends_with("/LevelEndWindow"))
			screens.push_back(Visit("PlayNew", level, path, true));
	}
	return SideBySide(screens, 10);
}
