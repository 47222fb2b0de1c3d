#pragma once

// A level as the mix sees it: a handful of traits, such as "18 cells of code 41" or "the goal Leaves, 57 of them".

#include "recipes/Recipe.h"

struct Trait
{
	// Every kind has a word in mix.txt; README.md says what it counts.
	enum class Kind
	{
		Cells,
		Codes,
		Playing,
		PlainShare,
		LoneTorches,
		Goal,
		Spare,
		Idle,
		Unlit,
		Alone,
		Together,
		Goals,
		Counters,
		Fruit,
		FruitToCome,
		Moves,
		Colours,
		Stars,
		TwoStars,
		ThreeStars,
		StarRatio,
		MovesAt,
		Bonus,
		Entries,
		HorizontalRopes,
		VerticalRopes,
		Crocodiles,
		FruitExits,
		Seeds,
		Figures,
		Hairballs,
		PlacedLeaves,
		Curtains,
		Top,
		Under,
		Droppers,
		Dropped,
		Capped,
		CoveredEntries,
		HorizontalRopesByHoles,
		VerticalRopesByHoles,
		CrocodileOn,
		SeedOn,
		FigureOn,
		EmptyColumns,
		EmptyTop,
		EmptyBottom,
		MirroredOutline,
		Mirrored
	};

	Kind kind;
	std::int64_t value = 0; // which code, goal or budget
	int amount = 1;

	static Kind KindNamed(std::string_view word);
	// Two stars and three, or two goals, as one value.
	static constexpr std::int64_t PairBase = 100'000;
	// A number, a goal, "Leaves+Flower" or "6000/12000".
	static std::int64_t ReadValue(const std::string& text);
};

// Adds those that change with the recipe.
void AddTraits(const Recipe& recipe, std::vector<Trait>& traits);
// Those of its lists, its layers and its drawing.
std::vector<Trait> LastingTraits(const Recipe& recipe);
