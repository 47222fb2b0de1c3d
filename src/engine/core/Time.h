#pragma once

// The game's clocks. The World moves them on at the start of each frame.

#include <cstdint>

class Time
{
public:
	// Many counters add this once a frame, whatever the frame took.
	static constexpr float FixedStep = 0.02f;

	// Scaled game time since the scene began, for what does not outlive it, and what this frame adds to it.
	static float Now() { return static_cast<float>(clocks.now - clocks.sceneBegan); }
	static float Delta() { return clocks.delta; }
	// Since the start, unrounded: it stays exact in a game that is never closed, and agrees with waits.
	static double Clock() { return clocks.now; }
	// The same without the scale.
	static double RealNow() { return clocks.realNow; }
	static float RealDelta() { return clocks.realDelta; }
	static float Scale() { return clocks.scale; } // for tests
	static void SetScale(float scale) { clocks.scale = scale; }
	static std::uint64_t Frame() { return clocks.frame; }

private:
	friend class World;
	struct Clocks
	{
		double now = 0;
		double sceneBegan = 0;
		double realNow = 0;
		float delta = 0;
		float realDelta = 0;
		float scale = 1;
		std::uint64_t frame = 0;
	};
	static Clocks clocks;
};
