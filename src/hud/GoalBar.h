#pragma once

// The goals of the level in play, side by side: up to three named ones, the fruit and the puzzle. On top of the screen
// it counts down as collected things arrive; in the window before a level it shows what is asked for; at a level's end,
// what was reached.

#include "engine/core/Component.h"

#include <array>

class CollectController;
class Image;
class Layout;
struct PlayEvent;

class GoalBar : public Component
{
public:
	enum class Mode
	{
		Counting,
		Asked,
		Result
	};
	Mode Shows = Mode::Counting;
	// Three named goals, fruit, puzzle.
	std::array<Ref<CollectController>, 5> Counters;

	float Room = 4;    // for so many goals; more of them are shown smaller
	Ref<Layout> Panel; // if there is one, it takes the width of the goals

	void Awake() override;
	void OnEnable() override;

private:
	static constexpr std::size_t Fruit = 3;
	static constexpr std::size_t Puzzle = 4;
	void Refresh();
	void Hear(const PlayEvent& event);
	void Recount();
	static std::size_t CounterOf(const PlayEvent& event);
	void Collect(const PlayEvent& event);
	int TakeTurn(std::size_t counter);
	void LetFly(const PlayEvent& event, const Image& icon, float seconds);
	void Arrive(std::size_t counter, int count);
	void Show(std::size_t counter, bool isAsked, int left, int most);

	// Counted, but still in the air.
	std::array<int, 5> flying{};
	// How many things were collected in this frame, for each counter.
	std::array<int, 5> turns{};
	std::uint64_t turnsIn = 0;
	Vec2 fullSize;
};
