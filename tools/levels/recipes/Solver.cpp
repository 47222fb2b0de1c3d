#include "recipes/Solver.h"

#include <algorithm>
#include <bit>

namespace {

// What things cost, in noticeable flaws.
constexpr float FaultCost = 300;
constexpr float BreachCost = 200;
constexpr float MixCost = 5;
constexpr float OtherColoursCost = 1.5f; // what play has shown of a board holds for its present colours
constexpr float OtherCellsCost = 3;      // and for its present drawing

constexpr float LastHeat = 0.15f;
constexpr float MostGain = 6;  // that one change may bring the mix nearer by
constexpr int StockTaking = 8; // steps between two looks at what the mix lacks

// Within the limits of fairness by as much as a few games may mislead.
constexpr float LeastNeed = 0.65f;
constexpr float MostNeed = 1.55f;
constexpr float HardNeed = 1.3f;

} // namespace

Solver::Solver(const std::vector<WrittenLevel>& levels, const std::set<int>& named, const std::map<int, Trial>& trials)
{
	for (const WrittenLevel& written : levels) {
		Recipe recipe(written);
		recipe.isOpen = !written.finished && !written.byHand && named.contains(recipe.Number());
		if (recipe.isOpen)
			openSeats.push_back(seats.size());
		Seat& seat = seats.emplace_back(Seat{recipe, recipe, Aim::For(written.level)});
		if (const auto trial = trials.find(recipe.Number()); trial != trials.end()) {
			seat.trial = trial->second;
			seat.surprise = trial->second.moves / palate.Moves(recipe);
		}
	}
}

std::vector<Recipe> Solver::Solve(const Settings& settings)
{
	chance = Chance(settings.seed);
	for (Seat& seat : seats) {
		seat.cost = Savour(seat);
		Enter(seat);
	}
	for (int step = 0; step < settings.steps; step++) {
		const float done = static_cast<float>(step) / static_cast<float>(settings.steps);
		const float heat = settings.heat * std::pow(LastHeat / settings.heat, done);
		if (step % StockTaking == 0)
			TakeStock();
		for (std::size_t i = 0; i < seats.size(); i++)
			Step(heat);
	}
	std::vector<Recipe> recipes;
	for (const Seat& seat : seats)
		recipes.push_back(seat.recipe);
	return recipes;
}

void Solver::TakeStock()
{
	mix.Insist();
	wants = mix.Wants();
	for (const Seat& seat : seats)
		if (seat.breaches > 0)
			mix.AddWants(seat.recipe.Number(), seat.marks, wants);
	// Lists and layers are not ours to choose, nor are other levels.
	std::erase_if(wants, [this](const LevelMix::Want& want) {
		return want.kind >= Trait::Kind::Entries || want.from < seats.front().recipe.Number() ||
		    want.to > seats.back().recipe.Number();
	});
}

std::size_t Solver::ChooseSeat(const LevelMix::Want* want)
{
	if (want)
		return static_cast<std::size_t>(
		    want->from - seats[0].recipe.Number() + chance.Below(want->to - want->from + 1));
	return !openSeats.empty() && chance.Happens(0.6f) ? chance.OneOf(openSeats) : chance.Next() % seats.size();
}

// Most counts are over fifty or a hundred levels, so most exchanges are between near ones.
std::size_t Solver::ChoosePartner(std::size_t seat)
{
	constexpr std::size_t near = 30;
	const std::size_t partner = seat - near + chance.Next() % (2 * near + 1);
	return partner < seats.size() && chance.Happens(0.6f) ? partner : ChooseSeat(nullptr);
}

void Solver::Step(float heat)
{
	const LevelMix::Want* want = !wants.empty() && chance.Happens(0.25f) ? &chance.OneOf(wants) : nullptr;
	const std::size_t first = ChooseSeat(want);
	const std::array places = {first, ChoosePartner(first)};
	const std::size_t changed = places[0] != places[1] && chance.Happens(want ? 0.25f : 0.45f) ? 2 : 1;
	const auto forChanged = [&](auto visit) {
		for (std::size_t i = 0; i < changed; i++)
			visit(seats[places[i]], places[i], undo[i]);
	};

	float limit = MixCost * mix.Distance() - heat * std::log(chance.UpTo(1));
	forChanged([&](const Seat& seat, std::size_t place, Undo& kept) {
		limit += seat.cost + Monotony(place);
		kept.recipe = seat.recipe;
		kept.need = seat.need;
		kept.cost = seat.cost;
		kept.breaches = seat.breaches;
	});
	Recipe &one = seats[first].recipe, &other = seats[places[1]].recipe;
	if (chance.Happens(0.03f))
		forChanged([](Seat& seat, std::size_t, Undo&) { seat.recipe.TakeCellsOf(seat.before); });
	else if (changed == 2)
		whims.Exchange(one, other, *undo[0].recipe, *undo[1].recipe);
	else if (want)
		whims.Supply(one, *want, other);
	else
		whims.Change(one, other);

	float cost = 0;
	forChanged([&](Seat& seat, std::size_t, Undo&) { cost += seat.cost = Savour(seat); });
	forChanged([&](Seat&, std::size_t place, Undo&) { cost += Monotony(place); });
	// Most changes are so bad that the mix need not be asked.
	const bool isEntered = cost + MixCost * (mix.Distance() - MostGain) < limit;
	if (isEntered) {
		forChanged([&](Seat& seat, std::size_t, Undo& kept) {
			kept.marks = seat.marks;
			cost += Enter(seat);
		});
		if (cost + MixCost * mix.Distance() <= limit)
			return;
	}
	forChanged([&](Seat& seat, std::size_t, Undo& kept) {
		std::swap(seat.recipe, *kept.recipe);
		seat.need = kept.need;
		seat.cost = kept.cost;
		seat.breaches = kept.breaches;
		if (isEntered) {
			mix.Enter(seat.recipe.Number(), seat.marks, -1);
			std::swap(seat.marks, kept.marks);
			mix.Enter(seat.recipe.Number(), seat.marks, 1);
		}
	});
}

// All that a recipe costs by itself, without the mix.
float Solver::Savour(Seat& seat)
{
	Recipe& recipe = seat.recipe;
	float cost = 0;
	if (recipe.isOpen) {
		Recount(recipe);
		cost += palate.Flaws(recipe);
	}
	// Of a board that will be drawn anew, half of the surprise is put down to the old drawing.
	const float surprise = recipe.HasCellsOf(seat.before) ? seat.surprise : std::sqrt(seat.surprise);
	seat.need = surprise * palate.Moves(recipe) / static_cast<float>(recipe.moves);
	if (seat.trial) {
		cost += recipe.colours != seat.before.colours ? OtherColoursCost : 0;
		cost += recipe.HasCellsOf(seat.before) ? 0 : OtherCellsCost;
	}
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
	const float need = seat.need;
	const float miss = std::log(need / seat.aim.need);
	const float beyond = std::abs(std::log(need / std::clamp(need, LeastNeed, MostNeed)));
	float cost = 8 * seat.aim.weight * std::min(miss * miss, std::abs(miss)) + 15 * beyond;
	if (seat.trial && seat.trial->score > 0)
		cost += 12 * std::max(std::log(1.1f * static_cast<float>(recipe.twoStars) / seat.trial->score), 0.f);
	else // long games score more
		cost += 0.3f * std::abs(std::log(static_cast<float>(recipe.twoStars) / 190 / recipe.moves));
	return cost;
}

// Neighbours ask for different things, but a thing stays around for a while, so that one can get good at it. And
// after two hard levels comes a breather.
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
	for (std::size_t first = std::max<std::size_t>(seat, 2) - 2; first <= seat && first + 2 < seats.size(); first++)
		cost +=
		    30 * std::max(std::min({seats[first].need, seats[first + 1].need, seats[first + 2].need}) - HardNeed, 0.f);
	return cost;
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
