#include "recipes/Solver.h"

#include "check/CellCodes.h"
#include "Fairness.h"

#include <algorithm>
#include <bit>

namespace {

// What things cost, in noticeable flaws.
constexpr float FaultCost = 300;
constexpr float BreachCost = 200;
constexpr float FirstMixCost = 5; // it grows while the search cools, until the counts come before all flaws
constexpr float LastMixCost = 30;
constexpr float OtherColoursCost = 1.5f;
constexpr float MostGain = 3; // that one change may bring the mix nearer by
constexpr float LastHeat = 0.15f;

constexpr float LeastNeed = 0.65f;
constexpr float MostNeed = 1.55f;

} // namespace

Solver::Solver(const std::vector<WrittenLevel>& levels, const std::set<int>& named, const std::map<int, Trial>& trials)
    : budgets(mix.Values(Trait::Kind::Moves)),
      twoStars(mix.Values(Trait::Kind::TwoStars)),
      threeStars(mix.Values(Trait::Kind::ThreeStars))
{
	for (const IngredientFamily& family : palate.Families())
		codes.insert(codes.end(), family.codes.begin(), family.codes.end());
	for (const WrittenLevel& written : levels) {
		Recipe recipe(written);
		recipe.isOpen = !written.finished && !written.byHand && named.contains(recipe.Number());
		if (recipe.isOpen)
			openSeats.push_back(static_cast<int>(seats.size()));
		Seat& seat = seats.emplace_back(Seat{recipe, recipe, Aim::For(written.level).need});
		if (const auto trial = trials.find(recipe.Number()); trial != trials.end()) {
			seat.trial = trial->second;
			// Of a board that will be drawn anew, half is put down to the drawing.
			seat.surprise = std::pow(trial->second.moves / palate.Moves(recipe), recipe.isOpen ? 0.6f : 1.f);
		}
	}
}

std::vector<Recipe> Solver::Solve(const Settings& settings)
{
	random.seed(settings.seed);
	for (Seat& seat : seats) {
		seat.cost = Savour(seat);
		Enter(seat);
	}
	for (int step = 0; step < settings.steps; step++) {
		const float done = static_cast<float>(step) / static_cast<float>(settings.steps);
		const float heat = settings.heat * std::pow(LastHeat / settings.heat, done);
		mixCost = FirstMixCost * std::pow(LastMixCost / FirstMixCost, done);
		if (step % 8 == 0) {
			wants = mix.Wants();
			for (const Seat& seat : seats)
				if (seat.breaches > 0)
					mix.AddWants(seat.recipe.Number(), seat.marks, wants);
			// Lists and layers are not ours to choose.
			std::erase_if(wants, [this](const LevelMix::Want& want) {
				return want.kind >= Trait::Kind::Entries || want.from < seats.front().recipe.Number() ||
				    want.to > seats.back().recipe.Number();
			});
		}
		for (std::size_t i = 0; i < seats.size(); i++)
			Step(heat);
	}
	std::vector<Recipe> recipes;
	for (const Seat& seat : seats)
		recipes.push_back(seat.recipe);
	return recipes;
}

void Solver::Step(float heat)
{
	const int count = static_cast<int>(seats.size());
	const LevelMix::Want* want = !wants.empty() && Chance(25) ? &Pick(wants) : nullptr;
	const int first = want                 ? want->from - seats[0].recipe.Number() + Below(want->to - want->from + 1u)
	    : !openSeats.empty() && Chance(60) ? Pick(openSeats)
	                                       : Below(seats.size());
	// Most counts are over fifty or a hundred levels, so most exchanges are between near ones.
	const int reach = Chance(65) ? 30 : 400;
	const int second = !openSeats.empty() && Chance(15)
	    ? Pick(openSeats)
	    : std::clamp(first - reach + Below(2 * static_cast<std::size_t>(reach) + 1), 0, count - 1);
	const std::array places = {static_cast<std::size_t>(first), static_cast<std::size_t>(second)};
	const std::size_t changed = first != second && Chance(want ? 25 : 45) ? 2 : 1;
	const auto forChanged = [&](auto visit) {
		for (std::size_t i = 0; i < changed; i++)
			visit(seats[places[i]], places[i], undo[i]);
	};

	float limit = mixCost * mix.Distance() - heat * std::log(std::generate_canonical<float, 24>(random));
	forChanged([&](const Seat& seat, std::size_t place, Undo& kept) {
		limit += seat.cost + Monotony(place);
		kept.recipe = seat.recipe;
		kept.cost = seat.cost;
		kept.breaches = seat.breaches;
	});
	Change(seats[places[0]].recipe, changed == 2 ? &seats[places[1]].recipe : nullptr, want);

	float cost = 0;
	forChanged([&](Seat& seat, std::size_t, Undo&) { cost += seat.cost = Savour(seat); });
	forChanged([&](Seat&, std::size_t place, Undo&) { cost += Monotony(place); });
	// Most changes are so bad that the mix need not be asked.
	const bool isEntered = cost + mixCost * (mix.Distance() - MostGain) < limit;
	if (isEntered) {
		forChanged([&](Seat& seat, std::size_t, Undo& kept) {
			kept.marks = seat.marks;
			cost += Enter(seat);
		});
		if (cost + mixCost * mix.Distance() <= limit)
			return;
	}
	forChanged([&](Seat& seat, std::size_t, Undo& kept) {
		std::swap(seat.recipe, *kept.recipe);
		seat.cost = kept.cost;
		seat.breaches = kept.breaches;
		if (isEntered) {
			mix.Enter(seat.recipe.Number(), seat.marks, -1);
			std::swap(seat.marks, kept.marks);
			mix.Enter(seat.recipe.Number(), seat.marks, 1);
		}
	});
}

void Solver::Change(Recipe& one, Recipe* other, const LevelMix::Want* want)
{
	const bool areOpen = one.isOpen && (!other || other->isOpen);
	if (want && !other)
		Supply(one, *want);
	else if (!areOpen || Chance(20))
		other ? ExchangeSettings(one, *other) : ChangeSettings(one);
	else if (other)
		ExchangeCells(one, *other);
	else
		Chance(85) ? ChangeCells(one) : ChangeGoals(one);
	while (areOpen && Chance(want ? 45 : 15))
		Chance(80) ? ChangeCells(one) : ChangeGoals(one);
}

float Solver::Savour(Seat& seat)
{
	Recipe& recipe = seat.recipe;
	const Recipe& before = seat.before;
	float cost = 0;
	if (recipe.isOpen) {
		Recount(recipe);
		cost += palate.Flaws(recipe);
	}
	// What play has shown holds for these colours only.
	cost += seat.trial && recipe.colours != before.colours ? OtherColoursCost : 0;
	return cost + FaultCost * palate.Faults(recipe) + Unfairness(seat);
}

// Puts the recipe in the place of the seat's last one, and adds its breaches to the cost.
float Solver::Enter(Seat& seat)
{
	const int level = seat.recipe.Number();
	traits.clear();
	AddTraits(seat.recipe, traits);
	mix.Enter(level, seat.marks, -1);
	mix.Measure(level, traits, seat.marks);
	mix.Enter(level, seat.marks, 1);
	seat.breaches = BreachCost * mix.Breaches(level, seat.marks);
	seat.cost += seat.breaches;
	return seat.breaches;
}

float Solver::Unfairness(const Seat& seat) const
{
	const Recipe& recipe = seat.recipe;
	const float need = seat.surprise * palate.Moves(recipe) / static_cast<float>(recipe.moves);
	const float miss = std::log(need / seat.wantedNeed);
	const float beyond = std::abs(std::log(need / std::clamp(need, LeastNeed, MostNeed)));
	float cost = 8 * std::min(miss * miss, std::abs(miss)) + 15 * beyond;
	if (seat.trial && seat.trial->score > 0)
		cost += 12 * std::max(std::log(1.1f * static_cast<float>(recipe.twoStars) / seat.trial->score), 0.f);
	else // long games score more
		cost += 0.3f * std::abs(std::log(static_cast<float>(recipe.twoStars) / 190 / recipe.moves));
	return cost;
}

// Neighbours ask for different things, but a thing stays around for a while, so that one can get good at it.
float Solver::Monotony(std::size_t seat) const
{
	const std::uint32_t goals = seats[seat].recipe.GoalSet();
	float cost = 0;
	for (const int away : {-4, -3, -2, -1, 1, 2, 3, 4}) {
		const std::size_t place = seat + static_cast<std::size_t>(away);
		if (place >= seats.size())
			continue;
		const std::uint32_t others = seats[place].recipe.GoalSet();
		const int shared = std::popcount(goals & others);
		if (goals == others)
			cost += std::abs(away) == 1 ? 3.f : 0.7f;
		else
			cost += shared > 1 ? 0.3f : shared == 1 && std::abs(away) > 1 ? -0.15f : 0;
	}
	return cost;
}

std::optional<int> Solver::PickCode(const Recipe& recipe)
{
	if (recipe.cells.empty())
		return std::nullopt;
	const int code = Pick(recipe.cells).code;
	return palate.FamilyOf(code) ? std::optional(code) : std::nullopt;
}

void Solver::Add(Recipe& recipe, int code, int amount)
{
	recipe.SetAmount(code, recipe.Amount(code) + amount);
	for (const Recipe::Goal& goal : GoalsOf(code))
		if (!recipe.Asks(goal.name) && recipe.goals.size() < 3 && Chance(65))
			recipe.goals.push_back({goal.name, 60});
}

// amount: 0 leaves it to chance, unless it is settled.
void Solver::Bring(Recipe& recipe, int code, int amount)
{
	const int most = palate.FamilyOf(code)->most;
	if (const int settled = mix.Settled(recipe.Number(), {Trait::Kind::Cells, code}); settled && Chance(80))
		amount = settled - recipe.Amount(code);
	else if (amount == 0)
		amount = 1 + Below(static_cast<std::size_t>(Chance(50) ? most : std::min(most, 6)));
	Add(recipe, code, amount);
	if (code == 80 || code == 82 || code == 84)
		recipe.SetAmount(code + 1, recipe.Count(code));
}

void Solver::Supply(Recipe& recipe, const LevelMix::Want& want)
{
	using enum Trait::Kind;
	if (want.kind >= Moves) {
		const auto [from, to] = want.values->empty() ? LevelMix::Spans::value_type() : Pick(*want.values);
		const auto value = static_cast<int>(from);
		if (want.values->empty()) {
			ChangeSettings(recipe);
		} else if (want.kind == Moves || want.kind == Colours) {
			(want.kind == Moves ? recipe.moves : recipe.colours) = value;
		} else if (want.kind == Stars) {
			recipe.twoStars = static_cast<int>(from / Trait::PairBase);
			recipe.threeStars = static_cast<int>(from % Trait::PairBase);
		} else if (want.kind == ThreeStars) {
			recipe.twoStars = Chance(50) ? Pick(twoStars) : recipe.twoStars;
			recipe.threeStars = value;
		} else {
			const int ratio = want.kind == StarRatio ? static_cast<int>(from + to) / 2 : Chance(50) ? 2000 : 1467;
			recipe.twoStars = want.kind == TwoStars ? value : Chance(50) ? Pick(twoStars) : recipe.twoStars;
			recipe.threeStars = std::ranges::min(
			    threeStars, {}, [&](int score) { return std::abs(1000 * score - ratio * recipe.twoStars); });
		}
		return;
	}
	if (!recipe.isOpen)
		return;
	if ((want.kind != Cells && want.kind != Goal) || want.values->empty()) {
		if (want.kind == Fruit || want.kind == FruitToCome)
			recipe.SetAmount(8, Below(6));
		ChangeGoals(recipe);
		return;
	}

	const auto [from, to] = Pick(*want.values);
	const auto goal = static_cast<int>(from);
	std::vector<int> fitting;
	for (const int code : codes)
		if (want.kind == Cells ? code >= from && code <= to
		                       : std::ranges::count(GoalsOf(code), goal, &Recipe::Goal::name))
			fitting.push_back(code);
	if (fitting.empty())
		return;
	if (const std::optional<int> old = PickCode(recipe); old && Chance(60))
		recipe.SetAmount(*old, 0);
	const int code = Pick(fitting);
	if (want.kind == Cells) {
		Bring(recipe, code, 0);
		return;
	}
	const int level = recipe.Number(), asked = mix.Settled(level, {Goal, goal});
	const int lacking = asked + mix.Settled(level, {Spare, goal}) - recipe.Held()[goal];
	if (asked && !IsEndless(goal))
		recipe.SetAmount(
		    code, recipe.Count(code) + lacking / std::ranges::find(GoalsOf(code), goal, &Recipe::Goal::name)->count);
	else if (recipe.Held()[goal] == 0)
		Bring(recipe, code, 0);
	if (!recipe.Asks(goal))
		recipe.goals.insert(recipe.goals.begin(), {goal, 60});
	recipe.goals.resize(std::min<std::size_t>(recipe.goals.size(), 2u + Chance(60)));
}

void Solver::ChangeCells(Recipe& recipe)
{
	const int fruits = recipe.Fruits();
	const std::optional<int> code = PickCode(recipe);
	const int kind = Below(100);
	if (!code || kind < 25) {
		// Something new, at times in the place of something else; what others have is likelier than what none has.
		const int fresh = Chance(50) ? Pick(codes) : PickCode(Pick(seats).recipe).value_or(CellCodes::NoCell);
		if (code && Chance(50))
			recipe.SetAmount(*code, 0);
		Bring(recipe, fresh, 0);
	} else if (kind < 35) {
		recipe.SetAmount(*code, 0);
	} else if (kind < 65) {
		recipe.SetAmount(*code, recipe.Amount(*code) + (1 + Below(Chance(70) ? 2 : 8)) * (Chance(50) ? 1 : -1));
	} else {
		// All or some of it become a kindred code, or another that is there already.
		const int other = kind < 85 ? Pick(palate.FamilyOf(*code)->codes) : PickCode(recipe).value_or(*code);
		const int all = recipe.Amount(*code), part = Chance(50) ? all : 1 + Below(static_cast<std::size_t>(all));
		recipe.SetAmount(*code, all - part);
		Add(recipe, other, part);
	}
	if (Chance(80))
		recipe.fruit = std::max(recipe.fruit + recipe.Fruits() - fruits, 0);
}

void Solver::ChangeGoals(Recipe& recipe)
{
	const int kind = Below(100);
	if (kind < 10) {
		recipe.fruit = Chance(50) ? recipe.Fruits() : std::max(recipe.fruit + Below(3) - 1, 0);
		return;
	}
	if (!recipe.goals.empty() && kind < 30) {
		Recipe::Goal& goal = Pick(recipe.goals);
		goal.count = std::max(goal.count / 5 + Below(5) - 2, 1) * 5;
		return;
	}
	if (!recipe.goals.empty() && kind < 65)
		recipe.goals.erase(recipe.goals.begin() + Below(recipe.goals.size()));
	const Recipe::Holdings held = recipe.Held();
	std::vector<int> possible;
	for (int goal = 0; goal < std::ssize(held); goal++)
		if (!recipe.Asks(goal) && (held[goal] > 0 || (GoalNames[goal] == "Fire" && Chance(30))))
			possible.push_back(goal);
	if (!possible.empty() && kind >= 45)
		recipe.goals.push_back({Pick(possible), 60});
}

void Solver::ChangeSettings(Recipe& recipe)
{
	const int kind = Below(100);
	if (kind < 35) {
		recipe.moves = Pick(budgets);
	} else if (kind < 50) {
		recipe.colours = 3 + Below(4);
	} else if (kind < 65) {
		const Recipe& model = Pick(seats).recipe;
		recipe.twoStars = model.twoStars;
		recipe.threeStars = model.threeStars;
	} else {
		recipe.twoStars = kind < 90 ? Pick(twoStars) : recipe.twoStars;
		recipe.threeStars = kind < 75 ? 2 * recipe.twoStars : kind < 80 ? recipe.threeStars : Pick(threeStars);
	}
}

// A code, or a whole family, goes from one to the other, at times for something in return; the goals go along.
void Solver::ExchangeCells(Recipe& one, Recipe& other)
{
	const auto give = [&](const Recipe& giver, Recipe& from, Recipe& to, bool whole) {
		const std::optional<int> picked = PickCode(giver);
		if (!picked)
			return;
		const int part = Chance(15) ? 2 : 0;
		for (const Recipe::Portion& portion : giver.cells) {
			const int code = portion.code;
			if (whole ? palate.FamilyOf(code) != palate.FamilyOf(*picked) : code != *picked)
				continue;
			const int amount = part ? std::min(part, giver.Amount(code)) : giver.Amount(code);
			from.SetAmount(code, from.Amount(code) - amount);
			to.SetAmount(code, to.Amount(code) + amount);
			if (CellCodes::IsFruit(code)) {
				from.fruit = std::max(from.fruit - amount, 0);
				to.fruit += amount;
			}
			for (const Recipe::Goal& goal : giver.goals)
				if (std::ranges::count(GoalsOf(code), goal.name, &Recipe::Goal::name) && !to.Asks(goal.name))
					to.goals.push_back(goal);
		}
	};
	if (Chance(8)) {
		std::swap(one.cells, other.cells);
		std::swap(one.goals, other.goals);
		std::swap(one.fruit, other.fruit);
		return;
	}
	const bool whole = Chance(60);
	give(*undo[0].recipe, one, other, whole);
	if (Chance(70))
		give(*undo[1].recipe, other, one, whole);
}

void Solver::ExchangeSettings(Recipe& one, Recipe& other)
{
	const int kind = Below(100);
	if (kind < 45)
		std::swap(one.moves, other.moves);
	if (kind >= 35 && kind < 65)
		std::swap(one.colours, other.colours);
	if (kind >= 65 && kind < 94)
		std::swap(one.twoStars, other.twoStars);
	if (kind >= 71)
		std::swap(one.threeStars, other.threeStars);
}

// Goals ask for all that the board holds, but for what is settled as spare; those of which it holds nothing go.
void Solver::Recount(Recipe& recipe)
{
	constexpr int fire = GoalNamed("Fire");
	const Recipe::Holdings held = recipe.Held();
	std::erase_if(recipe.goals, [&](const Recipe::Goal& goal) { return held[goal.name] == 0 && goal.name != fire; });
	for (Recipe::Goal& goal : recipe.goals) {
		if (!IsEndless(goal.name))
			goal.count = std::max(held[goal.name] - mix.Settled(recipe.Number(), {Trait::Kind::Spare, goal.name}), 0);
		else if (const int settled = mix.Settled(recipe.Number(), {Trait::Kind::Goal, goal.name}))
			goal.count = settled;
	}
}
