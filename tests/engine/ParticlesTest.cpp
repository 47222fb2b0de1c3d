/*
 * Shows a burst of particles and a crate of debris twice each, so that whatever the first show
 * leaves behind would spoil the second. The burst is judged by what a lasting painter has to
 * repaint, the debris by the places, turns and alphas of its pieces.
 */
#include "engine/motion/Particles.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Debris.h"

#include <gtest/gtest.h>

namespace {

TEST(ParticlesTest, ABurstIsSeenAtEveryShowAndDrawsNoChanceOfTheGame)
{
	World world;
	Object::Make("Camera")->Add<Camera>()->size = 2;
	Picture white(4, 4);
	for (int y = 0; y < 4; y++)
		std::fill_n(white.Row(y), 4, 0xffffffff);
	Object* object = Object::Make("Burst", nullptr, false);
	auto* particles = object->Add<Particles>();
	particles->Sprites = {Sprite(white, 4)};
	particles->Count = 300;
	particles->Life = {0.1f, 0.2f};

	Painter painter(64, 64);
	SceneView view;
	// Tells whether this frame looks different from the last one: Finish returns what was painted
	// anew.
	const auto changes = [&] {
		world.Frame();
		view.Draw(painter);
		return !painter.Finish().empty();
	};
	// The first frame is painted in any case; done here, it can't pass for the burst.
	changes();
	for (int round = 0; round < 2; round++) {
		Random::Seed(7);
		const int expected = Random::Whole(0, 1000000);
		// Seeded again, the game's next number must still be the expected one after the burst, so
		// the particles have to take their chance from elsewhere.
		Random::Seed(7);
		object->SetActive(true);
		EXPECT_TRUE(changes());
		// With the frame before, 14 frames or 0.23 s, longer than the longest life of 0.2 s.
		for (int i = 0; i < 13; i++)
			changes();
		EXPECT_FALSE(changes()) << "nobody is left";
		EXPECT_EQ(Random::Whole(0, 1000000), expected);
		object->SetActive(false);
	}
}

TEST(DebrisTest, PiecesFlyApartFallAndAreBackAtTheNextShow)
{
	World world;
	Object* object = Object::Make("Crate", nullptr, false);
	Object* left = Object::Make("Left", object);
	left->position = {-0.25f, 0};
	left->Add<SpriteRenderer>();
	// This piece has no SpriteRenderer, and has to fly all the same, as the mirror image of the
	// left one.
	Object* right = Object::Make("Right", object);
	right->position = {0.25f, 0};
	object->Add<Debris>();
	for (int round = 0; round < 2; round++) {
		object->SetActive(true);
		for (int i = 0; i < 10; i++)
			world.Frame();
		EXPECT_GT(left->position.y, 0.2f);
		EXPECT_LT(left->position.x, -0.3f);
		EXPECT_NEAR(left->rotation, -right->rotation, 0.01f);
		EXPECT_GT(left->rotation, 30);
		for (int i = 0; i < 50; i++)
			world.Frame();
		EXPECT_LT(left->position.y, -1);
		EXPECT_EQ(left->Get<SpriteRenderer>()->alpha, 0);
		// Hiding alone puts the pieces back; no frame passes before they are checked.
		object->SetActive(false);
		EXPECT_EQ(left->position, Vec3(-0.25f, 0));
		EXPECT_EQ(left->Get<SpriteRenderer>()->alpha, 1);
	}
}

} // namespace
