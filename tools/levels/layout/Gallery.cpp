/*
 * Compares boards by outline, by codes and by the motif that comes second in their `drawn` line,
 * so that a new board can be priced or turned down. An outline is the set of cells pushed into the
 * corner; Hang works it out once and keeps it beside the board. Sameness adds up a cost over the
 * nearest levels, while Admits gives a yes or no against the whole collection. Both pass over the
 * board that has the same number, so a level can be drawn anew.
 */
#include "layout/Gallery.h"

#include "check/CellCodes.h"
#include "check/LevelCheck.h"
#include "layout/Materials.h"

#include <cstdlib>

namespace {

constexpr int Neighbourhood = 4; // levels to either side
constexpr float NeighboursAlike = 0.75f;

Area CellsOf(const Level& level)
{
	Area cells;
	for (const Cell cell : Area::Within({0, 0, level.Columns - 1, level.Rows - 1}))
		if (level.Map(cell.Column, cell.Row) != CellCodes::NoCell)
			cells |= Area::At(cell);
	return cells;
}

// "heart, pyramid of crates, ring of leaves" -> "pyramid"
std::string_view LeadingMotif(std::string_view drawn)
{
	// In the example the comma is at 5 and " of " at 14, which leaves 7 characters from 7 on.
	// Without a comma the result is empty, and Sameness takes that for no motif.
	const std::size_t comma = drawn.find(", ");
	return comma == drawn.npos ? std::string_view() : drawn.substr(comma + 2, drawn.find(" of ") - comma - 2);
}

} // namespace

Area OutlineOf(const Level& level)
{
	const Area cells = CellsOf(level);
	const Bounds box = cells.Box();
	Area outline;
	for (const Cell cell : cells)
		outline |= Area::At(cell.Column - box.left, cell.Row - box.bottom);
	return outline;
}

bool IsRectangle(Area outline)
{
	return outline == Area::Within(outline.Box());
}

bool HasMirroredOutline(const Level& level)
{
	const Area outline = OutlineOf(level);
	return outline == outline.Mirrored(0, outline.Box().right);
}

// Pairs columns about the middle of the occupied box, not of the level: in a box from 2 to 8,
// column 3 is held against column 7.
static bool IsMirroredBy(const Level& level, int (*look)(int code))
{
	const Area cells = CellsOf(level);
	const Bounds box = cells.Box();
	for (const auto [column, row] : cells)
		if (look(level.Map(column, row)) != look(level.Map(box.left + box.right - column, row)))
			return false;
	return true;
}

bool IsMirrored(const Level& level)
{
	return IsMirroredBy(level, [](int code) {
		const Role role = Material::Of(code).GetRole();
		// Only the parity of a portal's code counts, so 104 and 206 both become 100.
		return role == Role::Portal ? 100 + code % 2 : role == Role::Large || role == Role::Filler ? 52 : code;
	});
}

bool IsMirroredCodeByCode(const Level& level)
{
	return IsMirroredBy(level, [](int code) { return code; });
}

bool AreAlike(const Level& one, const Level& other)
{
	return OutlineOf(one) == OutlineOf(other) && Likeness(one, other) >= NeighboursAlike;
}

void Gallery::Hang(const WrittenLevel& written)
{
	boards[written.level.LevelNumber] = {written, OutlineOf(written.level)};
}

const WrittenLevel* Gallery::Find(int number) const
{
	// The pointer holds until that level is removed, as hanging other boards does not move this
	// one.
	const auto found = boards.find(number);
	return found == boards.end() ? nullptr : &found->second.written;
}

std::map<Area, int> Gallery::OutlineCounts(int number) const
{
	std::map<Area, int> counts;
	// Fixed blocks of levels: 1 to 1000, 1001 to 2000 and so on.
	for (const auto& [other, board] : boards)
		if (other != number && (other - 1) / 1000 == (number - 1) / 1000)
			counts[board.outline]++;
	return counts;
}

float Gallery::Sameness(const WrittenLevel& written) const
{
	const int number = written.level.LevelNumber;
	const Area outline = OutlineOf(written.level);
	const std::string_view motif = LeadingMotif(written.drawn);
	float cost = 0;
	for (auto board = boards.lower_bound(number - Neighbourhood); board != boards.upper_bound(number + Neighbourhood);
	     ++board) {
		// This also keeps the division below from meeting a zero.
		if (board->first == number)
			continue;
		const float nearness = 1.0f / static_cast<float>(std::abs(board->first - number));
		// A shared outline costs 4 next door and 1 four levels away; a rectangle costs an eighth
		// of that.
		if (board->second.outline == outline)
			cost += nearness * (IsRectangle(outline) ? 0.5f : 4);
		if (!motif.empty() && motif == LeadingMotif(board->second.written.drawn))
			cost += nearness * 1.5f;
	}
	return cost;
}

bool Gallery::Admits(const WrittenLevel& written) const
{
	const int number = written.level.LevelNumber;
	const Area outline = OutlineOf(written.level);
	// For an outline not seen yet the brackets give 0. The 24th other board in the block is the
	// last.
	if (!IsRectangle(outline) && OutlineCounts(number)[outline] >= MostOfOneOutline)
		return false;
	return std::ranges::none_of(boards, [&](const auto& entry) {
		const auto& [other, board] = entry;
		// Boards of very different sizes are not worth a closer look.
		if (other == number || std::abs(board.outline.Count() - outline.Count()) > outline.Count() / 9)
			return false;
		// Likeness counts against direct neighbours only, near copies against each board of
		// similar size.
		return (std::abs(other - number) == 1 && AreAlike(written.level, board.written.level)) ||
		    IsNearCopy(written.level, board.written.level);
	});
}
