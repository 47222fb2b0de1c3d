#include "layout/Drafter.h"

#include "check/LevelCheck.h"
#include "layout/Trimmings.h"

#include <cmath>

namespace {

constexpr int Sketches = 40;
constexpr int FewThings = 14;
constexpr int SitesTried = 12; // for one draft
constexpr float LevelTaste = 1.2f, DraftMood = 1.2f;
constexpr float RectangleShare = 0.25f; // of the levels that may be one
constexpr float WrongKindOfOutline = 4;
constexpr float Unmirrored = 1.8f;
constexpr int EnoughLines = 40; // of three, in the room where the play begins

// The lines of three where the first moves can be made; those that get no new pieces soon run dry.
float OpeningRoom(const Drawing& drawing, const Brief& brief, const Site& site)
{
	const Area room = drawing.Playroom();
	const Area fed = site.Fed(brief, drawing.Passable(), true);
	return static_cast<float>((room & fed).Lines()) + 0.3f * static_cast<float>((room - fed).Lines());
}

// A guess at how easily the board gives way, in doublings: much room, and work where many matches reach it.
float Openness(const Drawing& drawing, const Brief& brief, const Site& site)
{
	const Area cells = site.cells - drawing.Where(Role::Gap);
	const Area work = drawing.Where([](const Material& material) { return material.hits > 0; }) | drawing.buried;
	const Area across = cells.AcrossMiddles(), upright = cells.UprightMiddles();
	float reach = 0;
	for (const Area lines : {across, across.Left(), across.Right(), upright, upright.Up(), upright.Down()})
		reach += (lines & work).Size() / std::max(work.Size(), 1.0f);
	return std::log2(OpeningRoom(drawing, brief, site) + 4) + std::log2(static_cast<float>(cells.Lines() + 4)) +
	    0.8f * reach - 0.15f * (work & cells.Nooks()).Size();
}

// What shows only when all is drawn.
float Flaws(const Drawing& drawing, const Brief& brief, const Site& site)
{
	const float cramped = std::max(0.0f, 1 - OpeningRoom(drawing, brief, site) / EnoughLines);
	const Area leaking = drawing.Where(Role::Hollow) & site.Fed(brief, drawing.Passable(), true);
	const Area lids = (site.cells - drawing.Passable()) & (Area::Row(brief.GetLevel().Rows - 1) | site.entries);
	// Free cells belong above the work.
	const Area work = drawing.Where([](const Material& material) { return material.hits > 0; });
	const Area free = drawing.Playroom() - work;
	const float topHeavy = work && free ? std::max(0.0f, work.MeanRow() - free.MeanRow()) : 0;
	return 5 * cramped * cramped + 0.15f * leaking.Size() + 0.1f * lids.Size() + 0.35f * topHeavy;
}

// What gives the player something to think of: a prize behind walls, a fruit above them, two special pieces side by
// side, walls in the room that teleporters fill.
float Ideas(const Drawing& drawing, const Site& site)
{
	const Area walls = drawing.Where(Role::Wall) | drawing.Where(Role::Large) | drawing.Where(Role::Filler);
	const Area open = drawing.Where(Role::Ground) | drawing.Where(Role::Pattern);
	const Area prizes = drawing.Where(Role::Prize), treats = drawing.Where(Role::Treat),
	           fruit = drawing.Where(Role::Fruit);
	Area overWalls = walls.Up();
	for (int i = 0; i < Area::Side; i++)
		overWalls |= overWalls.Up();
	const auto share = [](Area part, Area whole) { return (part & whole).Size() / std::max(whole.Size(), 1.0f); };
	return 1.2f * share(site.cells - open.Grown(), prizes) + 1.5f * share(overWalls | site.Entrances(), fruit) +
	    0.8f * share(treats.Beside() | treats.Up() | treats.Down() | (site.cells - open.Grown()), treats) +
	    1.0f * share(site.BehindPortals(), walls | prizes);
}

// Of a site with teleporters that has a left room and a right one: the last column of one, the first of the other.
std::optional<std::pair<int, int>> WallOf(const Site& site, Bounds frame, bool isMirrored)
{
	const Bounds behind = site.BehindPortals().Box();
	const bool isLeft = behind.left <= frame.left + 1, isRight = behind.right >= frame.right - 1;
	if (site.portals.empty() || (isMirrored && isLeft == isRight))
		return {};
	const auto cells = [&](int column) { return (site.cells & Area::Column(column)).Count(); };
	for (int most = 0; most <= frame.Rows() / 2 + 1; most++)
		for (int column = frame.left + 1; column < frame.right; column++)
			if (cells(column) <= most && cells(column) < std::min(cells(column - 1), cells(column + 1)))
				return std::pair(column - 1, column + 1);
	if (isLeft == isRight)
		return {};
	return isLeft ? std::pair(behind.right, behind.right + 1) : std::pair(behind.left - 1, behind.left);
}

} // namespace

Drafter::Drafter(const WrittenLevel& open, const Gallery& gallery, std::uint64_t seed)
    : brief(open),
      gallery(gallery),
      chance(seed, static_cast<std::uint64_t>(open.level.LevelNumber)),
      taste(AnyTaste(chance, LevelTaste)),
      sites(FindSites(brief, chance)),
      wear(sites.size()),
      trouble("no outline has room for its lists")
{
	const bool wantsRectangle = chance.Happens(RectangleShare);
	std::map<Area, int> counts = gallery.OutlineCounts(open.level.LevelNumber);
	// Left alone, the smallest cuts would always win.
	const float boldness = 6 + chance.UpTo(16);
	const std::uint64_t salt = chance.Next();
	for (Site& site : sites) {
		const Area outline = OutlineOf(Drawing(brief, site).written.level);
		if (IsRectangle(outline) != (wantsRectangle && brief.portals.empty()))
			site.cost += WrongKindOfOutline;
		// Where little stands on it, the outline is all that a board has.
		if (CountOf(brief.stocks) < FewThings)
			site.cost += 0.08f * static_cast<float>(std::max(0, 28 - site.cells.Corners()));
		if (!IsRectangle(outline))
			site.cost += 0.1f * std::abs((Area::Within(brief.frame) - site.cells).Size() - boldness) +
			    0.12f * static_cast<float>(counts[outline]) + Chance::Of(salt + std::hash<std::string>()(site.name));
	}
}

std::size_t Drafter::ChooseSite(float ease)
{
	std::size_t best = 0;
	float least = 1e9f;
	for (std::size_t i = 0; i < sites.size(); i++) {
		const float room = std::log2(static_cast<float>(sites[i].cells.Lines() + 4));
		if (const float score = sites[i].cost + wear[i] + chance.UpTo(1) - 2 * ease * room; score < least) {
			least = score;
			best = i;
		}
	}
	wear[best] += 0.5f;
	return best;
}

// Each with what it costs.
std::vector<std::pair<const Symmetry*, float>> Drafter::SymmetriesOf(const Site& site) const
{
	const Bounds frame = brief.frame;
	std::vector<std::pair<const Symmetry*, float>> found;
	const Symmetry& mirror = Symmetry::Get(Symmetry::Mirror, frame);
	const bool isMirrored = mirror.Image(site.cells) == site.cells;
	found.assign(isMirrored ? 5 : 1, {&mirror, std::min(0.4f * (site.cells - mirror.Image(site.cells)).Size(), 3.0f)});
	const float cost = isMirrored ? Unmirrored : 0;
	for (const Symmetry::Kind kind : {Symmetry::Turn, Symmetry::Rising, Symmetry::Falling})
		if (kind == Symmetry::Turn || frame.Columns() == frame.Rows())
			if (const Symmetry& symmetry = Symmetry::Get(kind, frame); symmetry.Image(site.cells) == site.cells)
				found.emplace_back(&symmetry, cost);
	found.emplace_back(&Symmetry::Get(Symmetry::None, frame), 2 * cost + 2);

	if (const auto wall = WallOf(site, frame, isMirrored))
		found.insert(found.end(), 6, {&Symmetry::Get(Symmetry::Rooms, frame, *wall), 0});
	return found;
}

std::optional<Drawing> Drafter::Sketch(
    const Site& site, const Symmetry& symmetry, const Taste& mood, float ease, float limit)
{
	const Style style{symmetry, mood, ease};
	std::optional<Drawing> drawing = Compose(brief, site, style, limit, chance);
	if (!drawing || !AddTrimmings(*drawing, brief, site, style, chance)) {
		trouble = drawing ? "no room for a list" : "no room for its things";
		return {};
	}
	if (const std::vector<LevelFault> faults = CheckLevel(drawing->written); !faults.empty()) {
		trouble = faults[0].rule + ": " + faults[0].text;
		return {};
	}
	drawing->cost += Flaws(*drawing, brief, site) - Ideas(*drawing, site) + gallery.Sameness(drawing->written);
	return drawing;
}

std::optional<Draft> Drafter::Next(float ease)
{
	for (int attempt = 0; attempt < SitesTried && !sites.empty(); attempt++) {
		const std::size_t chosen = ChooseSite(ease);
		const Site& site = sites[chosen];
		const auto symmetries = SymmetriesOf(site);
		Taste mood = AnyTaste(chance, DraftMood);
		std::ranges::transform(mood, taste, mood.begin(), std::plus());

		std::optional<Draft> best;
		float least = 1e9f, limit = 1e9f;
		for (int i = 0; i < Sketches; i++) {
			const auto& [symmetry, cost] = chance.OneOf(symmetries);
			const std::optional<Drawing> drawing = Sketch(site, *symmetry, mood, ease, limit - cost);
			if (!drawing)
				continue;
			const float looks = drawing->cost + cost + drawing->taste / 2;
			const float score = looks + drawing->taste / 2 - 1.5f * ease * Openness(*drawing, brief, site);
			if (score >= least)
				continue;
			if (!gallery.Admits(drawing->written)) {
				trouble = "it looks like another board";
				continue;
			}
			least = score;
			limit = looks + drawing->taste / 2 + 2 * std::abs(ease) + 1;
			best = {drawing->written, looks};
		}
		if (best)
			return best;
		wear[chosen] += 3;
	}
	return {};
}
