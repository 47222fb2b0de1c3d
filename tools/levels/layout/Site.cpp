/*
 * Searches for board shapes that meet the brief and returns them cheapest first, with entries,
 * exits and teleporters in place. FindSites draws outlines, lets Fit work in the cells the level
 * has settled, checks the number of holes and hands the rest to Survey. Survey adds teleporters,
 * then exits, then entries, since each step keeps clear of what the earlier ones took, and any of
 * them can reject the shape. The methods of Site trace how pieces fall and leave, for these checks
 * and for the costs.
 */
#include "layout/Site.h"

#include "layout/Outlines.h"

#include <map>
#include <optional>

namespace {

constexpr int FewestTries = 40'000, MostTries = 1'500'000;
constexpr std::size_t EnoughSites = 150;
constexpr int PortalTries = 24;

// The cells of a shaft below or above these.
Area Shaft(Area from, Area cells, Area (Area::*step)() const)
{
	// Grows by one step at a time until nothing is added; a gap in cells ends the shaft. An empty
	// start returns at once.
	for (Area before; before != from;)
		from = (before = from) | ((from.*step)() & cells);
	return from;
}

Area Heads(Area cells)
{
	// Cells with no cell right above them. A column with a hole in it has a second one below the
	// hole.
	return cells - cells.Down();
}

Area Feet(Area cells)
{
	return cells - cells.Up();
}

// The columns where `count` teleporters stand side by side, or in mirrored groups.
std::vector<Area> PortalColumns(Bounds frame, int count)
{
	std::vector<Area> sets;
	const Area floor = Area::Within({frame.left, 0, frame.right, 0});
	// Each number stands for one set of columns, so nine columns give 512 sets to look through.
	for (unsigned bits = 0; bits < 1u << frame.Columns(); bits++) {
		if (std::popcount(bits) != count)
			continue;
		Area set;
		for (int i = 0; i < frame.Columns(); i++)
			set |= bits >> i & 1 ? Area::At(frame.left + i, 0) : Area();
		// Counts the columns whose left neighbour is not in the set, which is where a group
		// begins.
		const int runs = (set - set.Right()).Count();
		// The outermost column or the one next to it is near enough.
		const bool isAtSide = static_cast<bool>(set.Grown() & (floor - floor.AcrossMiddles()));
		if (set == set.Mirrored(frame.left, frame.right) ? runs <= 3 : runs == 1 && isAtSide)
			sets.push_back(set);
	}
	return sets;
}

// Holds references to the brief and the chance, so both must outlive it.
class Surveyor
{
public:
	Surveyor(const Brief& brief, Chance& chance)
	    : brief(brief),
	      chance(chance),
	      frame(brief.frame),
	      portalColumns(PortalColumns(frame, static_cast<int>(brief.portals.size())))
	{}

	// With the holes and cells that the level has settled, and their mirror images where nothing speaks against it.
	void Fit(Outline& outline) const
	{
		const Area before = outline.cells;
		const Area holes = brief.holes & Area::Within(frame);
		if (!(holes & before) && before.Holds(brief.solid))
			return;
		// Mostly the mirror images are changed as well, to keep the shape symmetrical.
		if (chance.Happens(0.8f))
			outline.cells = (before | Mirrored(brief.solid)) - Mirrored(holes);
		// The settled cells come last, so they win over any mirror image that contradicts them.
		outline.cells = (outline.cells | brief.solid) - holes;
		outline.cost += 0.4f * (before ^ outline.cells).Size();
	}

	std::optional<Site> Survey(const Outline& outline) const
	{
		const Area cells = outline.cells;
		const Bounds box = cells.Box();
		// The shape must reach both sides of the frame; narrower ones are dropped.
		if (box.left != frame.left || box.right != frame.right)
			return {};
		Site site{.cells = cells, .entries = brief.entries.given, .exits = brief.exits.given, .cost = outline.cost};
		// The order is needed: exits and entries avoid the ends of the teleporters, and both
		// checks follow pieces through them.
		if (!AddPortals(site) || !AddExits(site) || !AddEntries(site))
			return {};
		site.cost += Awkwardness(site);
		for (const std::string_view word : outline.words)
			if (!word.empty())
				site.name += (site.name.empty() ? "" : "-") + std::string(word);
		return site;
	}

private:
	Area Mirrored(Area cells) const { return cells.Mirrored(frame.left, frame.right); }

	// So many of the places as the list lacks: in mirrored pairs if it can be, and the wanted ones first.
	std::optional<Area> Choose(const ListBrief& list, Area places, Area wanted) const
	{
		places &= list.allowed;
		// If even all of the places together would not satisfy the list, no choice can. Enough
		// places also means that the loop below finds a cell in each round.
		if (places.Count() < list.count || !places.Holds(list.pinned) || list.Misses(places))
			return {};
		Area chosen = list.pinned;
		while (chosen.Count() < list.count) {
			const int lacking = list.count - chosen.Count();
			Area best;
			float most = -100;
			for (const Cell cell : places - chosen) {
				Area pair = (Area::At(cell) | Mirrored(Area::At(cell))) & (places - chosen);
				const bool splits = pair.Count() > lacking;
				if (splits)
					pair = Area::At(cell);
				// With three lacking, a cell on the mirror axis gains 4 and goes first, which
				// leaves two for a pair. Breaking up a pair costs 9, so it is the last resort.
				const float liking = chance.UpTo(1) + (pair & wanted ? 2.0f : 0) + (pair & chosen.Beside() ? 0.7f : 0) +
				    3 * static_cast<float>(list.Misses(chosen) - list.Misses(chosen | pair)) - (splits ? 9.0f : 0) +
				    (pair.Count() % 2 ? (lacking % 2 ? 4.0f : -4.0f) : 0);
				if (liking > most) {
					most = liking;
					best = pair;
				}
			}
			chosen |= best;
		}
		return list.Misses(chosen) ? std::nullopt : std::optional(chosen);
	}

	bool AddEntries(Site& site) const
	{
		const Area heads = Heads(site.cells) - site.PortalExits() - site.Entrances();
		const Area roof = Area::Row(brief.GetLevel().Rows - 1);
		if (brief.entries.count > 0) {
			// The shaft runs through the whole grid, holes included, so only the highest cell of
			// each column is left.
			const Area topmost = heads - Shaft(site.cells.Down(), brief.grid, &Area::Down);
			Area places = brief.entries.topmost ? topmost : heads;
			// An entry below the top row needs a hole above it. If the brief allows enough holes,
			// the top row is kept for the pinned ones.
			if (brief.entries.touched.empty() && brief.mostHoles >= brief.entries.count)
				places -= roof - brief.entries.pinned;
			const std::optional<Area> chosen = Choose(brief.entries, places, heads - site.Fed(brief, site.cells, true));
			if (!chosen)
				return false;
			site.entries |= *chosen;
			// Heads below a hole that get no entry cost a little each, and entries without a
			// mirrored partner cost more.
			site.cost += 0.15f * (heads - roof - site.entries).Size() + 0.5f * (*chosen - Mirrored(*chosen)).Size();
		}
		// Cells that are filled only aslant cost a little, and teleporter entrances that are cost
		// twenty times as much.
		const Area straight = site.Fed(brief, site.cells, false);
		site.cost += 0.025f * (site.cells - straight).Size() + 0.5f * (site.Entrances() - straight).Size();
		// Unless the brief permits starving, every cell must be reached, even with the given
		// horizontal ropes in the way.
		const bool mayStarve = std::ranges::find(brief.open.allowed, "feeding") != brief.open.allowed.end();
		return mayStarve || site.Fed(brief, site.cells, true, brief.horizontalRopes.given) == site.cells;
	}

	bool AddExits(Site& site) const
	{
		// The lowest cell of each column, found like the topmost ones above.
		const Area lowest =
		    site.cells - Shaft(site.cells.Up(), brief.grid, &Area::Up) - site.Entrances() - site.PortalExits();
		if (brief.exits.count > 0) {
			const bool floorToo = !brief.exits.touched.empty() || brief.mostHoles < brief.exits.count;
			const std::optional<Area> chosen =
			    Choose(brief.exits, floorToo ? lowest : lowest - Area::Row(0), lowest - Area::Row(0));
			if (!chosen)
				return false;
			site.exits |= *chosen;
			site.cost += 0.5f * (*chosen - Mirrored(*chosen)).Size();
		}
		if (brief.GetLevel().BananaCount == 0)
			return true;
		// A fruit that comes to rest anywhere else has to be swapped out again.
		const Area deadEnds = Feet(site.cells) - Area::Row(0) - site.exits - site.Entrances();
		// A dead end costs nearly twice as much if there is no cell diagonally below it either.
		site.cost += 0.45f * deadEnds.Size() + 0.4f * (deadEnds - site.cells.Up().Beside()).Size();
		return static_cast<bool>(site.Chutes());
	}

	// One cell in each of the columns: its highest of these, or its lowest.
	static std::vector<Cell> InColumns(Area cells, Area columns, bool highest)
	{
		// A column without any of the cells is skipped, so the result may be shorter than the set,
		// and callers have to compare the sizes.
		std::vector<Cell> found;
		for (const Cell column : columns)
			if (const Area here = cells & Area::Column(column.Column))
				found.push_back({column.Column, highest ? here.Box().top : here.Box().bottom});
		return found;
	}

	// Teleporters should stand in line, and lead over a hole, or somewhere that has no other way in, or out of
	// somewhere that has no other way out. before, behind: the shafts above the entrances and below the exits.
	float Pointlessness(const Site& site, Area before, Area behind) const
	{
		const Area cells = site.cells, ends = site.Entrances() | site.PortalExits();
		// The cells right beside the shafts through which pieces could go around the teleporter;
		// fewer of them make it more useful.
		const auto openSide = [&](Area shafts) { return (shafts.Beside() & (cells - shafts)).Size(); };
		// The exits lie straight below the entrances, across a hole, so the teleporter has a use
		// even if both sides are open.
		const bool isShortCut = Shaft(site.Entrances(), brief.grid, &Area::Down).Holds(behind);
		const float wall = std::min({openSide(before), openSide(behind), isShortCut ? 2.0f : 100.0f});
		const int steps = site.Entrances().Box().Rows() + site.PortalExits().Box().Rows() - 2;
		const Area tall = cells.UprightMiddles().Up() | cells.UprightMiddles().Down();
		// Upright ropes can still close an open side later, so it counts for much less if the
		// brief asks for some.
		return (brief.verticalRopes.count > 0 ? 0.08f : 0.4f) * wall + 0.03f * (before & behind).Size() +
		    0.4f * static_cast<float>(steps) + 0.5f * (ends - tall).Size();
	}

	bool AddPortals(Site& site) const
	{
		if (brief.portals.empty())
			return true;
		const Area taken = brief.entries.given | brief.exits.given | brief.loose | brief.buried;
		std::optional<Site> best;
		for (int i = 0; i < PortalTries && !portalColumns.empty(); i++) {
			// Over a hole, both ends share their columns and the way leads from the highest foot
			// to the lowest head. Otherwise it mostly leads from the bottom of the board back to
			// the top.
			const Area in = chance.OneOf(portalColumns);
			const bool overHole = chance.Happens(0.25f);
			const Area out = overHole ? in : chance.Happens(0.4f) ? Mirrored(in) : chance.OneOf(portalColumns);
			const auto entrances = InColumns(Feet(site.cells) - taken, in, overHole || chance.Happens(0.15f));
			const auto exits = InColumns(Heads(site.cells) - taken, out, !overHole && chance.Happens(0.85f));
			if (entrances.size() != brief.portals.size() || exits.size() != brief.portals.size())
				continue;
			Site joined = site;
			for (std::size_t pair = 0; pair < exits.size(); pair++)
				joined.portals.push_back({entrances[pair], exits[pair]});
			const Area before = joined.BeforePortals(), behind = joined.BehindPortals();
			// No cell can be both ends, and the shafts above the entrances must not all lie in
			// those below the exits, or the teleporters would only feed themselves.
			if (joined.Entrances() & joined.PortalExits() || behind.Holds(before))
				continue;
			const bool isMirrored = in == Mirrored(in) && out == Mirrored(out);
			joined.cost += chance.UpTo(0.5f) + (isMirrored || out == Mirrored(in) ? 0 : 0.5f) +
			    Pointlessness(joined, before, behind);
			if (!best || joined.cost < best->cost)
				best = std::move(joined);
		}
		// The site is replaced only on success; without a valid try it stays as it was and is
		// rejected.
		if (best)
			site = std::move(*best);
		return best.has_value();
	}

	// Cells where no match can be made, and splinters.
	float Awkwardness(const Site& site) const
	{
		const Area cells = site.cells;
		// The lower left cells of all two by two squares; moving them right and up gives the whole
		// squares, and what no square covers is thin.
		const Area blocks = cells & cells.Left() & cells.Down() & cells.Left().Down();
		const Area thin = cells - blocks - blocks.Right() - blocks.Up() - blocks.Right().Up();
		float cost = 0.8f * cells.Nooks().Size() + 0.1f * thin.Size();
		// Takes off one connected piece at a time, so each small or narrow island is charged
		// separately.
		for (Area rest = cells; rest;) {
			const Area island = rest.Piece(Area::At(rest.First()));
			cost += island.Count() < 9 || (island.Box().Columns() < 3 && site.portals.empty()) ? 1.5f : 0;
			rest -= island;
		}
		cost += site.portals.empty() && Mirrored(cells) != cells ? 2.0f : 0;
		// The camera is set for a board of a certain height.
		const Bounds box = cells.Box();
		// How far the middle of the board is from that of the level: rows 0 to 6 of nine give (0 +
		// 6 + 1 - 9) / 2 = -1.
		const float lift = static_cast<float>(box.bottom + box.top + 1 - brief.GetLevel().Rows) / 2;
		return cost + 0.8f * std::abs(lift - brief.GetLevel().FixRow);
	}

	const Brief& brief;
	Chance& chance;
	Bounds frame;
	// Built from frame, which therefore has to be declared before it.
	std::vector<Area> portalColumns;
};

} // namespace

Area Site::Entrances() const
{
	Area area;
	for (const Portal& portal : portals)
		area |= Area::At(portal.entrance);
	return area;
}

Area Site::PortalExits() const
{
	Area area;
	for (const Portal& portal : portals)
		area |= Area::At(portal.exit);
	return area;
}

Area Site::Fed(const Brief& brief, Area open, bool aslant, Area roofs) const
{
	const Area top = Area::Row(brief.GetLevel().Rows - 1) - PortalExits() - Entrances();
	Area fed = (top | entries | Area::Of(brief.GetLevel().DropperLocations)) & open;
	// Repeated until nothing changes, since a teleporter may lead back up to cells that were
	// passed already.
	for (Area before; before != fed;) {
		before = fed;
		// A roof blocks the fall into its cell from above, but the cell can still be filled aslant
		// from a neighbouring column.
		const Area below = fed.Down() - roofs;
		fed |= (aslant ? below | below.Beside() : below) & open;
		for (const Portal& portal : portals)
			if (fed.Has(portal.entrance))
				fed |= Area::At(portal.exit);
	}
	return fed;
}

Area Site::Chutes() const
{
	// Traced backwards, from where fruit leaves up to where it may come from; a chute that reaches
	// a teleporter's exit goes on above its entrance.
	Area chutes = ((Area::Row(0) & cells) | exits) - Entrances() - PortalExits();
	for (Area before; before != chutes;) {
		before = chutes = Shaft(chutes, cells, &Area::Up);
		for (const Portal& portal : portals)
			if (chutes.Has(portal.exit))
				chutes |= Area::At(portal.entrance);
	}
	return chutes;
}

Area Site::BeforePortals() const
{
	return Shaft(Entrances(), cells, &Area::Up);
}

Area Site::BehindPortals() const
{
	return Shaft(PortalExits(), cells, &Area::Down);
}

std::vector<Site> FindSites(const Brief& brief, Chance& chance)
{
	const OutlineCutter cutter(brief.frame);
	const Surveyor surveyor(brief, chance);
	// One site for each shape, the cheapest found so far.
	std::map<Area, Site> found;
	const int portals = static_cast<int>(brief.portals.size());
	// Without holes the full rectangle is the only shape, and the first 100 tries all use it. They
	// are repeated because each survey places things by chance.
	const int tries = brief.mostHoles == 0 ? 100 : MostTries;
	for (int i = 0; i < tries && (i < FewestTries || found.size() < EnoughSites); i++) {
		Outline outline = i < 100                 ? cutter.Full()
		    : portals > 0 && chance.Happens(0.3f) ? cutter.Rooms(portals, chance)
		                                          : cutter.Any(chance);
		surveyor.Fit(outline);
		const int holes = (brief.grid - outline.cells).Count();
		if (holes < brief.fewestHoles || holes > brief.mostHoles)
			continue;
		const auto known = found.find(outline.cells);
		// Survey only adds to the outline's cost, so this one could not become cheaper than the
		// known site.
		if (known != found.end() && known->second.cost <= outline.cost)
			continue;
		if (std::optional<Site> site = surveyor.Survey(outline);
		    site && (known == found.end() || site->cost < known->second.cost))
			found[outline.cells] = std::move(*site);
	}
	std::vector<Site> sites;
	for (auto& [cells, site] : found)
		sites.push_back(std::move(site));
	std::ranges::stable_sort(sites, {}, &Site::cost);
	return sites;
}
