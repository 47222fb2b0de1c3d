/*
 * Judges recipes with the families and work figures that the constructor reads from
 * ingredients.txt. Faults adds up what makes a board wrong or impossible to win, Flaws what makes
 * it poor, and Moves estimates how many moves it takes. The first two are sums of penalties where
 * 0 is best, and many grow with the size of the miss, so that a small improvement shows. The
 * recipes themselves are not changed.
 */
#include "recipes/Palate.h"

#include "check/CellCodes.h"
#include "pieces/Colors.h"
#include "recipes/Notes.h"

#include <algorithm>

using namespace CellCodes;

namespace {

constexpr int Leaves = GoalNamed("Leaves");
constexpr int Spreading = GoalNamed("LeavesSpread");
constexpr int Figures = GoalNamed("Penguin");
constexpr int Fire = GoalNamed("Fire");
constexpr int Mail = GoalNamed("Mail");
constexpr int Mailbox = 5020;

constexpr int LeastRoom = 18;
constexpr int GoodRoom = 26;
// Flaws keeps a fixed array with one place for each family, so ingredients.txt must not name more
// than this.
constexpr std::size_t MostFamilies = 64;

// The excess over a limit, or 0. With the limit first it is a shortfall: Over(26, 20) is the 6
// that are lacking.
float Over(int amount, int limit)
{
	return static_cast<float>(std::max(amount - limit, 0));
}

int CountWhere(const Recipe& recipe, auto test)
{
	int count = 0;
	for (const Recipe::Portion& portion : recipe.cells)
		count += test(portion.code) ? portion.count : 0;
	return count;
}

bool KindlesFire(int code)
{
	return (code >= 59 && code <= 65) || (code >= 80 && code <= 86 && code % 2 == 0) || code == 1801 || code == 1802;
}

bool IsDrawn(const Recipe& recipe, std::string_view colour)
{
	const std::vector<std::string>& colours = recipe.written->level.Colors;
	// The first `colours` of the level's list are the ones that fall: with 4 of 6, the fifth does
	// not. For a colour that is not in the list the search gives the size, which is never below
	// the minimum, so the answer is no.
	return std::ranges::find(colours, colour) - colours.begin() < std::min<int>(recipe.colours, std::ssize(colours));
}

// A trophy is there for a colour that does not fall, a crate or a gun for one that does.
float ColourFaults(const Recipe& recipe)
{
	constexpr std::string_view crates[] = {"blue", "red", "green", "pink", "yellow"};
	const Level& level = recipe.written->level;
	float faults = Over(recipe.colours, static_cast<int>(level.Colors.size()));
	// Codes -3 to -7 and 400 to 404 run through the same colours, so 397 - code leads from one to
	// the other: -3 to 400, -7 to 404. More than two of a colour that does not fall are accepted
	// if that partner is there. Codes from -23 down follow the order of `crates` instead.
	for (const auto [code, count] : recipe.cells) {
		if (code >= 400 && code <= 404 && count > 1)
			faults += IsDrawn(recipe, Colors::Codes[code - 400]);
		else if (code <= -3 && code >= -7 && count > 2 && recipe.Count(397 - code) == 0)
			faults += !IsDrawn(recipe, Colors::Codes[-3 - code]);
		else if (code >= 633 && code <= 637)
			faults += !IsDrawn(recipe, Colors::Codes[code - 633]);
		else if (code <= -23 && code >= -27 && level.Colors.size() == 6)
			faults += !IsDrawn(recipe, crates[-23 - code]);
	}
	return faults;
}

// Its lists and its `needs` ask for cells too.
float PinFaults(const Recipe& recipe)
{
	const WrittenLevel& written = *recipe.written;
	const Level& level = written.level;
	float faults = 0;
	int holes = static_cast<int>(level.DropLocations.size());
	for (const DropLocation& exit : level.FruitDrop)
		holes += exit.row;
	// The first code of a pin decides how it is treated. Pins for holes join the sum below, plain
	// ones ask for nothing, and for others each cell beyond what the recipe has of the listed
	// codes is half a fault.
	for (const LevelNeeds::CodesAt& pin : written.needs.codesAt) {
		const int cells = static_cast<int>(pin.cells.size());
		if (pin.codes[0] == NoCell)
			holes += cells;
		else if (pin.codes[0] != Plain)
			faults +=
			    Over(cells, CountWhere(recipe, [&](int code) { return std::ranges::count(pin.codes, code); })) / 2;
	}
	return faults + Over(holes, recipe.Count(NoCell)) / 4;
}

} // namespace

// Each line gives a role, a name, a span of amounts and then the codes. The table has a place for
// each code from the lowest to the highest, so a code is looked up by its distance from the
// lowest; one outside throws.
Palate::Palate() : ingredients(HighestCode - LowestCode + 1)
{
	for (const std::string& line : Notes::Lines(Notes::Read("ingredients.txt"))) {
		const std::vector<std::string> words = Notes::Split(line, ' ');
		const auto [least, most] = Notes::Span(words.at(2));
		using enum IngredientFamily::Role;
		IngredientFamily family{words[1],
		    words[0] == "main"       ? Main
		        : words[0] == "side" ? Side
		                             : Shape,
		    std::stoi(least), std::stoi(most)};
		for (auto word = words.begin() + 3; word != words.end(); ++word) {
			const int code = std::stoi(*word);
			// A new deal leaves butterflies, darts and the like where they are: among those alone, moves are laid.
			const bool isDealt = family.name == "leaves" || family.name == "colours";
			family.codes.push_back(code);
			// From "12:0.5!" come code 12, work 0.5 and the mark for rare, since the number
			// parsers stop at the colon and at the exclamation mark. The family's index is its
			// future place, so the family must be added after this loop.
			ingredients.at(static_cast<std::size_t>(code - LowestCode)) = {.family = static_cast<int>(families.size()),
			    .work = std::stof(word->substr(word->find(':') + 1)),
			    .isFree = isDealt,
			    .hasLeaves = CellCodes::HasLeaves(code),
			    .isRare = word->ends_with('!')};
		}
		families.push_back(std::move(family));
	}
}

// The pointer is null for a code without a family, which callers have to test.
const IngredientFamily* Palate::FamilyOf(int code) const
{
	return Of(code).family < 0 ? nullptr : &families[static_cast<std::size_t>(Of(code).family)];
}

int Palate::Room(const Recipe& recipe) const
{
	const Level& level = recipe.written->level;
	const auto isFree = [&](int code) { return Of(code).isFree && (level.PreSpawnLevel || !Of(code).hasLeaves); };
	const auto ropes = static_cast<int>(level.VerticalRopes.size() + level.HorizontalRopes.size());
	// Half of the ropes, rounded down, are taken off: 5 ropes cost 2 cells. The result can fall
	// below zero, which the callers count as a larger shortfall.
	return recipe.Plain() + CountWhere(recipe, isFree) - recipe.furniture.hairballs - ropes / 2;
}

float Palate::Faults(const Recipe& recipe) const
{
	const Level& level = recipe.written->level;
	// Fruit counts as one more goal, and more than three in all are too many.
	float faults = ColourFaults(recipe) + Over(static_cast<int>(recipe.goals.size()) + (recipe.fruit > 0), 3);
	faults += CountWhere(recipe, IsTimeBomb) > 0 && level.BombPhase >= recipe.moves;
	faults += recipe.threeStars <= recipe.twoStars;
	// What follows concerns the choice of cells, which is settled for a recipe that is not open.
	if (!recipe.isOpen)
		return faults;

	// A negative number of plain cells means that more was put in than fits, and each is a whole
	// fault. A room of 10 lacks 8 of the 18, which makes 2.
	faults += Over(0, recipe.Plain()) + Over(LeastRoom, Room(recipe)) / 4 + PinFaults(recipe);
	const Recipe::Holdings held = recipe.Held();
	const bool kindles = CountWhere(recipe, KindlesFire) > 0;
	// A goal needs something on the board that serves it. Fire may also come from a code that
	// kindles it.
	for (const Recipe::Goal& goal : recipe.goals)
		faults += goal.name == Fire ? held[Fire] == 0 && !kindles : held[goal.name] == 0;
	faults += CountWhere(recipe, [&](int code) { return IsTile(code) && PuzzleOf(level, code) < 0; }) > 0;
	faults += recipe.fruit == 0 && std::ranges::none_of(recipe.goals, &Recipe::Goal::count);
	faults += held[Spreading] > 0 && !recipe.Asks(Spreading);
	// Spreading leaves take no cell that has leaves, or that never holds a piece; nor do they outlast a fire.
	const int lasting = CountWhere(recipe, [&](int code) { return StaysForEver(level, code); });
	// Leaves must cover what the goal asks for and the cells that stay for ever: a goal of 60 with
	// 10 such cells and 62 held lacks 8, which makes 2.
	for (const Recipe::Goal& goal : recipe.goals)
		if (goal.name == Spreading)
			faults += (held[Leaves] > 0) + kindles + Over(goal.count + lasting, held[Spreading]) / 4;
	faults += held[Figures] > 0 && !recipe.Asks(Figures);
	// Figures need a quarter more leaves than the cells they take, rounded down: 10 cells ask for
	// 12.
	faults += Over(recipe.furniture.figureCells * 5 / 4, held[Leaves]) / 4;
	faults += recipe.Fruits() > recipe.fruit && std::ranges::count(recipe.written->allowed, "fruit") == 0;
	// Each small torch code is followed by that of its partner, which must not be more numerous
	// than the torch.
	for (const int torch : SmallTorches)
		faults += Over(recipe.Count(torch + 1), recipe.Count(torch)) + Over(recipe.Count(torch), 1) / 2;
	return faults;
}

float Palate::Flaws(const Recipe& recipe) const
{
	struct Use
	{
		int amount = 0;
		int codes = 0;
	};
	// Indexed by family, like `families`. The first loop fills it code by code, and the second
	// compares the sums with the family's limits.
	std::array<Use, MostFamilies> uses{};
	const Level& level = recipe.written->level;
	float flaws = 0;
	int kinds = 0, odd = 0, large = 0;
	for (const auto [code, count] : recipe.cells) {
		const IngredientFamily* family = FamilyOf(code);
		if (!family)
			continue;
		const int amount = recipe.Amount(code), area = Footprint(code).Column * Footprint(code).Row;
		Use& use = uses[static_cast<std::size_t>(Of(code).family)];
		// Families that allow more than 16 are measured in cells, the others in objects: three
		// objects of 2 by 2 count as 12 or as 3.
		use.amount += amount * (family->most > 16 ? area : 1);
		use.codes++;
		flaws += Of(code).isRare ? 1.2f : 0;
		kinds += family->role != IngredientFamily::Role::Shape;
		// One of each odd count must stand on the middle column, where a large object cannot.
		odd += amount % 2;
		flaws += area > 1 && amount % 2 ? 4.f : 0.f;
		large += area > 1 ? amount * area : 0;
		if (family->most > 16 && area == 1 && family->role != IngredientFamily::Role::Shape)
			flaws += 0.7f * Over(4, amount);
	}
	int mains = 0, sides = 0;
	for (std::size_t i = 0; i < families.size(); i++) {
		const IngredientFamily& family = families[i];
		if (uses[i].codes == 0)
			continue;
		mains += family.role == IngredientFamily::Role::Main;
		sides += family.role == IngredientFamily::Role::Side;
		// A shortfall is weighed by its share: 4 where at least 6 are wanted costs 3 * 2 / 6 = 1.
		flaws += 3 * Over(family.least, uses[i].amount) / static_cast<float>(family.least);
		// With at most 12 allowed, 16 cost 8 * 4 / 16 = 2. The added 4 softens this for small
		// families.
		flaws += 8 * Over(uses[i].amount, family.most) / static_cast<float>(family.most + 4);
		flaws += Over(uses[i].codes, 3);
	}
	// Too many kinds cost the square of the excess, halved: 5 kinds cost 0.5, 6 cost 2 and 7 cost
	// 4.5.
	flaws += 2 * Over(mains, 3) + Over(sides, 1) + Over(kinds, 4) * Over(kinds, 4) / 2 + 0.4f * Over(odd, 1);
	// Four hairballs stand for one kind here, since a board with a single kind is too bare.
	flaws += 3 * Over(2, kinds + recipe.furniture.hairballs / 4);
	flaws += 0.15f * (Over(large, 24) + Over(GoodRoom, Room(recipe)));
	// The opposite of too little room: leaves do not count as empty here, and leaves that shall
	// spread are granted 10 cells more.
	flaws += 0.1f * Over(Room(recipe) - recipe.Held()[Leaves] - (recipe.Asks(Spreading) ? 10 : 0), 48);
	flaws += recipe.Plain() > 0 && recipe.Plain() < 9 ? 1.5f : 0;

	// Leaves and fire are only there to be cleared; other things may just be in the way.
	const Recipe::Holdings held = recipe.Held();
	// Leaves that nobody asks for are excused when figures lie under them.
	for (int goal = 0; goal < std::ssize(held); goal++)
		if (held[goal] > 0 && !recipe.Asks(goal))
			flaws += goal == Leaves ? (held[Figures] > 0 ? 0 : 7) : goal == Fire || IsEndless(goal) ? 3 : 0.4f;
	flaws += recipe.Asks(Leaves) && recipe.Asks(Figures) ? 5 : 0;
	flaws += CountWhere(recipe, KindlesFire) > 0 && !recipe.Asks(Fire) ? 8.f : 0;
	flaws += 3 * (Over(recipe.Count(80), recipe.Count(81)) + Over(recipe.Count(82), recipe.Count(83)));

	// What cuts the board up gets in the way of whatever needs long ways or much space.
	const int cuts = (recipe.Amount(Recipe::FirstTeleporter) > 0) + (recipe.Count(Gap) > 0) +
	    (level.VerticalRopes.size() > 8) + !level.HorizontalRopes.empty() + (recipe.furniture.hairballs > 0) +
	    (recipe.furniture.figures > 0) + (large > 8);
	// One such cut is free; three cost 2.
	flaws += Over(cuts, 1) + (recipe.fruit > 0 && recipe.Count(Mailbox) > 0 ? 3 : 0);
	return flaws;
}

// The figures here and in ingredients.txt are fitted to the play of 700 drawn boards; half of them come within a sixth.
float Palate::Moves(const Recipe& recipe) const
{
	// Relative to five colours, by the number of colours. The first three entries only fill up the
	// index, which is clamped to 3..6 below.
	constexpr float byColours[] = {0, 0, 0, 0.15f, 0.45f, 1, 1.82f};
	constexpr float inTheWay = 0.85f; // share of its work that a thing makes which is no goal
	const Level& level = recipe.written->level;
	// One bit for each goal. Figures are freed by clearing leaves, so asking for them makes the
	// work of the leaves count in full.
	const std::uint32_t asked = recipe.GoalSet() | (recipe.Asks(Figures) ? 1u << Leaves : 0);
	const auto isAsked = [&](const Recipe::Goal& goal) { return asked >> goal.name & 1; };

	float work = recipe.fruit > 0 ? 16 : 13.4f;
	for (const auto [code, count] : recipe.cells) {
		// When leaves shall spread, everything counts in full, since they have to reach the whole
		// board.
		const bool counts = IsFruit(code) || recipe.Asks(Spreading) || std::ranges::any_of(GoalsOf(code), isAsked);
		work += Of(code).work * static_cast<float>(count) * (counts ? 1 : inTheWay);
	}
	const Recipe::Holdings held = recipe.Held();
	for (const Recipe::Goal& goal : recipe.goals) {
		const auto count = static_cast<float>(goal.count);
		if (goal.name == Spreading)
			work += 0.13f * count;
		else if (IsEndless(goal.name))
			work += 1.8f * count / std::sqrt(static_cast<float>(held[goal.name] + 2));
	}
	// Fruit that is not on the board at the start has to arrive first, which costs extra work for
	// each.
	work += 3.2f * Over(recipe.fruit, recipe.Fruits()) + 0.37f * static_cast<float>(recipe.furniture.hairballs);
	// Things get in each other's way, so twice the work takes more than twice the moves.
	float moves = 40 * std::pow(std::max(work, 4.f) / 40, 1.43f);
	moves *= 1 + 0.006f * static_cast<float>(level.VerticalRopes.size() + level.HorizontalRopes.size());
	// A smaller board offers fewer swaps: 65 playing cells take a quarter more moves than 75.
	moves *= 1 + 0.025f * Over(75, recipe.Playing());
	// Without ropes and on 75 cells, work of 40 gives 40 moves with five colours, 18 with four and
	// about 73 with six.
	return moves * byColours[std::clamp(recipe.colours, 3, 6)];
}
