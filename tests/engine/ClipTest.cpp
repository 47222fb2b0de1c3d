/*
 * Checks how clips move objects by keyed tracks and call operations at set times, through
 * ClipPlayer and Figure. The fixture writes a template around the clip under test, makes the
 * object from it and runs whole frames. The operations called write into the log of Stage, so one
 * string shows what happened, in which order and, with Count, in which frame. Mistakes in a clip
 * show as a null object and a collected error.
 */
#include "engine/core/Assets.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Tween.h"
#include "Errors.h"

#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

class Stage : public Component
{
public:
	float Fill = 0;
	Color Tint;
	std::string log;

	void Say(const std::string& text) { log += text + " "; }
	void Count(int number) { log += std::to_string(number) + "@" + std::to_string(Time::Frame()) + " "; }
	void PlayNext(const std::string& clip) { Get<ClipPlayer>()->Play(clip); }
	// Ends the object in the middle of its own event. The object stays until the end of the frame,
	// so a second call in the same frame still finds it.
	void Die()
	{
		Tween::StopAll(object);
		object->Destroy();
		object->SetActive(false);
	}
	Routine WaitForEnd(float length)
	{
		co_await Seconds(length);
		log += "waited@" + std::to_string(Time::Frame()) + " ";
	}
};

// Templates and events know the class only by these texts: "Stage.Count(3)" is looked up here.
const auto description = Describe<Stage>("Stage")
                             .Field("Fill", &Stage::Fill)
                             .Field("Tint", &Stage::Tint)
                             .Operation("Say", &Stage::Say)
                             .Operation("Count", &Stage::Count)
                             .Operation("PlayNext", &Stage::PlayNext)
                             .Operation("Die", &Stage::Die);

struct ClipTest : testing::Test
{
	std::filesystem::path folder = std::filesystem::temp_directory_path() / ("clips" + std::to_string(getpid()));
	World world;

	ClipTest() { std::filesystem::create_directories(folder); }
	// The world is a member and goes only after this body, so its objects outlive the folder.
	~ClipTest() override
	{
		Template::SetFolder("");
		std::filesystem::remove_all(folder);
	}

	// The first text is pasted behind "Stage": {}, so it must hold at least one component and have
	// no braces around it. The result is null if the template has a mistake.
	Object* Make(const std::string& components, const std::string& children = "{}")
	{
		std::ofstream(folder / "It.json")
		    << "{ \"components\": { \"Stage\": {}, " << components << " }, \"children\": " << children << " }";
		Template::SetFolder(folder.string());
		return Template("It").Make();
	}

	void Run(int frames)
	{
		for (int i = 0; i < frames; i++)
			world.Frame();
	}
};

TEST_F(ClipTest, MovesWhatItNamesAndCallsOperationsOnTheWay)
{
	Object* it = Make(R"x("ClipPlayer": { "PlayOnShow": false, "Clips": {
		"grow": {
			"tracks": {
				".": { "scale": [[0, 0], [0.1, 1, "Linear"], [0.2, [2, 1], "Linear"]], "fill": [[0.2, 1]] },
				"Shine": { "active": [[0, false], [0.1, true]], "position": [[0, [1, 2]]], "Stage.Tint": [[0, "#ff0000"]] }
			},
			"events": [[0.2, "Stage.Count(3)"], [0, "Stage.Say(begin)"], [0.1, "Stage.Say(half)"]]
		} } })x",
	    R"({ "Shine": { "position": [0, 0, -5], "components": { "Stage": {} } } })");
	ASSERT_TRUE(it);
	auto* stage = it->Get<Stage>();
	auto* player = it->Get<ClipPlayer>();
	player->Play("no such clip");
	EXPECT_FALSE(player->IsPlaying());
	player->Play("grow");
	EXPECT_EQ(it->scale, Vec2{}); // the first picture is right already
	// The clip gives no length of its own, so its last key and event set it.
	EXPECT_EQ(player->Length("grow"), 0.2f);
	stage->Run(stage->WaitForEnd(player->Length("grow")));
	// 3 frames are 0.05 s, half of the linear way from 0 to 1 that ends at 0.1 s.
	Run(3);
	EXPECT_NEAR(it->scale.x, 0.5f, 1e-4f);
	EXPECT_FALSE(it->Child("Shine")->IsActive());
	Run(3);
	EXPECT_TRUE(it->Child("Shine")->IsActive());
	// The key gives two numbers only, so the depth of -5 stays.
	EXPECT_EQ(it->Child("Shine")->position, Vec3(1, 2, -5));
	Run(7);
	EXPECT_EQ(it->scale, (Vec2{2, 1}));
	// Events come by time, not in the order written. 0.2 * 60 = 12, and a routine that waits for
	// the clip's length goes on in that same frame.
	EXPECT_EQ(stage->log, "begin half 3@12 waited@12 ");
	EXPECT_FALSE(player->IsPlaying());
}

TEST_F(ClipTest, AnEventMayPlayAnotherClip)
{
	Object* it = Make(R"x("ClipPlayer": { "Default": "first", "OnEnd": "Stage.Say", "Clips": {
		"first": { "length": 1, "events": [[0.1, "Stage.PlayNext(second)"], [0.1, "Stage.Say(never)"]] },
		"second": { "events": [[0.1, "Stage.Say(bang)"]], "tracks": { ".": { "active": [[0, true], [0.1, false]] } } } } })x");
	auto* stage = it->Get<Stage>();
	Run(30);
	// Playing "second" drops what is left of "first", even its other event at 0.1, and its end is
	// not reported. "second" reports its own although it has just hidden the object.
	EXPECT_EQ(stage->log, "bang second ");
	EXPECT_FALSE(it->IsActive());
	it->SetActive(true); // from a pool: everything again
	it->Get<ClipPlayer>()->Play("first");
	Run(30);
	EXPECT_EQ(stage->log, "bang second bang second ");
}

TEST_F(ClipTest, AnEventMayEndItsOwner)
{
	// A running track, a second event at the same moment and the Figure's own event all meet an
	// object that is already ending.
	Ref<Object> it = Make(R"x("ClipPlayer": { "Clips": { "a": {
		"tracks": { ".": { "x": [[0, 0], [0.2, 1]] } }, "events": [[0.1, "Stage.Die"], [0.1, "Stage.Die"]] } } },
		"Figure": { "Default": "b", "Clips": { "b": { "events": [[0.1, "Stage.Die"]] } } })x");
	Run(10);
	EXPECT_FALSE(it);
}

TEST_F(ClipTest, AClipLeavesItsLastPictureAndMayHaveASuccessor)
{
	Object* it = Make(R"("ClipPlayer": { "Default": "Open", "Clips": {
		"Open": { "tracks": { ".": { "scale": [[0, 0.5], [0.1, 1]] } } },
		"Press": { "next": "Rest", "tracks": { ".": { "scale": [[0, 1], [0.1, 0.9]] } } },
		"Rest": { "tracks": { ".": { "scale": [[0, 1]] } } } } })");
	auto* player = it->Get<ClipPlayer>();
	EXPECT_EQ(player->Length(), 0.1f);
	Run(20);
	EXPECT_FALSE(player->IsPlaying());
	player->Play("Nonsense");
	EXPECT_EQ(player->Latest(), "Open");
	player->Play("Press");
	EXPECT_EQ(player->Latest(), "Press");
	Run(3);
	EXPECT_LT(it->scale.x, 1);
	// Press would leave 0.9 behind; its successor Rest puts the scale back to 1 with a single key.
	Run(10);
	EXPECT_EQ(player->Latest(), "Rest");
	EXPECT_EQ(it->scale.x, 1);
}

TEST_F(ClipTest, WithoutAPartTheOtherEventsKeepTheirTimes)
{
	Object* it = Make(R"x("ClipPlayer": { "PlayOnShow": false, "Clips": { "call": {
		"events": [[0.05, "Bell:Stage.Say(ring)"], [0.1, "Stage.Count(1)"], [0.2, "Stage.Count(2)"]] } } })x",
	    R"({ "Bell": { "components": { "Stage": {} } } })");
	ASSERT_TRUE(it);
	it->Get<ClipPlayer>()->Play("call");
	it->Child("Bell")->Destroy();
	Run(1);
	// Started anew after frame 1, so the counts fall at 1 + 6 = 7 and 1 + 12 = 13. The event for
	// the missing Bell costs one error and doesn't shift the others.
	it->Get<ClipPlayer>()->Play("call");
	EXPECT_EQ(TakeErrors().size(), 1u);
	Run(14);
	EXPECT_EQ(it->Get<Stage>()->log, "1@7 2@13 ");
}

TEST_F(ClipTest, AFigureWearsSkinsAndItsHigherTrackWins)
{
	Object* it = Make(R"("Figure": { "Default": "idle", "OnEnd": "Stage.Say", "Clips": {
		"idle": { "tracks": { "Arm": { "rotation": [[0, 0], [0.1, 10]], "x": [[0, 1]] } } },
		"wave": { "tracks": { "Arm": { "rotation": [[0, 90], [0.05, 80]] } } } },
		"Skin": "plain", "Skins": { "plain": { "Arm": "figures/fox-tail" }, "gold": { "Arm": "figures/owl-tail" } } })",
	    R"({ "Arm": { "sprite": "figures/otter-tail" } })");
	auto* figure = it->Get<Figure>();
	const Object* arm = it->Child("Arm");
	// Track 1 wins the rotation although track 0 starts later; x comes from "idle", since "wave"
	// doesn't touch it.
	figure->Play(1, "wave", false);
	figure->Play(0, "idle", true);
	Run(2);
	EXPECT_GE(arm->rotation, 80);
	EXPECT_EQ(arm->position.x, 1);
	Run(6);
	EXPECT_EQ(it->Get<Stage>()->log, "wave idle ");
	EXPECT_EQ(arm->Get<SpriteRenderer>()->sprite.Name(), "figures/fox-tail");
	figure->Wear("gold");
	// An unknown skin changes nothing, so gold stays on.
	figure->Wear("silver");
	EXPECT_EQ(arm->Get<SpriteRenderer>()->sprite.Name(), "figures/owl-tail");
	figure->ClearTracks();
	const float still = arm->rotation;
	Run(10);
	EXPECT_EQ(arm->rotation, still);
}

TEST_F(ClipTest, AWrongClipIsAnErrorWithItsPlace)
{
	struct Case
	{
		const char* clip;
		const char* error;
	};
	const Case cases[] = {
	    {R"({ "tracks": { ".": { "scael": [[0, 1]] } } })",
	        "It.json: components/ClipPlayer/Clips: tracks/./scael: nothing is called"},
	    {R"({ "tracks": { "Shine": { "alpha": [[0, 1]] } } })", "there is no object \"Shine\""},
	    {R"({ "tracks": { ".": { "alpha": [[0.2, 1], [0.1, 0]] } } })", "not in order"},
	    {R"({ "events": [[0, "Stage.Sing"]] })", "Stage has no operation \"Sing\""},
	    {R"("no/such")", "there is no clip \"no/such\""},
	};
	for (const Case& one : cases) {
		// Each text stands as the clip "a"; a plain string there names a clip kept elsewhere.
		EXPECT_FALSE(Make(std::string(R"("ClipPlayer": { "Clips": { "a": )") + one.clip + "} }")) << one.clip;
		EXPECT_THAT(TakeErrors(), testing::Contains(HasSubstr(one.error)));
	}
}

} // namespace
