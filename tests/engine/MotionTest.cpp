/*
 * Steps a small world frame by frame and checks where tweens have brought an object, and when
 * their callbacks and the routines beside them are heard. MotionTest gives its tests a World, an
 * object and a Lamp on it; they start a tween or a routine, let Run pass the time, then compare
 * places, scales and the Lamp's log. EaseTest needs no world and asks the curves directly.
 */
#include "engine/core/World.h"
#include "engine/motion/Tween.h"

#include <gtest/gtest.h>

namespace {

class Lamp : public Component
{
public:
	float Alpha = 1;
	std::string log;

	Routine WaitAsLong(float seconds)
	{
		co_await Seconds(seconds);
		log += "wait ";
	}
	Routine FadeAndTell()
	{
		co_await Tween(this).FadeTo(0, 0.25f);
		log += "dark at frame " + std::to_string(Time::Frame());
	}
};

const auto lamp = Describe<Lamp>("Lamp").Field("Alpha", &Lamp::Alpha);

struct MotionTest : testing::Test
{
	World world;
	Object* object = Object::Make("Lamp");
	Lamp* lamp = object->Add<Lamp>();

	void Run(float seconds)
	{
		// A frame is a sixtieth of a second, so 0.35 s are 21 frames. Rounding to the nearest
		// keeps a product just below a whole number from losing a frame.
		for (int i = 0; i < std::lround(seconds * 60); i++)
			world.Frame();
	}
};

TEST_F(MotionTest, EndsWithTheWaitOfTheSameLengthAndBeforeIt)
{
	// The wait is started first and both last 24 frames, yet the tween has to be heard first.
	// After 21 frames neither has spoken, after 27 both have.
	lamp->Run(lamp->WaitAsLong(0.4f));
	Tween(object).MoveTo({3, 4}, 0.4f).Then([this] { lamp->log += "tween "; });
	Run(0.35f);
	EXPECT_EQ(lamp->log, "");
	Run(0.1f);
	EXPECT_EQ(lamp->log, "tween wait ");
	EXPECT_EQ(object->position, Vec3(3, 4));
}

TEST_F(MotionTest, StepsFollowEachOtherOrGoSideBySide)
{
	// And() sets a step beside the one before it: the shrinking begins with the second move, at
	// 0.1 s, and ends at 0.3 s.
	Tween(object)
	    .MoveBy({1, 0}, 0.1f)
	    .Ease(Ease::Linear)
	    .MoveBy({1, 0}, 0.1f)
	    .And()
	    .Then([this] { lamp->log += "half way, "; })
	    .And()
	    .ScaleTo(0, 0.2f)
	    .Then([this] { lamp->log += "small"; });
	Run(0.1f);
	EXPECT_NEAR(object->position.x, 1, 1e-4f);
	EXPECT_EQ(object->scale, (Vec2{1, 1}));
	Run(0.1f);
	EXPECT_EQ(object->position.x, 2);
	EXPECT_NEAR(object->scale.x, 0.25f, 1e-4f); // half of the time, quadratic out
	EXPECT_EQ(lamp->log, "half way, ");
	Run(0.1f);
	EXPECT_EQ(object->scale, Vec2{});
	EXPECT_EQ(lamp->log, "half way, small");
}

TEST_F(MotionTest, EndsSilentlyWithItsObject)
{
	bool called = false;
	Tween ofDead = Tween(object).FadeTo(0, 0.1f).Then([&] { called = true; });
	Object* pooled = Object::Make("Pooled");
	Tween ofPooled = Tween(pooled).MoveTo({1, 1}, 0.1f).Then([&] { called = true; });
	Run(0.05f);
	object->Destroy();
	pooled->BeginNewLife();
	pooled->position = {};
	// A tween of no object takes its steps like another, but never calls back.
	Tween(static_cast<Object*>(nullptr)).MoveTo({1, 1}, 0.1f).Ease(Ease::InBack).Then([&] { called = true; });
	Run(0.2f);
	EXPECT_FALSE(called);
	EXPECT_TRUE(ofDead.IsOver());
	EXPECT_TRUE(ofPooled.IsOver());
	EXPECT_EQ(pooled->position, Vec3());
}

TEST_F(MotionTest, ACallbackMayGoOnWithTheSameTween)
{
	// At half the time a quadratic ease out has done 0.75 of the way, where a parabola of height 1
	// stands at 4 * 0.75 * 0.25 = 0.75. The twenty moves added by the callback are shorter than a
	// frame, and still must add up to exactly 20.
	Tween hops = Tween(object).JumpTo({}, 1, 0.1f);
	hops.Then([&] {
		for (int i = 0; i < 20; i++)
			hops.MoveBy({1, 0}, 0.01f);
	});
	Run(0.05f);
	EXPECT_NEAR(object->position.y, 0.75f, 0.01f);
	Run(0.5f);
	EXPECT_EQ(object->position, Vec3(20, 0));
}

TEST_F(MotionTest, TurnsTheShortWay)
{
	object->rotation = 350;
	// By way of 360, which is 20 degrees instead of 340; the end is written as 10, not 370.
	Tween(object).TurnTo(10, 0.1f).Ease(Ease::Linear);
	Run(0.05f);
	EXPECT_NEAR(object->rotation, 360, 0.1f);
	Run(0.1f);
	EXPECT_EQ(object->rotation, 10);
}

TEST_F(MotionTest, AShakeEndsWhereTheObjectStood)
{
	object->position = {0.1f, 0.7f, -10};
	Tween(object).Shake(0.5f, 20, {0.2f, 0.2f});
	Run(0.1f);
	EXPECT_NE(object->position, Vec3(0.1f, 0.7f, -10));
	Tween second = Tween(object).Shake(0.3f, 20, {1, 1}); // begins while the first one has the object off its place
	Run(0.1f);
	EXPECT_FALSE(second.IsOver());
	Run(0.5f);
	EXPECT_EQ(object->position, Vec3(0.1f, 0.7f, -10));
	Tween(object).Shake(0.5f, 20, {1, 1});
	Run(0.1f);
	Tween::StopAll(object);
	EXPECT_EQ(object->position, Vec3(0.1f, 0.7f, -10));
}

TEST_F(MotionTest, ARoutineWaitsForATween)
{
	// 0.25 s are 15 frames: the routine goes on in the very frame in which its tween ends.
	lamp->Run(lamp->FadeAndTell());
	Run(0.5f);
	EXPECT_EQ(lamp->Alpha, 0);
	EXPECT_EQ(lamp->log, "dark at frame 15");
}

TEST(EaseTest, BeginsAndEndsExactly)
{
	for (const auto& [name, ease] : NamesOf(Ease())) {
		EXPECT_NEAR(Eased(ease, 0), 0, 1e-6f) << name;
		EXPECT_NEAR(Eased(ease, 1), 1, 1e-6f) << name;
		if (name.starts_with("InOut")) {
			EXPECT_NEAR(Eased(ease, 0.5f), 0.5f, 1e-5f) << name;
		}
	}
	EXPECT_FLOAT_EQ(Eased(NamesOf(Ease()).at("OutQuad"), 0.5f), 0.75f);
	EXPECT_FLOAT_EQ(Eased(NamesOf(Ease()).at("InQuint"), 0.5f), 1 / 32.0f);
	EXPECT_GT(Eased(NamesOf(Ease()).at("OutBack"), 0.7f), 1);
}

} // namespace
