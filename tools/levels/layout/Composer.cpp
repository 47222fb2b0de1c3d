/*
 * Lays the stocks of a brief on the blank cells of a site and returns the drawing, or nothing if a
 * step fails or the cost passes a limit. Compose runs six steps in order over shared stocks: what
 * a step takes out is laid or given up, and LayGround deals out the remainder. Split chooses the
 * cells for a group and Fill nests families and codes inside them, while Pack places things of a
 * fixed size. Once the drawing is lost, Carve returns no cells and the steps that remain are
 * skipped.
 */
#include "layout/Composer.h"

#include "check/CellCodes.h"
#include "layout/Packing.h"

#include <cmath>
#include <map>

namespace {

constexpr int FewCells = 6;     // so many are an accent, not a figure
constexpr float Forbidden = 20; // for each cell
constexpr float OddOneOut = 2.5f;
constexpr float HardlySeen = 0.35f; // of the cost of telling apart things that look alike

// Moves the stocks for which the test holds out of a list.
template <class Test>
Stocks Take(Stocks& from, Test test)
{
	Stocks taken;
	std::erase_if(from, [&](const Stock& stock) { return test(*stock.material) && (taken.push_back(stock), true); });
	return taken;
}

Stocks Take(Stocks& from, Role role)
{
	return Take(from, [role](const Material& material) { return material.GetRole() == role; });
}

// The family of the last one.
Stocks TakeLastFamily(Stocks& from)
{
	return Take(from, [family = from.back().material->family](const Material& one) { return one.family == family; });
}

void Append(Stocks& to, const Stocks& more)
{
	to.insert(to.end(), more.begin(), more.end());
}

const Family& MainFamily(const Stocks& stocks)
{
	// The largest single stock decides, not the sum: with 5 of one family and 4 and 3 of another,
	// the first is the main one. The list must not be empty.
	return *std::ranges::max(stocks, {}, &Stock::count).material->family;
}

int OddCounts(const Stocks& stocks)
{
	std::map<const void*, int> counts;
	// Codes that look alike can serve as each other's image, so their family is counted as one: 3
	// and 5 make 8, which is even.
	for (const auto& [material, count] : stocks)
		counts[material->family->alike ? static_cast<const void*>(material->family) : material] += count;
	return static_cast<int>(std::ranges::count_if(counts, [](const auto& entry) { return entry.second % 2 != 0; }));
}

// Lines of three and squares.
Area Matches(Area colour)
{
	// A line shows as its middle and a square as its lower left cell, so a row of four gives two
	// cells.
	return colour.AcrossMiddles() | colour.UprightMiddles() |
	    (colour & colour.Left() & colour.Down() & colour.Left().Down());
}

class Composer
{
public:
	Composer(const Brief& brief, const Site& site, const Style& style, float limit, Chance& chance)
	    : brief(brief),
	      site(site),
	      style(style),
	      limit(limit),
	      chance(chance),
	      drawing(brief, site),
	      carver(style.symmetry, site.cells, style.taste, chance),
	      inlayer(style.inlays, site.cells, style.taste, chance),
	      stocks(brief.stocks)
	{
		// With 60 blank cells and 45 in stock, 15 become plain. More stock than cells cannot be
		// laid, so the counts then differ and the drawing fails before it starts.
		if (const int plain = drawing.blank.Count() - CountOf(stocks); plain > 0)
			stocks.push_back({&Material::Of(CellCodes::Plain), plain});
		std::ranges::stable_sort(stocks, {}, [](const Stock& stock) { return stock.material->depth; });
		failed = CountOf(stocks) != drawing.blank.Count();
	}

	std::optional<Drawing> Compose()
	{
		// BuryFigures has to come before the steps that call Split, which reads where figures lie.
		// LayGround has to be last, as it lays whatever is still in stock.
		for (const auto step : {&Composer::LayGaps, &Composer::LayLargeThings, &Composer::BuryFigures,
		         &Composer::LayFruit, &Composer::LayWalls, &Composer::LayGround})
			if (!IsLost())
				(this->*step)();
		return IsLost() ? std::nullopt : std::optional(std::move(drawing));
	}

private:
	bool IsLost() const { return failed || drawing.cost + drawing.taste > limit; }
	Area Drawn() const { return site.cells - drawing.blank; }
	float HeightOf(const Family& family) { return std::clamp(family.height + chance.UpTo(0.4f) - 0.2f, 0.0f, 1.0f); }

	Area Carve(const Wish& wish, std::string_view what = {})
	{
		// A region that is too small, or more compulsory cells than wanted, cannot be carved; the
		// Carver must not be asked then.
		failed |= wish.region.Count() < wish.count || wish.included.Count() > wish.count;
		return IsLost()
		    ? Area()
		    : drawing.Accept((wish.kind == Wish::Inlay && what.empty() ? inlayer : carver).Carve(wish), what);
	}

	// The cells of `whole` that go to `part`, while `rest` gets the others. Each side must be able to hide the figures
	// that lie under it, and needs a cell on the axis for each odd count.
	Area Split(Wish wish, Area whole, const Stocks& part, const Stocks& rest, std::string_view what = {})
	{
		const auto covers = [](const Stocks& side) {
			int count = 0;
			for (const Stock& stock : side)
				count += stock.material->Covers() ? stock.count : 0;
			return count;
		};

		const Area buried = drawing.buried & whole, axis = style.symmetry.Axis() & whole;
		const int coversOf[] = {covers(part), covers(rest)}, oddOf[] = {OddCounts(part), OddCounts(rest)};
		wish.count = CountOf(part);
		// Without anything that covers, this part must stay clear of buried figures; if the rest
		// has nothing, this part must take those cells instead.
		if (coversOf[0] == 0)
			wish.region -= buried;
		if (coversOf[1] == 0)
			wish.included |= buried & wish.region;
		// The copy in own keeps the old objection, since the new one replaces it in the wish.
		wish.objection = [=, own = wish.objection](Area cells) {
			float cost = own ? own(cells) : 0;
			for (int side = 0; const Area got : {cells, whole - cells}) {
				// 5 buried cells under 3 that cover cost 2 * 20 = 40, and 3 odd counts with one
				// cell on the axis 2 * 1.25 = 2.5.
				cost += Forbidden * static_cast<float>(std::max(0, (got & buried).Count() - coversOf[side]));
				if (axis)
					cost += OddOneOut / 2 * static_cast<float>(std::max(0, oddOf[side] - (got & axis).Count()));
				side++;
			}
			return cost;
		};
		return Carve(wish, what);
	}

	// Strong things go inside weak ones: first family by family, then code by code.
	void Fill(Area region, Stocks weak)
	{
		if (IsLost() || weak.empty())
			return;
		if (weak.size() == 1)
			return drawing.Paint(region, weak[0].material->code);
		std::ranges::stable_sort(weak, {}, [](const Stock& stock) { return stock.material->depth; });
		std::vector<std::ptrdiff_t> cuts;
		const bool isOneFamily = weak.front().material->family == weak.back().material->family;
		// There is at least one cut, which OneOf needs: if the ends belong to different families,
		// two neighbours somewhere do as well.
		for (std::size_t i = 1; i < weak.size(); i++)
			if (isOneFamily || weak[i].material->family != weak[i - 1].material->family)
				cuts.push_back(static_cast<std::ptrdiff_t>(i));
		const Stocks strong(weak.begin() + chance.OneOf(cuts), weak.end());
		weak.resize(weak.size() - strong.size());

		const Area open = site.cells - region - Drawn();
		Wish wish{.kind = CountOf(strong) <= 4 ? Wish::Accent : Wish::Inlay,
		    .region = region,
		    .around = Drawn() & region.Grown()};
		if (strong[0].material->depth > weak.back().material->depth)
			wish.shunned = open.Grown();
		// Hollow cells should be closed off: one that pieces still get to with the rest of the
		// region shut costs 0.4.
		if (MainFamily(strong).role == Role::Hollow)
			wish.objection = [&](Area cells) { return 0.4f * (cells & Leaks(region - cells)).Size(); };
		const float before = drawing.cost;
		const Area inner = Split(wish, region, strong, weak);
		// Just 0.35 of the rise counts here: from 2 to 4 the cost becomes 2.7.
		if (isOneFamily && MainFamily(weak).alike)
			drawing.cost = std::lerp(before, drawing.cost, HardlySeen);
		Fill(inner, strong);
		Fill(region - inner, weak);
	}

	// Where pieces get to when these cells are shut too.
	Area Leaks(Area shut) const { return site.Fed(brief, (drawing.blank | drawing.Passable()) - shut, true); }

	void LayGaps()
	{
		const Stocks gaps = Take(stocks, Role::Gap);
		if (gaps.empty())
			return;
		// A gap needs cells of the site above and below it, so it cannot be the first or last cell
		// of a column.
		const Area region = (drawing.blank & site.cells.UprightMiddles()) - brief.solid - site.entries - site.exits;
		const auto objection = [&](Area cells) {
			// They are hardly seen one by one; as a line they part the board.
			const Area alone = cells - cells.Touching();
			// Two gaps on top of each other are as good as forbidden. The last term counts the
			// rows they span, which favours a level line; of 4 gaps, 2 standing alone add 1.8 * 2
			// / 4 = 0.9.
			return Forbidden * (cells & cells.Up()).Size() + 0.3f * (site.cells - cells).Nooks().Size() +
			    (cells.Count() > 2 ? 1.8f * alone.Size() / cells.Size() : 0) +
			    0.15f * static_cast<float>(cells.Box().Rows());
		};
		const Wish wish{
		    .region = region, .count = CountOf(gaps), .height = HeightOf(MainFamily(gaps)), .objection = objection};
		drawing.Paint(Carve(wish, "gaps"), CellCodes::Gap);
	}

	void LayLargeThings()
	{
		const Stocks large = Take(stocks, Role::Large);
		Stocks fillers = Take(stocks, Role::Filler);
		if (large.empty())
			return;
		std::vector<int> codes;
		std::vector<Cell> sizes;
		for (const Stock& stock : large) {
			codes.insert(codes.end(), static_cast<std::size_t>(stock.count), stock.material->code);
			sizes.resize(codes.size(), CellCodes::Footprint(stock.material->code));
		}
		const Area ropes = brief.verticalRopes.given | brief.horizontalRopes.given;
		const Area region = drawing.blank - brief.loose - site.entries - Area::Row(brief.frame.top) -
		    (chance.Happens(0.8f) ? ropes : Area());
		const float row = HeightOf(MainFamily(large)) * static_cast<float>(brief.frame.top);
		const std::optional<Packing> packing = Pack(sizes, region, style.symmetry, row, chance);
		if ((failed = !packing))
			return;
		drawing.Accept({.cost = packing->cost});
		for (std::size_t i = 0; i < codes.size(); i++) {
			// The corner goes first, so that the loop below finds the other cells of the
			// footprint.
			drawing.Paint(Area::At(packing->corners[i]), codes[i]);
			for (const Cell cell : Footprint(packing->corners[i], sizes[i]) & drawing.blank) {
				// Its own filler has the next code.
				const auto filler = std::ranges::min_element(fillers, {}, [&](const Stock& one) {
					// Fillers that are used up sort last; among the others the nearest to the next
					// code wins. For code 40 that is 41 if there is one.
					return std::pair(one.count == 0, std::abs(one.material->code - codes[i] - 1));
				});
				if ((failed = filler == fillers.end() || filler->count-- == 0))
					return;
				drawing.Paint(Area::At(cell), filler->material->code);
			}
		}
	}

	void BuryFigures()
	{
		std::vector<const PlacementBrief*> figures;
		std::vector<Cell> sizes;
		const auto bury = [&](const PlacementBrief& figure, Cell corner) {
			drawing.written.level.AllDrop.push_back({corner.Column, corner.Row, 1, figure.name});
			drawing.buried |= Footprint(corner, figure.size);
		};
		for (const PlacementBrief& placement : brief.placements) {
			if (!placement.IsFigure())
				continue;
			// Pinned figures are buried before the region below is worked out, so that the free
			// ones do not overlap them. A count of 3 with one pin leaves 2 to pack.
			for (const Cell corner : placement.pinned)
				bury(placement, corner);
			figures.insert(
			    figures.end(), static_cast<std::size_t>(placement.count - placement.pinned.Count()), &placement);
			sizes.resize(figures.size(), placement.size);
		}
		if (figures.empty())
			return;
		const Area region = (drawing.blank | drawing.Where(&Composer::Covers)) - drawing.buried;
		const float row = (0.25f + chance.UpTo(0.3f)) * static_cast<float>(brief.frame.top);
		const std::optional<Packing> packing = Pack(sizes, region, style.symmetry, row, chance);
		if ((failed = !packing))
			return;
		drawing.Accept({.cost = packing->cost / 2});
		for (std::size_t i = 0; i < figures.size(); i++)
			bury(*figures[i], packing->corners[i]);
	}
	static bool Covers(const Material& material) { return material.Covers(); }

	void LayFruit()
	{
		const Stocks fruit = Take(stocks, Role::Fruit);
		if (fruit.empty())
			return;
		// Where there are teleporters, they are the way of the fruit.
		const Area chutes = site.Chutes(), nearby = site.portals.empty() ? Area() : site.cells - site.BeforePortals();
		const Area lowest = site.exits | (Area::Row(0) - site.Entrances());
		const Wish wish{.kind = Wish::Accent,
		    .region = drawing.blank - lowest - brief.loose,
		    .height = std::clamp(1.1f - 0.15f * style.ease, 0.3f, 1.0f),
		    .objection = [&](Area cells) {
			    // Outside the chutes a cell costs 1.5. The last term wants fruit high, less so
			    // with more ease: with the top of the frame at 8 and an ease of 2, a mean row
			    // below 7 - 3 = 4 costs 0.35 a row.
			    return 1.5f * (cells - chutes).Size() +
			        (style.ease > 2 ? 0 : 2.5f) * (cells & nearby).Size() / cells.Size() +
			        0.8f * (cells & lowest.Up()).Size() + 1.2f * (cells & cells.Up()).Size() / cells.Size() +
			        0.35f *
			        std::max(0.0f, static_cast<float>(brief.frame.top - 1) - 1.5f * style.ease - cells.MeanRow());
		    }};
		Fill(Split(wish, drawing.blank, fruit, stocks), fruit);
	}

	void LayWalls()
	{
		Stocks walls = Take(stocks, Role::Wall);
		const bool canGuard = CountOf(walls) > FewCells;
		std::vector<Stocks> figures;
		while (!walls.empty()) {
			// The first family needs a figure to go to; later ones open a new one or join the
			// last.
			if (figures.empty() || chance.Happens(0.45f))
				figures.emplace_back();
			Append(figures.back(), TakeLastFamily(walls));
		}
		// The largest figure has to be first here, as it takes in the hollows, prizes and treats;
		// the order may be reversed after that, not before.
		std::ranges::stable_sort(figures, {}, [](const Stocks& figure) { return -CountOf(figure); });
		if (const Stocks hollows = Take(stocks, Role::Hollow); !hollows.empty())
			Append(figures.empty() ? figures.emplace_back() : figures[0], hollows);
		if (canGuard && chance.Happens(0.65f))
			Append(figures[0], Take(stocks, Role::Prize));
		if (canGuard && chance.Happens(0.3f))
			Append(figures[0], Take(stocks, Role::Treat));
		if (chance.Happens(0.3f))
			std::ranges::reverse(figures);

		for (auto figure = figures.begin(); figure != figures.end(); ++figure) {
			// What is still to come must fit into the cells left over, so figures not yet drawn
			// count as rest along with the stocks.
			Stocks rest = stocks;
			std::for_each(figure + 1, figures.end(), [&](const Stocks& later) { Append(rest, later); });
			const Family& family = MainFamily(*figure);
			const Wish wish{.kind = CountOf(*figure) <= 4 ? Wish::Accent : Wish::Figure,
			    .region = drawing.blank - brief.loose,
			    .height = HeightOf(family),
			    .around = Drawn(),
			    .shunned = site.entries | Area::Row(brief.GetLevel().Rows - 1)};
			Fill(Split(wish, drawing.blank, *figure, rest, family.name), *figure);
		}
	}

	// The open cells: those with leaves as one area, the deepest leaves inside, and in each part what lies on it.
	void LayGround()
	{
		Area region = drawing.blank;
		const Area things = Drawn();
		const Area leafyThings = drawing.Where([](const Material& material) { return material.leaves > 0; });
		for (int layers = 0; !stocks.empty() && !IsLost(); layers++) {
			// What stays in the stocks has more leaves and goes into a part of this region on the
			// next rounds, one inside the other.
			const Stocks here = Take(stocks, [layers](const Material& material) { return material.leaves == layers; });
			if (here.empty())
				continue;
			// True until a first area of deeper leaves has been cut. Its name then sends the wish
			// to the main carver, and there is no shallower ground to shun.
			const bool isOutermost = region == site.cells - things;
			const Wish wish{.kind = CountOf(stocks) <= 4 ? Wish::Accent : Wish::Inlay,
			    .region = region,
			    .height = layers == 0 ? HeightOf(*Material::Of(CellCodes::Plain).family) - 0.1f : -1,
			    .around = things,
			    .shunned = isOutermost ? Area() : (site.cells - things - region).Grown(),
			    .objection = [&](Area cells) {
				    return layers > 0 ? 0 : 0.03f * static_cast<float>((cells | leafyThings).Corners());
			    }};
			const Area deeper =
			    stocks.empty() ? Area() : Split(wish, region, stocks, here, isOutermost ? "leaves" : "");
			LayAccents(region - deeper, here);
			region = deeper;
		}
	}

	void LayAccents(Area region, Stocks rest)
	{
		const auto isGround = [](const Stock& stock) { return stock.material->GetRole() == Role::Ground; };
		while (!IsLost() && !std::ranges::all_of(rest, isGround)) {
			const Stocks accent = TakeLastFamily(rest);
			const Family& family = MainFamily(accent);
			const bool isFew = CountOf(accent) <= FewCells;
			const Area playroom = drawing.blank | drawing.Playroom();
			// A family without a loose piece stays off the cells that need one, unless nothing
			// comes after it and it has to take the whole region.
			const Wish wish{.kind = isFew ? Wish::Accent : Wish::Inlay,
			    .region = CellCode::Of(accent[0].material->code).piece || rest.empty() ? region : region - brief.loose,
			    .height = chance.Happens(0.5f) ? HeightOf(family) : -1,
			    .around = isFew ? Area() : site.cells - region,
			    .objection = [&](Area cells) { return Unease(family, accent.size(), cells, playroom); }};
			const Area cells = Split(wish, region, accent, rest, isFew ? "" : family.name);
			if (family.name == "colours")
				Weave(cells, accent);
			else
				Fill(cells, accent);
			region -= cells;
		}
		Fill(region, rest);
	}

	float Unease(const Family& family, std::size_t kinds, Area cells, Area playroom) const
	{
		if (family.name == "colours")
			return kinds == 1 ? 1.5f * Matches(cells).Size() : 0;
		if (family.role == Role::Treat)
			return 0.5f * (cells & playroom.Nooks()).Size();
		// Fixtures pay for standing at an entry or in the top row, and for having no neighbour in
		// the playroom besides themselves.
		if (family.role == Role::Fixture)
			return 0.8f * (cells & (site.entries | Area::Row(brief.frame.top))).Size() +
			    1.0f * (cells - (playroom - cells).Grown()).Size();
		return 0;
	}

	// Pieces of fixed colours, so that none match before the first move.
	void Weave(Area region, const Stocks& colours)
	{
		constexpr int Rounds = 1500;
		std::vector<Area> of;
		Area rest = region;
		for (const Stock& colour : colours) {
			const Wish wish{.kind = Wish::Accent, .region = rest, .count = colour.count, .objection = [](Area cells) {
				                return 0.7f * Matches(cells).Size();
			                }};
			// After a failure the region may be empty, and the Carver needs enough cells; so this
			// test comes before it.
			if (IsLost())
				return;
			rest -= of.emplace_back(carver.Carve(wish).cells);
		}
		const auto flaws = [&] {
			float sum = 0;
			for (const Area cells : of)
				sum += 2 * Matches(cells).Size() + 0.15f * (cells - style.symmetry.Image(cells)).Size();
			return sum;
		};
		std::vector<Area> cells;
		for (const Cell cell : region)
			cells.push_back(Area::At(cell));
		float least = flaws();
		// One match weighs 2, so below that no match is left and small lapses of symmetry are let
		// pass. One colour alone has nothing to exchange.
		for (int round = 0; round < Rounds && of.size() > 1 && least >= 2; round++) {
			const std::vector<Area> before = of;
			// The colour that has exactly one of the two cells gives it up for the other, so the
			// counts stay the same. A pair within one colour changes nothing, and cells outside
			// the region are refused.
			const auto exchange = [&](Area a, Area b) {
				for (Area& colour : of)
					if (region.Holds(a | b) && (colour & (a | b)).Count() == 1 && a != b)
						colour = colour ^ (a | b);
			};
			const Area a = chance.OneOf(cells), b = chance.OneOf(cells);
			exchange(a, b);
			if (chance.Happens(0.7f))
				exchange(style.symmetry.Image(a), style.symmetry.Image(b));
			// A round that does not help is undone, so the flaws can only fall.
			if (const float now = flaws(); now < least)
				least = now;
			else
				of = before;
		}
		drawing.cost += least / 2;
		for (std::size_t i = 0; i < of.size(); i++)
			drawing.Paint(of[i], colours[i].material->code);
	}

	const Brief& brief;
	const Site& site;
	const Style& style;
	float limit;
	Chance& chance;
	Drawing drawing;
	Carver carver, inlayer;
	Stocks stocks; // still to be laid, the deepest last
	bool failed = false;
};

} // namespace

std::optional<Drawing> Compose(const Brief& brief, const Site& site, const Style& style, float limit, Chance& chance)
{
	return Composer(brief, site, style, limit, chance).Compose();
}
