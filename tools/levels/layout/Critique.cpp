/*
 * Scores a drawing by counting cells and lines of three in areas picked by role, material or
 * reach. Ideas adds up weighted shares, Timidity compares each cell with its counterpart across
 * the frame, and Openness adds logarithms. OpeningRoom and WorkOf feed both Flaws and Openness, so
 * a change there moves a board's cost and its ease together.
 */
#include "layout/Critique.h"

#include <cmath>

namespace {

constexpr int EnoughLines = 40; // of three, in the room where the play begins

// The lines of three where the first moves can be made; those that get no new pieces soon run dry.
float OpeningRoom(const Drawing& drawing, const Brief& brief, const Site& site)
{
	const Area room = drawing.Playroom();
	const Area fed = site.Fed(brief, drawing.Passable(), true);
	// A line that lies partly in each area counts in neither. With 20 fed lines and 10 others the
	// result is 23.
	return static_cast<float>((room & fed).Lines()) + 0.3f * static_cast<float>((room - fed).Lines());
}

Area WorkOf(const Drawing& drawing)
{
	return drawing.Where([](const Material& material) { return material.hits > 0; });
}

// 0 to 1.5. Teleporters must matter: the fruit goes through them, or there is work in every room.
float Idleness(const Drawing& drawing, const Site& site)
{
	if (site.portals.empty())
		return 0;
	if (const Area fruit = drawing.Where(Role::Fruit))
		return (fruit - site.BeforePortals()).Size() / fruit.Size();
	const Area work = WorkOf(drawing);
	return !(site.BehindPortals() & work) + 0.5f * !(site.cells.Piece(site.Entrances()) & work);
}

} // namespace

float Flaws(const Drawing& drawing, const Brief& brief, const Site& site)
{
	// Squared, so that a slight lack hardly counts: 30 lines cost 0.31, 10 lines cost 2.81.
	const float cramped = std::max(0.0f, 1 - OpeningRoom(drawing, brief, site) / EnoughLines);
	const Area leaking = drawing.Where(Role::Hollow) & site.Fed(brief, drawing.Passable(), true);
	const Area lids = (site.cells - drawing.Passable()) & (Area::Row(brief.GetLevel().Rows - 1) | site.entries);
	const Area work = WorkOf(drawing), free = drawing.Playroom() - work;
	const float topHeavy = work && free ? std::max(0.0f, work.MeanRow() - free.MeanRow()) : 0;
	return 4 * Idleness(drawing, site) + 5 * cramped * cramped + 0.15f * leaking.Size() + 0.1f * lids.Size() +
	    0.35f * topHeavy;
}

float Ideas(const Drawing& drawing, const Site& site)
{
	const Area walls = drawing.Where(Role::Wall) | drawing.Where(Role::Large) | drawing.Where(Role::Filler);
	const Area open = drawing.Where(Role::Ground) | drawing.Where(Role::Pattern);
	const Area prizes = drawing.Where(Role::Prize), treats = drawing.Where(Role::Treat),
	           fruit = drawing.Where(Role::Fruit);
	// The first shift leaves a wall itself out unless another stands below it. The loop carries on
	// upwards, so a fruit at any height above a wall counts.
	Area overWalls = walls.Up();
	for (int i = 0; i < Area::Side; i++)
		overWalls |= overWalls.Up();
	const auto share = [](Area part, Area whole) { return (part & whole).Size() / std::max(whole.Size(), 1.0f); };
	return 1.2f * share(site.cells - open.Grown(), prizes) + 1.5f * share(overWalls | site.Entrances(), fruit) +
	    0.8f * share(treats.Beside() | treats.Up() | treats.Down() | (site.cells - open.Grown()), treats) +
	    1.0f * share(site.BehindPortals(), walls | prizes);
}

float Timidity(const Drawing& drawing, const Site& site, Bounds frame)
{
	constexpr float PlainlyAskew = 20; // cells
	float unlike = 0;
	for (const Cell cell : site.cells) {
		const Material& here = Material::Of(drawing.Code(cell));
		const Material& there = Material::Of(drawing.Code({frame.left + frame.right - cell.Column, cell.Row}));
		// Two cells of the site that differ in family are met from both sides, so ten such pairs
		// make 20 and the cost falls to 0.
		if (here.family != there.family || (here.leaves > 0) != (there.leaves > 0) || there.code == 0)
			unlike += 1;
		else if (here.code != there.code)
			unlike += 0.6f;
	}
	return 10 * std::max(0.0f, 1 - unlike / PlainlyAskew);
}

float Openness(const Drawing& drawing, const Brief& brief, const Site& site)
{
	const Area cells = site.cells - drawing.Where(Role::Gap);
	const Area work = WorkOf(drawing) | drawing.buried;
	const Area across = cells.AcrossMiddles(), upright = cells.UprightMiddles();
	float reach = 0;
	// Shifting the middles one cell each way takes in the ends of the lines too. Each of the six
	// shares is at most 1, so reach stays between 0 and 6.
	for (const Area lines : {across, across.Left(), across.Right(), upright, upright.Up(), upright.Down()})
		reach += (lines & work).Size() / std::max(work.Size(), 1.0f);
	// The 4 keeps the logarithm finite on a board without lines: none give 2, 28 give 5.
	return std::log2(OpeningRoom(drawing, brief, site) + 4) + std::log2(static_cast<float>(cells.Lines() + 4)) +
	    0.8f * reach - 0.15f * (work & cells.Nooks()).Size();
}
