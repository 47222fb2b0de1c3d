/*
 * Strings the ropes of one direction along straight runs of cells. The Rigger first works out
 * where a rope can lie and which places follow an edge, then FindStrokes lists runs and mirrored
 * pairs with a cost of their own; the areas must be complete before that. String adds strokes
 * greedily until the count is reached and leaves the Rigger unchanged, so StringRopes can repeat
 * it with new chances and keep the cheapest result.
 */
#include "layout/Ropes.h"

namespace {

constexpr int Tries = 25;
constexpr float EachStroke = 0.6f;
constexpr float Unmirrored = 1.2f;

struct Stroke
{
	Area ropes;
	// Of the stroke by itself. What depends on ropes strung earlier is added by Crowding.
	float cost;
};

class Rigger
{
public:
	Rigger(const Drawing& drawing, const Brief& brief, const Site& site, bool horizontal)
	    : brief(brief),
	      site(site),
	      horizontal(horizontal),
	      list(horizontal ? brief.horizontalRopes : brief.verticalRopes)
	{
		// A rope lies at the upper or the right edge of its cell.
		const Area cells = site.cells - drawing.Where(Role::Gap);
		const Area large = drawing.Where(Role::Large) | drawing.Where(Role::Filler);
		// A cell stays if the one above it, or to its right for upright ropes, is on the board
		// too. Where both belong to something large, a rope would cut through it.
		between = (cells & Back(cells)) - (large & Back(large));
		// A list that has to touch something may also use the outer edges of the board.
		places = (list.touched.empty() ? between : cells) & list.allowed;
		for (const Cell cell : between) {
			const Cell next = horizontal ? Cell{cell.Column, cell.Row + 1} : Cell{cell.Column + 1, cell.Row};
			if (drawing.Code(cell) != drawing.Code(next))
				edges |= Area::At(cell);
		}
		// Exactly one side of such a rope lies behind the teleporters. Only upright ropes can
		// close off that room.
		seam = horizontal ? Area() : (site.BehindPortals() ^ Back(site.BehindPortals())) & between;
		edges |= seam;
		const Area upright = Area::Of(drawing.written.level.VerticalRopes);
		// A rope in one of these cells meets an end of an upright rope, so upright ropes count
		// here only if they are already written into the level.
		if (horizontal)
			corners = upright | upright.Right() | upright.Down() | upright.Right().Down();
		FindStrokes();
	}

	std::optional<Carving> String(Chance& chance) const
	{
		Carving strung{list.pinned};
		while (strung.cells.Count() < list.count) {
			const int lacking = list.count - strung.cells.Count();
			const Stroke* best = nullptr;
			float least = 1000;
			for (const Stroke& stroke : strokes) {
				const int length = stroke.ropes.Count();
				if (length > lacking || stroke.ropes & strung.cells)
					continue;
				// Long strokes are favoured, and leaving a single rope over costs 1, since it
				// would need a stroke to itself.
				const float score = stroke.cost + Crowding(stroke.ropes, strung.cells) + chance.UpTo(1.2f) -
				    1.5f * static_cast<float>(length) / static_cast<float>(lacking) +
				    (lacking - length == 1 ? 1.0f : 0) +
				    0.7f * static_cast<float>(list.Misses(strung.cells | stroke.ropes));
				// What the list still misses must fit into the ropes that remain: with five
				// lacking and a stroke of three, at most two.
				if (score < least && list.Misses(strung.cells | stroke.ropes) <= lacking - length &&
				    !Starves(strung.cells | stroke.ropes)) {
					least = score;
					best = &stroke;
				}
			}
			if (!best)
				return {};
			// Chance and the other terms of the score only guide the choice and are left out here.
			strung.cost += best->cost + Crowding(best->ropes, strung.cells);
			strung.cells |= best->ropes;
		}

		// Up to 1.5, by the share of the seam left open; an empty seam must not be divided by.
		strung.cost += seam ? 1.5f * (seam - strung.cells).Size() / seam.Size() : 0;
		return strung;
	}

private:
	bool Starves(Area ropes) const
	{
		// Only horizontal ropes stop what falls, so upright ones cannot starve a cell.
		return horizontal && site.Fed(brief, site.cells, true, ropes | list.given) != site.cells;
	}
	Area Back(Area cells) const { return horizontal ? cells.Down() : cells.Left(); }
	Area Along(Area ropes) const { return horizontal ? ropes.Right() : ropes.Up(); }
	Area Ends(Area ropes) const { return (horizontal ? ropes.Beside() : ropes.Up() | ropes.Down()) - ropes; }

	// Two ropes side by side leave a lane where nothing can be swapped; a stroke like an earlier one is a pattern.
	float Crowding(Area ropes, Area strung) const
	{
		if (!strung)
			return 0;
		const Bounds box = ropes.Box(), others = strung.Box();
		const bool repeats =
		    horizontal ? box.left == others.left : box.bottom == others.bottom && box.top == others.top;
		return 0.15f * ((Back(ropes) & strung) | (ropes & Back(strung))).Size() + (repeats ? 0 : 0.3f);
	}

	void FindStrokes()
	{
		// Every start gives runs of one cell, two cells and so on, until the next cell is no place
		// for a rope.
		for (const Cell start : places)
			for (Area run = Area::At(start), before; run != before && places.Holds(run);
			     before = run, run |= Along(run)) {
				// An upright rope lies at the right edge of its cell, so its mirror axis is half a
				// cell further left: in columns 0 to 8, the rope of column 3 pairs with that of
				// column 4.
				const Area image = run.Mirrored(brief.frame.left, brief.frame.right - !horizontal);
				const auto add = [&](Area ropes, float cost) {
					// An end is loose if the rope could have gone on there, either along an edge
					// or because it followed none. Stopping where the edge stops is free.
					const float loose = (Ends(ropes) & between & (edges | (ropes - edges).Grown())).Size();
					strokes.push_back({ropes,
					    cost + EachStroke + 0.6f * (ropes - edges).Size() / ropes.Size() + 0.1f * loose +
					        0.3f * (ropes - between).Size() + (corners && !(ropes & corners) ? 0.3f : 0)});
				};
				// The comparison lists each pair once, from one of its halves; a run that overlaps
				// its image makes no pair.
				if (image == run || (places.Holds(image) && !(image & run) && run < image))
					add(run | image, 0);
				// A lone run costs more, except on the seam, which need not be mirrored.
				if (image != run)
					add(run, seam.Holds(run) ? 0 : Unmirrored);
			}
	}

	const Brief& brief;
	const Site& site;
	bool horizontal;
	const ListBrief& list;
	Area between; // places with a cell on either side
	Area places;
	Area edges, seam, corners;
	std::vector<Stroke> strokes;
};

} // namespace

std::optional<Carving> StringRopes(
    const Drawing& drawing, const Brief& brief, const Site& site, bool horizontal, Chance& chance)
{
	const Rigger rigger(drawing, brief, site, horizontal);
	std::optional<Carving> best;
	for (int i = 0; i < Tries; i++)
		if (const std::optional<Carving> ropes = rigger.String(chance); ropes && (!best || ropes->cost < best->cost))
			best = ropes;
	return best;
}
