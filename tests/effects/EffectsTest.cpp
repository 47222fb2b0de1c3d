/*
 * Checks the game's short-lived pictures, sounds and camera shakes. One test runs no game: it
 * compares the names asked for in sources and templates with the files that exist. The others
 * build a World or a HeadlessGame, run it frame by frame and look at what is shown, hidden,
 * destroyed or drawn in front. Frames are the clock, 60 to a second. Effects::Shown and the
 * template folder belong to the whole process, so they are put back for the next test.
 */
#include "pieces/Effects.h"
#include "../plays/HeadlessGame.h"
#include "catalogue/LevelFactory.h"
#include "catalogue/LevelText.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphic.h"
#include "obstacles/Block.h"
#include "obstacles/fixtures/Transmit.h"
#include "pieces/EffAni.h"
#include "pieces/PlayPoolFactory.h"
#include "pieces/SEFactory.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <set>

namespace {

std::string ReadFile(const std::filesystem::path& path)
{
	std::ifstream in(path);
	return {std::istreambuf_iterator<char>(in), {}};
}

// What stands between quotes in whatever follows `call`, up to the end of the first argument. A text that is put
// together there counts up to the plus.
void CollectNames(const std::string& source, const std::string& call, std::set<std::string>& names)
{
	for (auto at = source.find(call); at != std::string::npos; at = source.find(call, at + 1)) {
		// The call's own parenthesis is already passed, so its closing one brings -1 and ends the
		// walk. In Show(Pick("a", "b"), place) both names count: the first comma lies at depth 1,
		// the second at depth 0, where it stops the search.
		int depth = 0;
		for (auto i = at + call.size(); i < source.size() && depth >= 0; i++) {
			if (source[i] == '"') {
				const auto end = source.find('"', i + 1);
				const auto next = source.find_first_not_of(' ', end + 1);
				// Show("spark-" + colour, place) gives "spark-*", where any ending may follow the
				// start. An empty text names nothing and is left out.
				if (end > i + 1)
					names.insert(source.substr(i + 1, end - i - 1) + (source[next] == '+' ? "*" : ""));
				i = end;
			} else if (source[i] == '(') {
				depth++;
			} else if (source[i] == ')') {
				depth--;
			} else if (depth == 0 && std::string_view(",;{}").find(source[i]) != std::string_view::npos) {
				break;
			}
		}
	}
}

bool IsAmong(const std::set<std::string>& known, const std::string& name)
{
	if (!name.ends_with('*'))
		return known.contains(name);
	// The set is sorted, so if the first name not less than the start doesn't begin with it, none
	// does. For "spark-*" among "smoke" and "spark-red" that is "spark-red".
	const std::string start = name.substr(0, name.size() - 1);
	const auto next = known.lower_bound(start);
	return next != known.end() && next->starts_with(start);
}

TEST(Effects, WhateverIsAskedForExists)
{
	const std::filesystem::path root = SOURCE_DIR;
	std::set<std::string> effects, sounds;
	for (const auto& entry : std::filesystem::recursive_directory_iterator(root / "src")) {
		if (entry.path().extension() != ".cpp")
			continue;
		const std::string source = ReadFile(entry.path());
		CollectNames(source, "Effects::Show(", effects);
		CollectNames(source, "Effects::ShowPair(", effects);
		CollectNames(source, "Effects::ShowLeaving(", effects);
		CollectNames(source, "Effects::ShowRay(", effects);
		CollectNames(source, "Effects::Sound(", sounds);
	}
	for (const auto& entry : std::filesystem::recursive_directory_iterator(root / "resources/templates")) {
		if (entry.path().extension() != ".json")
			continue;
		const std::string json = ReadFile(entry.path());
		CollectNames(json, "\"HitEffect\":", effects);
		CollectNames(json, "\"BreakEffect\":", effects);
		// No quote in front, so that longer keys ending in HitSound match as well.
		CollectNames(json, "HitSound\":", sounds);
		CollectNames(json, "CrackSound\":", sounds);
	}
	// If the search found nothing, after a renamed call for instance, the loops below would pass
	// without testing anything.
	EXPECT_GT(effects.size(), 20u);
	EXPECT_GT(sounds.size(), 10u);

	std::set<std::string> templates, recipes;
	for (const auto& entry : std::filesystem::directory_iterator(root / "resources/templates/Effects"))
		templates.insert(entry.path().stem());
	for (const auto& entry : std::filesystem::directory_iterator(root / "resources/sounds"))
		recipes.insert(entry.path().stem());
	for (const std::string& name : effects)
		EXPECT_TRUE(IsAmong(templates, name)) << "nobody has made the effect " << name;
	for (const std::string& name : sounds)
		EXPECT_TRUE(IsAmong(recipes, name)) << "nobody has made the sound " << name;
}

TEST(Effects, EachOneEndsByItselfAndIsUsedAgain)
{
	Effects::Shown = true;
	World world;
	std::vector<std::pair<std::string, Ref<Object>>> shown;
	for (const auto& entry :
	    std::filesystem::directory_iterator(std::string(SOURCE_DIR) + "/resources/templates/Effects")) {
		const std::string name = entry.path().stem();
		if (entry.path().extension() == ".json" && name != "StarParticle")
			shown.emplace_back(name, Effects::Show(name, {1, 2}, "red"));
	}
	for (const auto& [name, effect] : shown)
		EXPECT_TRUE(effect && effect->IsShown()) << name;
	// Ten seconds. Afterwards an effect may be destroyed or merely switched off; both count as
	// ended.
	for (int i = 0; i < 60 * 10; i++)
		world.Frame();
	for (const auto& [name, effect] : shown)
		EXPECT_FALSE(effect && effect->IsActive()) << name << " never ends";

	// A shown object is not handed out again. Once switched off it is the one that comes back,
	// with the scale {3, 1} of its last use reset.
	Object* first = Effects::Show("shatter", {}, "red");
	first->scale = {3, 1};
	EXPECT_NE(Effects::Show("shatter", {}, "red"), first);
	first->SetActive(false);
	EXPECT_EQ(Effects::Show("shatter", {5, 5}, "red"), first);
	EXPECT_EQ(first->scale, (Vec2{1, 1}));
	Effects::Shown = false;
	EXPECT_FALSE(Effects::Show("shatter", {}, "red"));
	Effects::Shown = true;
}

TEST(Effects, EndWithTheirAnimationOrAfterTheirTime)
{
	struct Case
	{
		const char* fields;
		int frames; // 0 = never
		bool isDestroyed;
	};
	// With an animation its clip sets the end, not TimeTotal: 1 second on the object itself gives
	// 59 frames, 0.41 on Cell gives 24, both well past 0.2. Without one, TimeTotal decides: 0.49 *
	// 60 = 29.4, so the 30th frame. With neither, the effect stays.
	const Case cases[] = {
	    {R"("GetAnimation": ".", "TimeTotal": 0.2, "UsedAgain": true)", 59, false},
	    {R"("GetAnimation": "Cell", "TimeTotal": 0.2)", 24, true},
	    {R"("TimeTotal": 0.49)", 30, true},
	    {R"("UsedAgain": false)", 0, false},
	};
	const std::filesystem::path folder =
	    std::filesystem::temp_directory_path() / ("effects" + std::to_string(getpid()));
	std::filesystem::create_directories(folder);
	for (const Case& one : cases) {
		std::ofstream(folder / "It.json")
		    << R"({ "components": { "ClipPlayer": { "Clips": { "a": { "length": 1 } } }, "SEFactory": { )" << one.fields
		    << R"(, "ParentCell": "Cell" } }, "children": { "Cell": {)"
		    << R"( "components": { "ClipPlayer": { "Clips": { "b": { "length": 0.41 } } } } } } })";
		Template::SetFolder(folder);
		World world;
		const Ref<Object> it = Template("It").Make();
		const Ref<Object> cell = it->Child("Cell");
		// No longer a child, so only the link in ParentCell can switch it off together with the
		// effect.
		cell->SetParent(nullptr);
		// What was merely hidden gets a second life, which must last as long as the first.
		for (int round = 0; round < (one.isDestroyed ? 1 : 2); round++) {
			int frames = 0;
			it->SetActive(true);
			cell->SetActive(true);
			while (it && it->IsActive() && frames < 300) {
				world.Frame();
				frames++;
			}
			EXPECT_EQ(frames, one.frames ? one.frames : 300) << one.fields;
			EXPECT_EQ(!it, one.isDestroyed) << one.fields;
			EXPECT_EQ(cell && cell->IsActive(), one.frames == 0) << one.fields;
		}
	}
	Template::SetFolder("");
	std::filesystem::remove_all(folder);
}

// Things in a beam are drawn before it for as long as it is over them, and as ever afterwards.
TEST(Effects, ASweepLiftsWhatItTouches)
{
	HeadlessGame game(1, true);
	game.Start(LevelFactory::GetLevel(1));
	ASSERT_TRUE(game.UntilRest());
	CandyController* piece = nullptr;
	PlayPoolFactory::current->ForEach([&](CandyController& one) { piece = &one; });
	ASSERT_TRUE(piece);
	auto* face = piece->object->GetInChildren<Graphic>();
	const int order = face->order;
	Object* sweep = Object::Make("sweep");
	sweep->Add<EffAni>();
	// 0.4 off the middle both ways still touches. The step of 1 below makes it 1.4 in x, out of
	// reach.
	sweep->position = piece->object->position + Vec3(0.4f, 0.4f);
	game.world.Frame();
	EXPECT_GT(face->order, order + 100);
	sweep->position.x += 1;
	game.world.Frame();
	EXPECT_EQ(face->order, order);
	sweep->position.x -= 1;
	game.world.Frame();
	sweep->SetActive(false);
	// No frame runs in between: switching the sweep off must itself put the order back.
	EXPECT_EQ(face->order, order);
}

TEST(Effects, ASweepLiftsALargeObstacleOnce)
{
	HeadlessGame game(1, true);
	game.Start(ReadLevel("map\n\t53 53 r r b r\n\t52 53 g y g y\n"));
	const auto* picture = game.board->level->GetBlockAtLocation(0, 0)->object->GetInChildren<Graphic>();
	const int order = picture->order;
	Object* sweep = Object::Make("sweep");
	sweep->Add<EffAni>()->Reach = {2, 2};
	// The first two places both lie over the obstacle and must both read 200. A lift added anew
	// each frame, or once for each cell touched, would pile up.
	for (const auto& [x, lift] : {std::pair(0.5f, 200), {1.5f, 200}, {3.5f, 0}}) {
		sweep->position = {x, 0.5f};
		game.world.Frame();
		EXPECT_EQ(picture->order, order + lift) << x;
	}
}

TEST(Effects, APortalHidesAPieceOnlyUntilItHasLanded)
{
	HeadlessGame game(1, true);
	game.Start(ReadLevel("map\n\t1 1 r b r\n\t101 . . . .\n\t. . . . .\n\t102 . . . .\n\t-1 . . . .\n"));
	const auto hidden = [] {
		int count = 0;
		PlayPoolFactory::current->ForEach([&count](const CandyController& piece) {
			const auto* rim = piece.Get<PortalRim>();
			count += rim && rim->enabled;
		});
		return count;
	};
	// Looked at after every frame, since the rims are on only for a while. Without a count above 0
	// the final 0 would prove nothing.
	int most = 0;
	for (int frame = 0; frame < 300; frame++) {
		game.world.Frame();
		most = std::max(most, hidden());
	}
	EXPECT_GT(most, 0);
	EXPECT_EQ(hidden(), 0);
}

TEST(Effects, ShakeTheCameraOneAtATimeAndPutItBack)
{
	HeadlessGame game(1, true);
	game.Start(LevelFactory::GetLevel(1));
	const Object& camera = *game.board->GameCamera->object;
	const Vec3 home = camera.position;
	const auto farthest = [&](int frames) {
		float most = 0;
		for (; frames > 0; frames--) {
			game.world.Frame();
			most = std::max(most, (camera.position - home).Length());
		}
		return most;
	};
	const Ref<SEFactory> effect = Object::Make("effect")->Add<SEFactory>();
	effect->ShakeBomb();
	EXPECT_GT(farthest(18), 0.02f);
	// Asked for while the first shake still runs, this one must be ignored: it would carry the
	// camera beyond 0.4, as it does when asked again below.
	effect->ShakeBombOrb();
	EXPECT_LT(farthest(18), 0.2f) << "the first one is not over";
	effect->ShakeBombOrb();
	EXPECT_GT(farthest(70), 0.4f);
	EXPECT_EQ(camera.position, home);

	// Marked for further use, the effect is only hidden by StopEffect, so the Ref still holds.
	// DestoryByKey removes it all the same, at the end of the frame.
	effect->UsedAgain = true;
	effect->StopEffect();
	EXPECT_FALSE(effect->IsShown());
	effect->DestoryByKey();
	game.world.Frame();
	EXPECT_FALSE(effect);
}

} // namespace
