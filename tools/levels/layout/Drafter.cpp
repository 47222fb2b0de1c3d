/*
 * Turns an open level into drafts by random search. The constructor finds the sites and weighs
 * them once; each call of Next then picks a site, draws sketches on it under symmetries from
 * OrdersOf, and keeps the one with the lowest score. Sketch composes, trims, checks and only then
 * prices a drawing. Wear and the state of chance carry over from call to call, so the same call
 * made twice can give different drafts.
 */
#include "layout/Drafter.h"

#include "check/LevelCheck.h"
#include "layout/Critique.h"
#include "layout/Trimmings.h"

#include <cmath>

namespace {

constexpr int Sketches = 40;
constexpr int FewThings = 14;
constexpr int SitesTried = 12; // for one draft
constexpr float LevelTaste = 1.2f, DraftMood = 1.2f;
constexpr float RectangleShare = 0.25f; // of the levels that may be one
constexpr float WrongKindOfOutline = 4;
constexpr float OtherSymmetry = 1.8f;

// How often a row or a column stops at a hole and goes on behind it.
float Interruptions(Area cells)
{
	// Counts the runs of cells in rows and columns, less one for each row and column of the box. A
	// full 5 by 5 square gives 5 + 5 - 10 = 0; a hole in its middle splits one row and one column
	// and gives 2.
	const Bounds box = cells.Box();
	return (cells - cells.Right()).Size() + (cells - cells.Up()).Size() -
	    static_cast<float>(box.Rows() + box.Columns());
}

// The symmetries of an outline other than the mirror.
std::vector<const Symmetry*> TwistsOf(Area cells, Bounds frame)
{
	std::vector<const Symmetry*> twists;
	// Rising and Falling are tried only in a square frame. Any kind is kept only if it maps the
	// cells exactly onto themselves.
	for (const Symmetry::Kind kind : {Symmetry::Flip, Symmetry::Turn, Symmetry::Rising, Symmetry::Falling})
		if (kind == Symmetry::Flip || kind == Symmetry::Turn || frame.Columns() == frame.Rows())
			if (const Symmetry& symmetry = Symmetry::Get(kind, frame); symmetry.Image(cells) == cells)
				twists.push_back(&symmetry);
	return twists;
}

// Of a site with teleporters that has a left room and a right one: the last column of one, the first of the other.
std::optional<std::pair<int, int>> WallOf(const Site& site, Bounds frame, bool isMirrored)
{
	const Bounds behind = site.BehindPortals().Box();
	const bool isLeft = behind.left <= frame.left + 1, isRight = behind.right >= frame.right - 1;
	if (site.portals.empty() || (isMirrored && isLeft == isRight))
		return {};
	const auto cells = [&](int column) { return (site.cells & Area::Column(column)).Count(); };
	// Looks for the thinnest dividing column first: an empty one, then one with a single cell, and
	// so on, the leftmost winning a tie. It must hold fewer cells than both neighbours, and it
	// belongs to neither room.
	for (int most = 0; most <= frame.Rows() / 2 + 1; most++)
		for (int column = frame.left + 1; column < frame.right; column++)
			if (cells(column) <= most && cells(column) < std::min(cells(column - 1), cells(column + 1)))
				return std::pair(column - 1, column + 1);
	if (isLeft == isRight)
		return {};
	// With no thin column, the rooms meet at the edge of the area behind the portals: if that lies
	// on the left and ends at column 3, the pair is 3 and 4.
	return isLeft ? std::pair(behind.right, behind.right + 1) : std::pair(behind.left - 1, behind.left);
}

} // namespace

// Members are set up in the order of the header, and taste draws from chance before FindSites
// does. Changing that order changes what a seed gives. The gallery is held by reference and must
// outlive the drafter.
Drafter::Drafter(const WrittenLevel& open, const Gallery& gallery, std::uint64_t seed, Manner manner)
    : brief(open),
      gallery(gallery),
      chance(seed, static_cast<std::uint64_t>(open.level.LevelNumber)),
      taste(AnyTaste(chance, LevelTaste)),
      askew(manner == Manner::Askew),
      sites(FindSites(brief, chance)),
      wear(sites.size()),
      trouble("no outline has room for its lists")
{
	WeighSites();
}

// Adds what this level's liking, and the boards that are there already, have against each outline.
void Drafter::WeighSites()
{
	const bool wantsRectangle = chance.Happens(RectangleShare);
	std::map<Area, int> counts = gallery.OutlineCounts(brief.GetLevel().LevelNumber);
	// Left alone, the smallest cuts would always win.
	const float boldness = 6 + chance.UpTo(askew ? 8 : 16);
	// One salt for all sites ties each site's random share to its name, not to its place in the
	// list. std::hash may differ between standard libraries, and the weights with it.
	const std::uint64_t salt = chance.Next();
	for (Site& site : sites) {
		const Area outline = OutlineOf(Drawing(brief, site).written.level);
		if (IsRectangle(outline) != (wantsRectangle && brief.portals.empty()))
			site.cost += WrongKindOfOutline;
		// A slanted figure is hard to make out in an outline that has much to say itself.
		if (askew && !TwistsOf(site.cells, brief.frame).empty())
			site.cost -= outline == outline.Mirrored(0, outline.Box().right) ? 0.3f : 3.2f;
		if (askew)
			site.cost += 0.9f * Interruptions(site.cells);
		// Where little stands on it, the outline is all that a board has.
		if (CountOf(brief.stocks) < FewThings)
			site.cost += 0.08f * static_cast<float>(std::max(0, 28 - site.cells.Corners()));
		// With a boldness of 10, an outline that cuts 16 cells from the frame pays 0.6 here, and
		// one that cuts 10 pays nothing. Rectangles skip all of this.
		if (!IsRectangle(outline))
			site.cost += 0.1f * std::abs((Area::Within(brief.frame) - site.cells).Size() - boldness) +
			    0.12f * static_cast<float>(counts[outline]) + Chance::Of(salt + std::hash<std::string>()(site.name));
	}
	// What no site of this level can avoid says nothing of a drawing.
	const float unavoidable = sites.empty() ? 0 : std::ranges::min(sites, {}, &Site::cost).cost;
	// Only the differences stay: costs of 5 and 7 become 0 and 2. Each drawing starts from its
	// site's cost.
	for (Site& site : sites)
		site.cost -= unavoidable;
}

// The lowest score wins. At ease 1 a site with 60 lines gains 12 and one with 28 gains 10; a
// negative ease turns this round. There must be at least one site, which Next makes sure of.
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
	// Being chosen counts against a site, so that later choices spread to others.
	wear[best] += 0.5f;
	return best;
}

std::vector<Drafter::Order> Drafter::OrdersOf(const Site& site) const
{
	const Bounds frame = brief.frame;
	const Symmetry* mirror = &Symmetry::Get(Symmetry::Mirror, frame);
	const Symmetry* none = &Symmetry::Get(Symmetry::None, frame);
	const float unmirrored = (site.cells - mirror->Image(site.cells)).Size();
	const bool leansToMirror = unmirrored == 0 && !askew;
	// Repeats in the list serve as weights. A mirrored outline with no twist and no wall gets five
	// mirrored orders and one without symmetry, which costs 5.4.
	std::vector<Order> orders(
	    leansToMirror ? 5 : 1, {mirror, askew ? none : mirror, std::min(0.4f * unmirrored, 3.0f)});
	for (const Symmetry* twist : TwistsOf(site.cells, frame))
		orders.push_back(
		    {twist, twist, (leansToMirror ? OtherSymmetry : 0) + (twist->kind == Symmetry::Flip ? OtherSymmetry : 0)});
	if (askew)
		orders.insert(orders.end(), 3, {none, none, 0.8f + std::min(0.3f * unmirrored, 2.0f)});
	else
		orders.push_back({none, none, leansToMirror ? 3 * OtherSymmetry : 2});
	if (const auto wall = WallOf(site, frame, unmirrored == 0)) {
		const Symmetry* rooms = &Symmetry::Get(Symmetry::Rooms, frame, *wall);
		orders.insert(orders.end(), 6, {rooms, rooms, 0});
	}
	return orders;
}

std::optional<Drawing> Drafter::Sketch(const Site& site, const Style& style, float limit)
{
	std::optional<Drawing> drawing = Compose(brief, site, style, limit, chance);
	if (!drawing || !AddTrimmings(*drawing, brief, site, style, chance)) {
		trouble = drawing ? "no room for a list" : "no room for its things";
		return {};
	}
	// The check needs the trimmed drawing, and a faulty one is dropped before the costlier-looking
	// terms are added to it.
	if (const std::vector<LevelFault> faults = CheckLevel(drawing->written); !faults.empty()) {
		trouble = faults[0].rule + ": " + faults[0].text;
		return {};
	}
	drawing->cost += askew ? Timidity(*drawing, site, brief.frame) : 0;
	drawing->cost += Flaws(*drawing, brief, site) - Ideas(*drawing, site) + gallery.Sameness(drawing->written);
	return drawing;
}

std::optional<Draft> Drafter::Next(float ease)
{
	for (int attempt = 0; attempt < SitesTried && !sites.empty(); attempt++) {
		const std::size_t chosen = ChooseSite(ease);
		const Site& site = sites[chosen];
		const std::vector<Order> orders = OrdersOf(site);
		Taste mood = AnyTaste(chance, DraftMood);
		// The level's lasting taste plus a fresh mood, shared by all sketches of this attempt so
		// that their scores can be compared.
		std::ranges::transform(mood, taste, mood.begin(), std::plus());

		std::optional<Draft> best;
		float least = 1e9f, limit = 1e9f;
		for (int i = 0; i < Sketches; i++) {
			const auto& [figures, inlays, cost] = chance.OneOf(orders);
			// The order's own cost is taken from the limit beforehand, since Compose knows nothing
			// of it.
			const std::optional<Drawing> drawing = Sketch(site, {*figures, *inlays, mood, ease}, limit - cost);
			if (!drawing)
				continue;
			const float looks = drawing->cost + cost + drawing->taste / 2;
			// Looks holds half the taste and leaves ease out; score holds the whole taste. With
			// cost 4, order 1, taste 2 and ease 0, looks is 6 and score 7.
			const float score = looks + drawing->taste / 2 - 1.5f * ease * Openness(*drawing, brief, site);
			if (score >= least)
				continue;
			// Asked only of a sketch that would take the lead. One that is refused leaves both
			// least and limit as they were.
			if (!gallery.Admits(drawing->written)) {
				trouble = "it looks like another board";
				continue;
			}
			least = score;
			// The slack lets a sketch with a higher cost still win through Openness: at ease 1 it
			// may pass the best one's cost and taste by 3.
			limit = looks + drawing->taste / 2 + 2 * std::abs(ease) + 1;
			best = {drawing->written, looks};
		}
		if (best)
			return best;
		// No sketch would do, so the site is set back as far as six ordinary choices would.
		wear[chosen] += 3;
	}
	return {};
}
