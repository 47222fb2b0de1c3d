/*
 * Makes random edits to recipes: it alters one, trades parts between two, or pushes one towards a
 * trait that the mix lacks. Each of these ways splits into settings (moves, colours, star scores),
 * which may change in any recipe, and cells and goals, which change only where isOpen is set. Cell
 * edits pass through a few small helpers that pick a code, clear one out and add cells, and adding
 * may bring a matching goal with it. Every draw comes from the one shared Chance, so adding or
 * reordering draws changes all later results.
 */
#include "recipes/Whims.h"

#include "check/CellCodes.h"

#include <algorithm>

using enum Trait::Kind;

namespace {

// For a new goal, until the solver has counted what the board holds.
constexpr int UsualCount = 60;

// How much one cell of the code gives for the goal.
int Gives(int code, int goal)
{
	const auto found = std::ranges::find(GoalsOf(code), goal, &Recipe::Goal::name);
	// Zero means that the code doesn't give the goal. SupplyGoal divides by this, but only for
	// codes it has already filtered to give more than zero.
	return found == GoalsOf(code).end() ? 0 : found->count;
}

} // namespace

Whims::Whims(LevelMix& mix, const Palate& palate, Chance& chance)
    : mix(mix),
      palate(palate),
      chance(chance),
      budgets(mix.Values(Moves)),
      twoStars(mix.Values(TwoStars)),
      threeStars(mix.Values(ThreeStars))
{
	// One flat list of the codes of all families, so a family with more codes is drawn from more
	// often.
	for (const IngredientFamily& family : palate.Families())
		codes.insert(codes.end(), family.codes.begin(), family.codes.end());
}

void Whims::Change(Recipe& recipe, const Recipe& model)
{
	if (!recipe.isOpen || chance.Happens(0.2f)) {
		ChangeSettings(recipe, model);
		return;
	}
	// Each edit has a one in five chance of being followed by another, which makes 1.25 on
	// average.
	do {
		if (chance.Happens(0.85f))
			ChangeCells(recipe, model);
		else
			ChangeGoals(recipe);
	} while (chance.Happens(0.2f));
}

void Whims::Exchange(Recipe& one, Recipe& other, const Recipe& oneBefore, const Recipe& otherBefore)
{
	if (!one.isOpen || !other.isOpen || chance.Happens(0.2f)) {
		ExchangeSettings(one, other);
	} else if (chance.Happens(0.08f)) {
		// Cells, goals and fruit go over together, so that goals and the fruit count still match
		// their board.
		std::swap(one.cells, other.cells);
		std::swap(one.goals, other.goals);
		std::swap(one.fruit, other.fruit);
	} else {
		const bool wholeFamily = chance.Happens(0.6f);
		// Hand reads amounts from the earlier state, so the return trip takes only what the other
		// had at first. With 10 and 4 of a code, the first pass leaves 0 and 14, the second 4 and
		// 10.
		Hand(oneBefore, one, other, wholeFamily);
		if (chance.Happens(0.7f))
			Hand(otherBefore, other, one, wholeFamily);
	}
}

void Whims::Supply(Recipe& recipe, const LevelMix::Want& want, const Recipe& model)
{
	if (!want.values->empty()) {
		const auto [lowest, highest] = chance.OneOf(*want.values);
		// Relies on Moves to StarRatio standing together in Trait::Kind; a kind put between them
		// would land here too.
		if (want.kind >= Moves && want.kind <= StarRatio)
			SupplySetting(recipe, want.kind, (lowest + highest) / 2, model);
		else if (recipe.isOpen && want.kind == Cells)
			SupplyCells(recipe, static_cast<int>(lowest), static_cast<int>(highest));
		else if (recipe.isOpen && (want.kind == Goal || want.kind == Spare || want.kind == Alone))
			SupplyGoal(recipe, static_cast<int>(lowest), want.amount);
	}
	if (recipe.isOpen && (want.kind == Fruit || want.kind == FruitToCome)) {
		recipe.SetAmount(8, chance.Below(6));
		ChangeGoals(recipe);
	}
	// SupplyGoal has moved the wanted goal to the front, so that is the one that stays.
	if (recipe.isOpen && want.kind == Alone && !recipe.goals.empty())
		recipe.goals.resize(1);
	if (chance.Happens(0.45f))
		Change(recipe, model);
}

void Whims::ChangeCells(Recipe& recipe, const Recipe& model)
{
	const int fruits = recipe.Fruits();
	const std::optional<int> code = PickCode(recipe);
	const int kind = chance.Below(100);
	// Of 100 draws, 25 bring something new, 10 remove the code, 30 nudge its amount and 35 turn it
	// into another. Without a code to work on, only the first is possible.
	if (!code || kind < 25) {
		// Something new, at times in the place of something else; what others have is likelier than what none has.
		const int fresh = chance.Happens(0.5f) ? chance.OneOf(codes) : PickCode(model).value_or(CellCodes::NoCell);
		MakeRoom(recipe);
		Bring(recipe, fresh);
	} else if (kind < 35) {
		recipe.SetAmount(*code, 0);
	} else if (kind < 65) {
		recipe.SetAmount(*code,
		    recipe.Amount(*code) + (1 + chance.Below(chance.Happens(0.7f) ? 2 : 8)) * (chance.Happens(0.5f) ? 1 : -1));
	} else {
		// All or some of it become a kindred code, or another that is there already.
		const int other = kind < 85 ? chance.OneOf(palate.FamilyOf(*code)->codes) : PickCode(recipe).value_or(*code);
		const int all = recipe.Amount(*code), part = chance.Happens(0.5f) ? all : 1 + chance.Below(all);
		// Taken off before Add, because other may be the same code: 10 less 4 is 6, and Add then
		// restores 10.
		recipe.SetAmount(*code, all - part);
		Add(recipe, other, part);
	}
	// Mostly the fruit count follows the board: if the cells go from 4 fruits to 6, a count of 10
	// becomes 12.
	if (chance.Happens(0.8f))
		recipe.fruit = std::max(recipe.fruit + recipe.Fruits() - fruits, 0);
}

void Whims::ChangeGoals(Recipe& recipe)
{
	// From 30 to 44 a goal is only removed, from 45 to 64 it is replaced, and from 65 one is just
	// added.
	const int kind = chance.Below(100);
	if (kind < 10) {
		recipe.fruit = chance.Happens(0.5f) ? recipe.Fruits() : std::max(recipe.fruit + chance.Below(3) - 1, 0);
		return;
	}
	if (!recipe.goals.empty() && kind < 30) {
		Recipe::Goal& goal = recipe.goals[chance.Next() % recipe.goals.size()];
		// Keeps counts at multiples of 5 and at least 5: 57 becomes 11 steps, then 9 to 13, so 45
		// to 65.
		goal.count = std::max(goal.count / 5 + chance.Below(5) - 2, 1) * 5;
		return;
	}
	if (!recipe.goals.empty() && kind < 65)
		recipe.goals.erase(recipe.goals.begin() + chance.Below(static_cast<int>(recipe.goals.size())));
	const Recipe::Holdings held = recipe.Held();
	// Goals that the board can feed and that aren't asked for yet; one just erased may come back.
	std::vector<int> possible;
	for (int goal = 0; goal < std::ssize(held); goal++)
		if (!recipe.Asks(goal) && (held[goal] > 0 || (GoalNames[goal] == "Fire" && chance.Happens(0.3f))))
			possible.push_back(goal);
	if (!possible.empty() && kind >= 45)
		recipe.goals.push_back({chance.OneOf(possible), UsualCount});
}

void Whims::ChangeSettings(Recipe& recipe, const Recipe& model)
{
	const int kind = chance.Below(100);
	if (kind < 35) {
		recipe.moves = chance.OneOf(budgets);
	} else if (kind < 50) {
		recipe.colours = 3 + chance.Below(4);
	} else if (kind < 65) {
		recipe.twoStars = model.twoStars;
		recipe.threeStars = model.threeStars;
	} else {
		recipe.twoStars = kind < 90 ? chance.OneOf(twoStars) : recipe.twoStars;
		// Uses the two-star score just set: below 75 a new 6000 gives 12000. From 75 to 79 the old
		// three-star score stays, and from 90 only that score is drawn anew.
		recipe.threeStars = kind < 75 ? 2 * recipe.twoStars : kind < 80 ? recipe.threeStars : chance.OneOf(threeStars);
	}
}

void Whims::ExchangeSettings(Recipe& one, Recipe& other)
{
	// The ranges overlap on purpose of the draw: 35 to 44 swaps moves and colours, 71 to 93 swaps
	// both star scores.
	const int kind = chance.Below(100);
	if (kind < 45)
		std::swap(one.moves, other.moves);
	if (kind >= 35 && kind < 65)
		std::swap(one.colours, other.colours);
	if (kind >= 65 && kind < 94)
		std::swap(one.twoStars, other.twoStars);
	if (kind >= 71)
		std::swap(one.threeStars, other.threeStars);
}

// A code of the giver's, at times only a pair of it, goes over, and its goal goes along.
void Whims::Hand(const Recipe& giver, Recipe& from, Recipe& to, bool wholeFamily)
{
	const std::optional<int> picked = PickCode(giver);
	if (!picked)
		return;
	const bool justTwo = chance.Happens(0.15f);
	for (const auto [code, count] : giver.cells) {
		// Families are compared by pointer. The picked code has one, so a code without a family
		// never matches.
		if (wholeFamily ? palate.FamilyOf(code) != palate.FamilyOf(*picked) : code != *picked)
			continue;
		const int amount = justTwo ? std::min(2, giver.Amount(code)) : giver.Amount(code);
		from.SetAmount(code, from.Amount(code) - amount);
		to.SetAmount(code, to.Amount(code) + amount);
		if (CellCodes::IsFruit(code)) {
			from.fruit = std::max(from.fruit - amount, 0);
			to.fruit += amount;
		}
		// The goal is copied, not moved; the recipe that loses the cells still asks for it.
		for (const Recipe::Goal& goal : giver.goals)
			if (Gives(code, goal.name) && !to.Asks(goal.name))
				to.goals.push_back(goal);
	}
}

void Whims::SupplyCells(Recipe& recipe, int lowest, int highest)
{
	MakeRoom(recipe);
	if (const std::optional<int> code = PickCode([&](int code) { return code >= lowest && code <= highest; }))
		Bring(recipe, *code);
}

void Whims::SupplyGoal(Recipe& recipe, int goal, int count)
{
	const int asked = count > 0 ? count : mix.Settled(recipe.Number(), {Goal, goal});
	// Comes before the count of what is held, so that anything cleared out here is made up for
	// below.
	MakeRoom(recipe);
	if (const std::optional<int> code = PickCode([goal](int code) { return Gives(code, goal) > 0; })) {
		const int held = recipe.Held()[goal];
		// With 60 asked, 10 to spare and 40 held, 30 are lacking; a code that gives 2 a cell gets
		// 15 more cells. A negative number takes cells away.
		const int lacking = asked + mix.Settled(recipe.Number(), {Spare, goal}) - held;
		if (asked > 0 && !IsEndless(goal))
			recipe.SetAmount(*code, recipe.Count(*code) + lacking / Gives(*code, goal));
		else if (held == 0)
			Bring(recipe, *code);
	}
	if (!recipe.Asks(goal))
		recipe.goals.push_back({goal, UsualCount});
	// Puts the wanted goal first, so that the count goes to it and the cut below can't drop it.
	std::ranges::partition(recipe.goals, [goal](const Recipe::Goal& one) { return one.name == goal; });
	if (asked > 0)
		recipe.goals[0].count = asked;
	recipe.goals.resize(std::min<std::size_t>(recipe.goals.size(), chance.Happens(0.6f) ? 3 : 2));
}

void Whims::SupplySetting(Recipe& recipe, Trait::Kind kind, std::int64_t value, const Recipe& model)
{
	// A pair holds two stars times PairBase plus three: 600,012,000 is 6000 and 12000. A single
	// value below PairBase comes through unchanged.
	const auto number = static_cast<int>(value % Trait::PairBase);
	if (kind == Moves) {
		recipe.moves = number;
	} else if (kind == Colours) {
		recipe.colours = number;
	} else if (kind == Stars) {
		recipe.twoStars = static_cast<int>(value / Trait::PairBase);
		recipe.threeStars = number;
	} else {
		recipe.twoStars = kind == TwoStars ? number : chance.Happens(0.5f) ? chance.OneOf(twoStars) : recipe.twoStars;
		// The ratio is in thousandths: a model with 5000 and 10000 has 2000, so 7000 for two stars
		// aims at 14000, and the nearest known score is taken.
		const int ratio = kind == StarRatio ? number : 1000 * model.threeStars / model.twoStars;
		const int wanted = kind == ThreeStars ? number : ratio * recipe.twoStars / 1000;
		recipe.threeStars = std::ranges::min(threeStars, {}, [wanted](int score) { return std::abs(score - wanted); });
	}
}

// As much of it as is settled, or as chance has it. A torch comes with its switch.
void Whims::Bring(Recipe& recipe, int code)
{
	const int most = palate.FamilyOf(code)->most;
	// Adds just the difference, so 5 cells with 18 settled get 13 more, and a surplus is cut.
	if (const int settled = mix.Settled(recipe.Number(), {Cells, code}); settled > 0 && chance.Happens(0.8f))
		Add(recipe, code, settled - recipe.Amount(code));
	else
		Add(recipe, code, 1 + chance.Below(chance.Happens(0.5f) ? most : std::min(most, 6)));
	// The switch is the next code up; its amount is set, not added to, so that the two stay equal.
	if (std::ranges::count(SmallTorches, code))
		recipe.SetAmount(code + 1, recipe.Count(code));
}

void Whims::Add(Recipe& recipe, int code, int amount)
{
	recipe.SetAmount(code, recipe.Amount(code) + amount);
	for (const Recipe::Goal& goal : GoalsOf(code))
		if (!recipe.Asks(goal.name) && recipe.goals.size() < 3 && chance.Happens(0.65f))
			recipe.goals.push_back({goal.name, UsualCount});
}

void Whims::MakeRoom(Recipe& recipe)
{
	if (const std::optional<int> code = PickCode(recipe); code && chance.Happens(0.55f))
		recipe.SetAmount(*code, 0);
}

std::optional<int> Whims::PickCode(const Recipe& recipe)
{
	if (recipe.cells.empty())
		return std::nullopt;
	// Draws among the entries, not the cells, so a rare code is as likely as a common one. Callers
	// may use the family of the result unchecked.
	const int code = chance.OneOf(recipe.cells).code;
	return palate.FamilyOf(code) ? std::optional(code) : std::nullopt;
}

std::optional<int> Whims::PickCode(const std::function<bool(int)>& fits)
{
	std::vector<int> fitting;
	std::ranges::copy_if(codes, std::back_inserter(fitting), fits);
	return fitting.empty() ? std::nullopt : std::optional(chance.OneOf(fitting));
}
