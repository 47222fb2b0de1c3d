/*
 * Keeps a level's cell codes in step with the set of cells still blank. The constructor lays down
 * what the brief and the site fix; after that Paint writes codes and Accept books the price of a
 * carving. Playroom and Passable read the codes back through Where.
 */
#include "layout/Drawing.h"

#include "check/CellCodes.h"

Drawing::Drawing(const Brief& brief, const Site& site)
    : written(brief.open), blank(site.cells), buried(brief.buried), cost(site.cost), cells(site.cells)
{
	written.finished = true;
	written.drawn = site.name.empty() ? "rectangle" : site.name;
	Paint(brief.grid - site.cells, CellCodes::NoCell);
	for (const auto& [cell, code] : brief.pins)
		Paint(Area::At(cell), code);
	// Portals are paired by index, so the brief needs a code for each pair of the site. The exit
	// takes the entrance's code plus 1.
	for (std::size_t i = 0; i < site.portals.size(); i++) {
		Paint(Area::At(site.portals[i].entrance), brief.portals[i]);
		Paint(Area::At(site.portals[i].exit), brief.portals[i] + 1);
	}
}

void Drawing::Paint(Area painted, int code)
{
	for (const Cell cell : painted)
		written.level.Map(cell.Column, cell.Row) = code;
	blank -= painted;
}

// Paints nothing: the caller gets the cells back and must paint them itself.
Area Drawing::Accept(const Carving& carving, std::string_view what)
{
	cost += carving.cost;
	taste += carving.taste;
	if (!what.empty() && !carving.motif.empty())
		written.drawn += ", " + std::string(carving.motif) + " of " + std::string(what);
	return carving.cells;
}

Area Drawing::Where(Role role) const
{
	return Where([role](const Material& material) { return material.GetRole() == role; });
}

Area Drawing::Playroom() const
{
	return Where(Role::Ground) | Where(Role::Pattern) | Where(Role::Treat) | Where(Role::Portal);
}

Area Drawing::Passable() const
{
	return Where([](const Material& material) {
		return !CellCodes::IsBlock(material.code) && !CellCode::Of(material.code).isHeld;
	});
}
