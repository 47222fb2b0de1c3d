// Prints what the rules of objects and routines cost: one figure a line, name and value.

#include "engine/core/Component.h"
#include "engine/core/World.h"
#include "engine/motion/Tween.h"
#include "Worked.h"

#include <cstdio>

namespace {

long resumed = 0;

Routine WaitAgainAndAgain(float seconds)
{
	for (;;) {
		co_await Seconds(seconds);
		resumed++;
	}
}

class Drifter : public Component
{
public:
	void Update() override { object->position.x += Time::Delta(); }
};

// A resume among 100,000 routines that wait for different lengths.
void RoutineNs()
{
	World world;
	auto* owner = Object::Make("owner")->Add<Component>();
	for (int i = 0; i < 100000; i++)
		owner->Run(WaitAgainAndAgain(0.5f + static_cast<float>(i % 1000) / 1000));
	for (int i = 0; i < 60; i++)
		world.Frame();
	resumed = 0;
	const double start = WorkedSeconds();
	for (int i = 0; i < 600; i++)
		world.Frame();
	std::printf("routine_ns %.0f\n", (WorkedSeconds() - start) * 1e9 / static_cast<double>(resumed));
}

// 150 active objects and 30 running tweens.
void HeadlessFrames()
{
	World world;
	std::vector<Object*> objects;
	for (int i = 0; i < 150; i++) {
		objects.push_back(Object::Make("drifter"));
		objects.back()->Add<Drifter>();
	}
	constexpr int frames = 200000;
	const double start = WorkedSeconds();
	for (int i = 0; i < frames; i++) {
		if (i % 60 == 0)
			for (int t = 0; t < 30; t++)
				Tween(objects[static_cast<std::size_t>(t)]).MoveTo({1, static_cast<float>(i % 7)}, 1);
		world.Frame();
	}
	std::printf("headless_frames_per_s %.0f\n", frames / (WorkedSeconds() - start));
}

} // namespace

int main()
{
	RoutineNs();
	HeadlessFrames();
}
