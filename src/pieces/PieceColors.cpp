/*
 * Decides which colours new pieces may have. colorsDrop is the state behind it: UpdateColor
 * refills it for a level with the needed colours in front, LeaveOutColor may then shorten it from
 * the back, and ColorsInPlay hands out its first entries, from which GetRandomColor draws. The
 * order of the list therefore decides which colours survive a small jewelTypes.
 */
#include "engine/core/Random.h"
#include "level/CellCode.h"
#include "level/Level.h"
#include "pieces/Colors.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>

// In which colours PlayPoolFactory makes new pieces.

namespace {

// What the gun with this code collects; empty for everything else.
std::string_view TargetOf(int code)
{
	const ItemDesign* item = CellCode::Of(code).item;
	return item ? std::string_view(item->target) : std::string_view();
}

// What goals, guns and curtains collect.
std::vector<std::string_view> Collected(const Level& level)
{
	std::vector<std::string_view> names;
	for (const Level::Goal& goal : level.Goals)
		names.push_back(goal.name);
	for (int column = 0; column < level.Columns; column++)
		for (int row = 0; row < level.Rows; row++)
			if (const std::string_view target = TargetOf(level.Map(column, row)); !target.empty())
				names.push_back(target);
	for (const DropperLocation& dropper : level.DropperLocations)
		for (const int code : dropper.dropList)
			names.push_back(TargetOf(code));
	for (const SC& gun : level.SuperCell)
		names.push_back(gun.targetName);
	for (const DropLocation& placement : level.AllDrop)
		if (placement.dropName.starts_with("Curtain"))
			names.push_back(placement.target);
	return names;
}

} // namespace

void PlayPoolFactory::UpdateColor(const Level& level)
{
	std::vector<std::string_view> needed = Collected(level);
	for (int column = 0; column < level.Columns; column++)
		for (int row = 0; row < level.Rows; row++)
			for (const std::string& color : CellCode::Of(level.Map(column, row)).colors)
				needed.push_back(color);

	colorsDrop.clear();
	// Colours that the pool does not know are skipped. The stored view is the pool's entry, not
	// the level's string, so the list does not depend on the level staying alive.
	for (const std::string& color : level.Colors)
		if (const int index = Colors::Index(Colors::Pool, color); index >= 0)
			colorsDrop.push_back(Colors::Pool[static_cast<std::size_t>(index)]);
	// Stable, so both groups keep the level's order: from A, B, C, D with only C needed comes C,
	// A, B, D, and three jewel types then play C, A and B.
	std::stable_partition(colorsDrop.begin(), colorsDrop.end(),
	    [&needed](std::string_view color) { return std::find(needed.begin(), needed.end(), color) != needed.end(); });
}

bool PlayPoolFactory::LeaveOutColor(const Level& level)
{
	const std::vector<std::string_view> collected = Collected(level);
	// Searched from the back. Colours that only a cell's own code names count as needed above, but
	// not here.
	const auto spare = std::find_if(colorsDrop.rbegin(), colorsDrop.rend(),
	    [&collected](std::string_view color) { return std::ranges::find(collected, color) == collected.end(); });
	if (spare == colorsDrop.rend())
		return false;
	// base() of a reverse iterator points one past its element, hence the step.
	colorsDrop.erase(std::next(spare).base());
	return true;
}

std::span<const std::string_view> PlayPoolFactory::ColorsInPlay(int jewelTypes) const
{
	// Clamped at both ends, because first() must not ask for more than there is: a negative number
	// gives no colours, too large a one gives all.
	return std::span(colorsDrop).first(std::min(colorsDrop.size(), static_cast<std::size_t>(std::max(jewelTypes, 0))));
}

std::string_view PlayPoolFactory::GetRandomColor(std::span<const std::string_view> ignore, int jewelTypes) const
{
	std::vector<std::string_view> colors;
	for (const std::string_view color : ColorsInPlay(jewelTypes))
		if (std::find(ignore.begin(), ignore.end(), color) == ignore.end())
			colors.push_back(color);
	if (colors.empty())
		return {};
	return colors[static_cast<std::size_t>(Random::Whole(0, static_cast<int>(colors.size()), "colour"))];
}
