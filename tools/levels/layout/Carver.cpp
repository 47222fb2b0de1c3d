/*
 * Picks an exact number of cells from a region so that they look drawn. Carve answers the trivial
 * wishes itself and otherwise lets a Contest weigh echoes of the surroundings and the stamps of
 * the symmetry, the lowest score winning. If the winner has the wrong count, TouchUp wishes for
 * the difference and calls Carve again, one level deeper; at MostTouchUps just exact counts pass,
 * so the recursion ends. CellByCell is the last resort. Scores hold random taste, mood and jitter
 * that steer the choice, while the cost handed back leaves these out.
 */
#include "layout/Carver.h"

#include "layout/Motifs.h"

#include <cmath>

namespace {

constexpr float Never = 1000;
constexpr float Mood = 1.6f;   // how much one carving's likings differ from the next one's
constexpr float Jitter = 0.5f; // and between the stamps of one motif
constexpr int MostTouchUps = 3;
constexpr int SmallTouchUp = 4; // cells

// Figures that follow what is there: the rim of the region, a halo around what stands in it.
std::vector<std::pair<std::string_view, Area>> Echoes(const Wish& wish, Area board)
{
	const Area around = wish.around | wish.included;
	const Area whole = wish.region | (wish.kind == Wish::Inlay ? wish.around & wish.region.Grown() : wish.around);
	// innerCore also drops cells that touch the outside at a corner, but it does not see the edge
	// of the 10 x 10 cells as outside; so it is used together with core, whose Shrunk() does.
	const Area core = whole.Shrunk(),
	           innerCore = whole - (Area::Within({0, 0, Area::Side, Area::Side}) - whole).Touching();
	const Area top = whole - whole.Down(), bottom = whole - whole.Up(), sides = whole - whole.AcrossMiddles();
	std::vector<std::pair<std::string_view, Area>> echoes = {{"core", core}, {"core", core & innerCore},
	    {"core", core.Shrunk()}, {"core", core.Shrunk().Shrunk()}, {"rim", whole - core},
	    {"rim", whole - (core & innerCore)}, {"rim", whole - core.Shrunk()}, {"crust", top},
	    {"crust", top | top.Down()}, {"floor", bottom}, {"floor", bottom | bottom.Up()},
	    {"floor", bottom | bottom.Up() | bottom.Up().Up()}, {"flanks", sides}, {"flanks", sides | sides.Beside()},
	    {"lining", sides | bottom}, {"corners", sides & (top | bottom)}, {"corners", sides & bottom}};
	if (around) {
		const Area halo = around | around.Touching();
		echoes.insert(echoes.end(),
		    {{"halo", around}, {"halo", around.Grown()}, {"halo", halo}, {"halo", around.Grown().Grown()},
		        {"halo", halo.Grown()}, {"halo", halo | halo.Touching()}, {"lid", around | around.Up()},
		        {"lid", around | around.Up() | around.Up().Up()}, {"pedestal", around | around.Down()}});
	}
	for (auto& [name, cells] : echoes)
		cells &= board;
	return echoes;
}

} // namespace

Taste AnyTaste(Chance& chance, float strength)
{
	// The last one is for the echoes.
	Taste taste(Motifs().size() + 1);
	for (float& cost : taste)
		cost = chance.UpTo(strength);
	// Echoes pay at most half of what a motif may, which favours them.
	taste.back() /= 2;
	return taste;
}

// Finds the best of the stamps that are offered to it.
class Carver::Contest
{
public:
	Contest(const Carver& carver, const Wish& wish, bool mayFallShort)
	    : carver(carver),
	      wish(wish),
	      mayFallShort(mayFallShort),
	      mood(AnyTaste(carver.chance, Mood)),
	      salt(carver.chance.Next()),
	      regionCount(wish.region.Count()),
	      regionBox(wish.region.Box())
	{
		const Bounds box = carver.board.Box();
		// On rows 0 to 8 a height of 0.5 wants row 4.
		wantedRow = wish.height < 0 ? wish.region.MeanRow()
		                            : static_cast<float>(box.bottom) + wish.height * static_cast<float>(box.Rows() - 1);
		const Area region = wish.region;
		unevenAcross = region.Left() ^ region.Right();
		unevenUpright = region.Up() ^ region.Down();
	}

	Carving best;
	float bestScore = Never;

	void Offer(const Stamp& stamp, int traits, std::string_view name)
	{
		const auto motif = static_cast<std::size_t>(stamp.motif);
		const float score = stamp.cost + carver.taste[motif] + mood[motif];
		// What Weigh adds is not negative, so a stamp that is no better by now cannot win.
		if (score >= bestScore)
			return;
		const Area inside = stamp.cells & wish.region;
		Weigh(stamp, traits, name, inside | wish.included, score, false);
		// With a symmetry, what the stamp leaves of the region is offered too: 12 cells stamped
		// out of 20 also give a figure of 8.
		if (wish.kind != Wish::Accent && carver.symmetry.kind != Symmetry::None)
			Weigh(stamp, traits, name, (wish.region - inside) | wish.included, score + Leftover(), true);
	}

private:
	// What a stamp leaves over is a figure too, but seldom in the open.
	float Leftover() const { return wish.kind == Wish::Figure && 2 * wish.count < regionCount ? 0.6f : 0.1f; }

	// A guess at what it costs to add or take away so many cells.
	float Shortfall(int lacking) const
	{
		// For a wish of 20 a stamp may lack 10 cells or have 4 too many; beyond that it is out.
		if (!mayFallShort || 2 * lacking > wish.count + 1 || -lacking > std::min(SmallTouchUp, wish.count / 4))
			return Never;
		const bool needsAxis = lacking % 2 != 0 && !(carver.symmetry.Axis() & wish.region);
		return carver.TouchUpCost() + 1.6f + (needsAxis ? carver.LoneCell() : 0);
	}

	void Weigh(const Stamp& stamp, int traits, std::string_view name, Area cells, float score, bool inverse)
	{
		const int lacking = wish.count - cells.Count();
		if (lacking != 0)
			score += Shortfall(lacking);
		// Later steps divide by the number of cells, so an empty choice must stop here.
		if (score >= bestScore || !cells)
			return;
		// Equal cells get equal jitter within one contest, so a figure offered twice gets no
		// second throw.
		score += Jitter * Chance::Of(cells.Hash() + salt);
		float cost = Damage(stamp, traits, inverse);
		if (score + cost >= bestScore)
			return;
		cost += Untidiness(cells, traits) + Misplacement(cells);
		// The objection judges a complete choice, so it waits for the right count; TouchUp passes
		// it on for the others. It comes last because the tests before it may settle the matter.
		if (score + cost < bestScore && lacking == 0 && wish.objection)
			cost += wish.objection(cells);
		if (score + cost >= bestScore)
			return;
		bestScore = score + cost;
		// The guess for a touch-up stays out of this cost, since TouchUp adds the real one.
		best = {cells, stamp.cost + cost + (inverse ? Leftover() : 0),
		    carver.taste[static_cast<std::size_t>(stamp.motif)], inverse ? "surround" : name};
	}

	// What the region does to the stamp.
	float Damage(const Stamp& stamp, int traits, bool inverse) const
	{
		const Area behind = stamp.cells & wish.around;
		const Area seen = (stamp.cells & wish.region) | behind;
		// Hidden cells next to a part of the surroundings that the stamp leaves free: its outline
		// runs across a thing there instead of along it.
		const Area straddled = behind & (wish.around - behind).Grown();
		float cost = 0.12f * straddled.Size() +
		    0.35f * (inverse ? wish.included & stamp.cells : wish.included - stamp.cells).Size();
		const float size = stamp.cells.Size();
		// A small stamp that is half hidden is no longer what it was meant to be.
		const float strictness = carver.symmetry.kind == Symmetry::None ? 2.5f : 1;
		// 2 cells lost out of 10 cost 4 * 2 / 10 = 0.8 for a motif that is not endless, and 2.5
		// times that without a symmetry.
		cost += (traits & Motif::Endless ? 0.8f : 4.0f) * strictness * (stamp.cells - seen).Size() / size;
		cost += (traits & Motif::Endless ? 0.5f : 1.2f) * behind.Size() / size;
		return cost + 0.1f * strictness * static_cast<float>(std::max(0, seen.Corners() - stamp.corners));
	}

	float Untidiness(Area cells, int traits) const
	{
		const Area rest = wish.region - cells;
		float cost = 0;
		if (!(traits & Motif::Dotted) && wish.kind != Wish::Accent)
			cost += 0.25f * (cells - (cells | wish.around).Touching()).Size();
		// Around an inlay single leftover cells count; otherwise the nooks that the choice adds to
		// the region, not those it had.
		if (wish.kind == Wish::Inlay)
			cost += traits & Motif::Dotted ? 0 : 0.12f * (rest - rest.Touching()).Size();
		else
			cost += 0.08f * (rest.Nooks() - wish.region.Nooks()).Size();
		if (wish.kind == Wish::Accent)
			cost += 0.35f * ((cells & unevenAcross).Size() + (cells & unevenUpright).Size()) / cells.Size();
		// A figure that touches another one along a few cells only seems to have bumped into it.
		const float contact = (cells & wish.around.Grown()).Size() / cells.Size();
		return cost + (wish.kind == Wish::Figure && contact > 0 && contact < 0.3f ? 0.4f : 0);
	}

	float Misplacement(Area cells) const
	{
		const float off = std::abs(cells.MeanRow() - wantedRow);
		const bool isBalanced = cells.Flipped(regionBox.bottom, regionBox.top) == cells;
		return (wish.height < 0 ? 0.2f : 0.3f) * off + (isBalanced ? 0 : 0.25f) +
		    1.2f * (cells & wish.shunned).Size() / cells.Size();
	}

	const Carver& carver;
	const Wish& wish;
	// False at the last depth, where a wrong count can no longer be mended.
	bool mayFallShort;
	Taste mood;
	std::uint64_t salt;
	int regionCount;
	Bounds regionBox;
	float wantedRow;
	Area unevenAcross, unevenUpright; // cells with the region on one side of them only
};

Carving Carver::Carve(const Wish& wish, int depth) const
{
	if (wish.count == wish.region.Count())
		return {wish.region};
	// This also settles a wish for no cells.
	if (wish.count <= wish.included.Count())
		return {wish.included};

	Contest contest(*this, wish, depth < MostTouchUps);
	for (const auto& [name, cells] : Echoes(wish, board)) {
		const Area own = cells & (wish.region | wish.around);
		const float lopsided = 0.3f * std::min((own - symmetry.Image(own)).Size(), 4.0f);
		if (own)
			contest.Offer(
			    {own, 0.6f + lopsided, static_cast<short>(Motifs().size()), static_cast<short>(own.Corners())},
			    Motif::Endless, name);
	}
	const std::vector<Motif>& motifs = Motifs();
	for (const Stamp& stamp : symmetry.Stamps()) {
		// Stamps have to come by rising cost for this: the rest cannot beat the best either.
		if (stamp.cost >= contest.bestScore)
			break;
		const Motif& motif = motifs[static_cast<std::size_t>(stamp.motif)];
		contest.Offer(stamp, motif.traits, motif.name);
	}
	if (contest.bestScore >= Never)
		return CellByCell(wish);
	return contest.best.cells.Count() == wish.count ? contest.best : TouchUp(wish, contest.best, depth + 1);
}

Carving Carver::TouchUp(const Wish& wish, Carving carving, int depth) const
{
	const Area first = carving.cells;
	const int lacking = wish.count - first.Count();
	Wish more{.kind = std::abs(lacking) <= SmallTouchUp ? Wish::Accent : wish.kind, .count = std::abs(lacking)};
	if (lacking > 0) {
		more.region = wish.region - first;
		more.height = wish.height;
		more.around = wish.around | first;
		more.shunned = wish.shunned;
	} else {
		// Too many cells: the surplus is carved out of the figure itself, sparing what must stay.
		more.region = first - wish.included;
	}
	if (more.region.Count() < more.count)
		return CellByCell(wish);
	// A cell that is stuck on somewhere shows as more corners; one that rounds the figure off, or stands free, does
	// not.
	more.objection = [&](Area cells) {
		// The ^ applies either kind of difference: it adds cells that lie outside the first figure
		// and removes those inside it. 17 cells with 3 more make 20, and so do 23 with 3 taken
		// away.
		const Area all = first ^ cells;
		const bool isStuckOn = lacking > 0 && cells & first.Grown();
		return (wish.objection ? wish.objection(all) : 0) +
		    (isStuckOn ? 0.08f * static_cast<float>(std::max(0, all.Corners() - first.Corners())) : 0);
	};
	const Carving second = Carve(more, depth);
	carving.cells = first ^ second.cells;
	carving.cost += second.cost + TouchUpCost();
	return carving;
}

// In a mirror a few more cells are an ornament; elsewhere they look left over.
float Carver::TouchUpCost() const
{
	return symmetry.kind == Symmetry::Mirror || symmetry.kind == Symmetry::Rooms ? 0.5f
	    : symmetry.kind == Symmetry::None                                        ? 2.5f
	                                                                             : 1.2f;
}

// What a cell without its image costs: less where an odd count leaves no choice.
float Carver::LoneCell() const
{
	return symmetry.Axis() ? 2.2f : 1.0f;
}

Carving Carver::CellByCell(const Wish& wish) const
{
	Carving carving{wish.included, 0, 0, "dots"};
	const Bounds box = wish.region.Box();
	const float wantedRow = wish.height < 0 ? wish.region.MeanRow() : static_cast<float>(board.Box().top) * wish.height;
	while (carving.cells.Count() < wish.count) {
		Area best;
		// High enough that a cell with a heavy objection is still taken; without a choice the loop
		// would not advance.
		float least = Never * Never;
		for (const Cell cell : wish.region - carving.cells) {
			const Area one = Area::At(cell);
			// Twice the distance from the middle column, which spares halves: between columns 2
			// and 7, column 4 gives 8 - 9, so 1.
			float cost = 0.1f * static_cast<float>(std::abs(2 * cell.Column - box.left - box.right)) +
			    0.15f * std::abs(static_cast<float>(cell.Row) - wantedRow) + chance.UpTo(0.3f) -
			    (carving.cells & symmetry.Image(one) ? 2.0f : 0) -
			    (one & (carving.cells | wish.around).Grown() ? 0.5f : 0);
			// An objection is meant for the whole count, so it is asked at the last cell.
			if (wish.objection && carving.cells.Count() + 1 == wish.count)
				cost += wish.objection(carving.cells | one);
			if (cost < least) {
				least = cost;
				best = one;
			}
		}
		carving.cells |= best;
		carving.cost += LoneCell();
	}
	if (wish.objection)
		carving.cost += wish.objection(carving.cells);
	return carving;
}
