/*
 * Fills the drop lists of a level whose map is already drawn, kind by kind. Trim writes entries
 * and exits as the site has them; Choose lets the carver pick cells for placements, seeds, leaves
 * and crocodiles, and StringRopes finds the ropes. These steps share the flag `failed`: once it is
 * set, Choose and the rope loop do nothing more, and Trim returns false with the lists written so
 * far left in the level.
 */
#include "layout/Trimmings.h"

#include "check/CellCodes.h"
#include "layout/Ropes.h"

namespace {

constexpr int Tries = 4;

// Given cells are left out: Write appends, and does not look whether the list has a cell already.
void Write(std::vector<DropLocation>& list, const ListBrief& brief, Area cells)
{
	for (const Cell cell : cells - brief.given)
		list.push_back(brief.bare ? DropLocation{cell.Column, cell.Row, 0, {}}
		                          : DropLocation{cell.Column, cell.Row, brief.strength});
}

class Trimmer
{
public:
	Trimmer(Drawing& drawing, const Brief& brief, const Site& site, const Style& style, Chance& chance)
	    : drawing(drawing),
	      level(drawing.written.level),
	      brief(brief),
	      site(site),
	      chance(chance),
	      carver(style.symmetry, site.cells, style.taste, chance),
	      leafy(drawing.Where([](const Material& material) { return material.leaves > 0; })),
	      things(site.cells - drawing.Where(Role::Ground) - drawing.Where(Role::Pattern))
	{}

	bool Trim()
	{
		Write(level.DropLocations, brief.entries, site.entries);
		Write(level.FruitDrop, brief.exits, site.exits);
		for (const PlacementBrief& placement : brief.placements)
			if (!placement.IsFigure())
				Place(placement);
		OrderPlacements();
		const Area playroom = drawing.Playroom() - drawing.Where(Role::Portal);
		// Leaves spread from a match only, so a seed in a nook is as good as none.
		const Area seedbed = drawing.Where([](const Material& material) { return !CellCodes::IsBlock(material.code); });
		Write(level.LeavesSpreadDrop, brief.seeds,
		    Choose(brief.seeds, seedbed - leafy - drawing.Where(Role::Gap), site.cells - (playroom - playroom.Nooks()),
		        "seeds"));
		Write(level.LeavesDrop, brief.leaves, Choose(brief.leaves, playroom - leafy, {}, "leaves"));
		Write(level.Chrocodiles, brief.crocodiles, Choose(brief.crocodiles, playroom & Area::Row(0), {}, ""));
		for (const bool horizontal : {false, true}) {
			const ListBrief& list = horizontal ? brief.horizontalRopes : brief.verticalRopes;
			if (list.count <= 0 || failed)
				continue;
			// The vertical ropes are accepted into the drawing before StringRopes looks for the
			// horizontal ones.
			const std::optional<Carving> ropes = StringRopes(drawing, brief, site, horizontal, chance);
			if (!(failed = !ropes))
				Write(horizontal ? level.HorizontalRopes : level.VerticalRopes, list, drawing.Accept(*ropes));
		}
		return !failed;
	}

private:
	Area Choose(const ListBrief& list, Area region, Area shunned, std::string_view what)
	{
		// Pinned cells count even outside the allowed ones. A list of count 0 yields nothing and
		// is no failure.
		region = (region & list.allowed) | list.pinned;
		failed |= list.count > 0 && (region.Count() < list.count || list.Misses(region));
		if (list.count <= 0 || failed)
			return {};
		const Wish wish{.kind = list.count <= 6 ? Wish::Accent : Wish::Inlay,
		    .region = region,
		    .count = list.count,
		    .height = 0.25f + chance.UpTo(0.4f),
		    .around = things - region,
		    .included = list.pinned,
		    .objection = [&](Area cells) {
			    // A quarter of the cells on shunned ground costs 1.5 / 4 = 0.375, far less than
			    // the 5 for a miss, so shunned cells are disliked but not banned.
			    return 5 * static_cast<float>(list.Misses(cells)) + 1.5f * (cells & shunned).Size() / cells.Size();
		    }};
		// The objection merely weighs against a miss, so each carving is tested again; the first
		// that misses nothing is accepted.
		for (int i = 0; i < Tries; i++)
			if (const Carving carving = carver.Carve(wish); !list.Misses(carving.cells))
				return drawing.Accept(carving, what);
		failed = true;
		return {};
	}

	void Place(const PlacementBrief& placement)
	{
		// Taking away `placed` keeps two placements off the same cell unless one has it pinned.
		const ListBrief list{.count = placement.count, .pinned = placement.pinned, .allowed = site.cells - placed};
		Area region = drawing.Where(Role::Ground) | drawing.Where(Role::Pattern), shunned;
		const bool isLeaves = placement.name.ends_with("Leaves");
		if (placement.on != 0) {
			region = drawing.Where([&](const Material& material) { return material.code == placement.on; });
		} else if (isLeaves) {
			// They are for the cells whose own code cannot have any.
			region = site.cells - leafy - drawing.Where(Role::Gap) - drawing.Where(Role::Fixture);
			// Without things and patterns, what is left of the region is ground.
			shunned = region - things - drawing.Where(Role::Pattern);
		}
		const Area cells = Choose(list, region, shunned, isLeaves ? "" : "hairballs");
		for (const Cell cell : cells)
			level.AllDrop.push_back({cell.Column, cell.Row, 1, placement.name});
		placed |= cells;
	}

	// The figures were buried first, wherever the level names them.
	void OrderPlacements()
	{
		const auto rank = [&](const DropLocation& cell) {
			return std::ranges::find(brief.placements, *cell.dropName, &PlacementBrief::name);
		};
		// Entries that the open level had come first and stay untouched. The new ones follow the
		// order of brief.placements, and the stable sort keeps their order within one name.
		const auto given = std::ssize(brief.open.level.AllDrop);
		std::ranges::stable_sort(level.AllDrop.begin() + given, level.AllDrop.end(), {}, rank);
	}

	Drawing& drawing;
	Level& level;
	const Brief& brief;
	const Site& site;
	Chance& chance;
	Carver carver;
	Area leafy, things, placed;
	bool failed = false;
};

} // namespace

bool AddTrimmings(Drawing& drawing, const Brief& brief, const Site& site, const Style& style, Chance& chance)
{
	return Trimmer(drawing, brief, site, style, chance).Trim();
}
