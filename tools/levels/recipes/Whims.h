#pragma once

// The small changes that the solver tries on recipes. They are made by chance and need not be any good; but each is one
// that a designer might think of, so that enough of them are.

#include "layout/Chance.h"
#include "recipes/LevelMix.h"
#include "recipes/Palate.h"

#include <functional>

class Whims
{
public:
	Whims(LevelMix& mix, const Palate& palate, Chance& chance);

	// model: some other level, to take a code or the stars from.
	void Change(Recipe& recipe, const Recipe& model);
	// The last two are the first two as they were.
	void Exchange(Recipe& one, Recipe& other, const Recipe& oneBefore, const Recipe& otherBefore);
	// Gives it what the mix lacks.
	void Supply(Recipe& recipe, const LevelMix::Want& want, const Recipe& model);

private:
	void ChangeCells(Recipe& recipe, const Recipe& model);
	void ChangeGoals(Recipe& recipe);
	void ChangeSettings(Recipe& recipe, const Recipe& model);
	void ExchangeSettings(Recipe& one, Recipe& other);
	void Hand(const Recipe& giver, Recipe& from, Recipe& to, bool wholeFamily);
	void SupplyCells(Recipe& recipe, int lowest, int highest);
	void SupplyGoal(Recipe& recipe, int goal, int count); // 0 = any
	void SupplySetting(Recipe& recipe, Trait::Kind kind, std::int64_t value, const Recipe& model);

	void Bring(Recipe& recipe, int code);
	void Add(Recipe& recipe, int code, int amount);
	void MakeRoom(Recipe& recipe);
	std::optional<int> PickCode(const Recipe& recipe);
	std::optional<int> PickCode(const std::function<bool(int)>& fits);

	LevelMix& mix;
	const Palate& palate;
	Chance& chance;
	std::vector<int> codes, budgets, twoStars, threeStars;
};
