/*
 * Keeps the grids of a board in play and answers what stands in a cell. Setters for cells go
 * through Write, which raises the version; questions fall back through ValueAt or check the board
 * before they index a grid. Locks, covers and spreading leaves are worked out from several grids
 * at once. Fruit arrows have to be added before a teleporter that shares their cell, and InitLevel
 * has to follow the last teleporter.
 */
#include "level/Level.h"

#include "engine/core/Object.h"
#include "engine/core/Random.h"
#include "level/CellCode.h"
#include "level/Machines.h"
#include "obstacles/fixtures/CandyboyDownController.h"
#include "obstacles/fixtures/DinosaurController.h"
#include "obstacles/fixtures/IceCubeController.h"
#include "obstacles/fixtures/Transmit.h"
#include "obstacles/monsters/FlyingMonster.h"

#include <algorithm>

namespace {

// In MapTop, added to the strength of what lies under the curtain.
constexpr int CurtainCode = 20;
constexpr int MostStrength = 5;

} // namespace

Level::Level(LevelDesign design) : LevelDesign(std::move(design))
{
	for (const DropLocation& rope : HorizontalRopes)
		if (ropes.Has(rope.column, rope.row))
			ropes(rope.column, rope.row).above = true;
	for (const DropLocation& rope : VerticalRopes)
		if (ropes.Has(rope.column, rope.row))
			ropes(rope.column, rope.row).right = true;
}

// The version rises even if the value is the same as before, but not for a cell off the board,
// where nothing changes.
template <class T, class Value>
static void Write(Grid<T>& layer, int column, int row, Value value, unsigned& version)
{
	if (!layer.Has(column, row))
		return;
	layer(column, row) = value;
	++version;
}

void Level::SetBlockLocation(Block* block, int column, int row)
{
	Write(BlockMap, column, row, block, version);
}
void Level::SetBlockMapTopLocation(Block* block, int column, int row)
{
	Write(BlockMapTop, column, row, block, version);
}
void Level::SetGhostLocation(FlyingMonster* ghost, int column, int row)
{
	Write(GhostMap, column, row, ghost, version);
}
void Level::SetLeavesLocation(IceCubeController* leaf, int column, int row)
{
	Write(LeaveMap, column, row, leaf, version);
}
void Level::SetLeavesAtLocationNull(int column, int row)
{
	SetLeavesLocation(nullptr, column, row);
}
void Level::SetLevelMapCodeAtLocation(int code, int column, int row)
{
	Write(Map, column, row, code, version);
}
void Level::SetTopMapCodeAtLocation(int code, int column, int row)
{
	Write(MapTop, column, row, code, version);
}

// Writes only on a real change, so that a second call can't add CurtainCode twice. Strength 3
// becomes 23 with a curtain and 3 again without it.
void Level::SetCurtainLocation(bool have, int column, int row)
{
	if (const Cover cover = CoverAt(column, row); cover.isCurtain != have)
		SetTopMapCodeAtLocation(cover.strength + (have ? CurtainCode : 0), column, row);
}

void Level::SetLeavesSpreadLocation(bool have, int column, int row)
{
	if (IsOnBoard(column, row))
		++LeavesSpreadNum;
	Write(LeavesSpreadMap, column, row, have, version);
}

void Level::SetPenguinLocation(DinosaurController* penguin, int column, int row, int width, int height)
{
	Write(PenguinMap, column, row, penguin, version);
	// The figure is noted in one cell, but its cover in each: 2 wide and 3 high at column 1, row
	// 4, it marks columns 1 to 2 and rows 4 to 6.
	if (IsOnBoard(column, row))
		for (int c = column; c < column + width; c++)
			for (int r = row; r < row + height; r++)
				Write(PenguinCoverMap, c, r, true, version);
}

void Level::AddTeleporter(Transmit* teleporter)
{
	teleporters.push_back(teleporter);
	// The first teleporter in a cell keeps its place in the map; a later one there is found only
	// through the list, as InitLevel does.
	if (!GetTeleporterAtLocation(teleporter->Column, teleporter->Row))
		Write(teleporterMap, teleporter->Column, teleporter->Row, teleporter, version);
	// Looks among the arrows added so far; one that comes after its teleporter isn't hidden here.
	if (CandyboyDownController* arrow = GetBananaAtLocation(teleporter->Column, teleporter->Row))
		arrow->object->SetActive(false);
}

void Level::AddCurtain(Collector* curtain)
{
	curtains.push_back(curtain);
}
void Level::AddSuperCell(Collector* rocketgun)
{
	rocketguns.push_back(rocketgun);
}
void Level::AddArrowEffect(CandyboyDownController* arrow)
{
	ArrowEffects.push_back(arrow);
}
void Level::AddTorch(TorchBlock* torch)
{
	torches.push_back(torch);
}

// The link runs from the exit back to its entrance: of codes 3 and 4, the teleporter with 4 gets
// the one with 3 as its target. Codes 4 and 5 make no pair.
void Level::InitLevel()
{
	// An entrance has an odd code, and its exit the next one.
	for (const Ref<Transmit>& entrance : teleporters)
		for (const Ref<Transmit>& exit : teleporters)
			if (entrance && exit && entrance->Code > 0 && entrance->Code % 2 == 1 && exit->Code == entrance->Code + 1)
				exit->target = entrance;
}

Block* Level::GetBlockAtLocation(int column, int row) const
{
	if (!IsOnBoard(column, row))
		return nullptr;
	Block* top = BlockMapTop(column, row);
	return top ? top : BlockMap(column, row).Get();
}

template <class T>
static T ValueAt(const Grid<T>& layer, int column, int row, T otherwise)
{
	return layer.Has(column, row) ? layer(column, row) : otherwise;
}

FlyingMonster* Level::GetGhostAtLocation(int column, int row) const
{
	return ValueAt(GhostMap, column, row, {});
}
IceCubeController* Level::GetLeavesAtLocation(int column, int row) const
{
	return ValueAt(LeaveMap, column, row, {});
}
DinosaurController* Level::GetPenguinAtLocation(int column, int row) const
{
	return ValueAt(PenguinMap, column, row, {});
}
bool Level::GetPenguinCoverAtLocation(int column, int row) const
{
	return PenguinCoverMap.Has(column, row) && PenguinCoverMap(column, row);
}
// Takes apart what SetCurtainLocation puts together: 23 is a curtain over strength 3, 20 a curtain
// over nothing. A strength above MostStrength reads as none, so 7 gives 0, though IsCellLocked
// still finds that cell locked.
Cover Level::CoverAt(int column, int row) const
{
	const int code = GetTopReinforceLevel(column, row);
	const bool isCurtain = code >= CurtainCode;
	const int strength = isCurtain ? code - CurtainCode : code;
	return {strength <= MostStrength ? strength : 0, isCurtain};
}
int Level::GetTopReinforceLevel(int column, int row) const
{
	return ValueAt(MapTop, column, row, 0);
}
bool Level::GetTopReinforceLevelBool(int column, int row) const
{
	return GetTopReinforceLevel(column, row) > 0;
}
int Level::GetDownReinforceLevel(int column, int row) const
{
	return ValueAt(MapDown, column, row, 0);
}
int Level::GetLevelMapCodeAtLocation(int column, int row) const
{
	return ValueAt(Map, column, row, -1);
}
Transmit* Level::GetTeleporterAtLocation(int column, int row) const
{
	return ValueAt(teleporterMap, column, row, {});
}

int Level::GetLevelMapItemAtLocation(int column, int row) const
{
	const Transmit* teleporter = GetTeleporterAtLocation(column, row);
	return teleporter ? teleporter->Code : ValueAt(Map, column, row, 0);
}

// Off the board the code falls back to 0, no cell, which makes the answer true.
// TakesSpreadingLeaves relies on that: it indexes LeavesSpreadMap only after this has said false.
bool Level::IsNullCell(int column, int row) const
{
	const CellCode::Kind kind = CellCode::Of(ValueAt(Map, column, row, 0)).kind;
	return kind == CellCode::NoCell || kind == CellCode::Gap;
}

// MapTop is indexed directly, so the check of the board has to come first. A curtain locks as
// well, its code being at least 20.
bool Level::IsCellLocked(int column, int row) const
{
	if (!IsOnBoard(column, row) || GetGhostAtLocation(column, row) || MapTop(column, row) > 0)
		return true;
	return CellCode::Of(GetLevelMapItemAtLocation(column, row)).isHeld;
}

bool Level::HoldsPieces(int column, int row) const
{
	return IsOnBoard(column, row) && CellCode::Of(Map(column, row)).isOpen;
}

// An edge is kept with one of its two cells. The lower edge of column 2, row 3 is the upper one of
// row 2, and its left edge the right one of column 1.
bool Level::HasRope(int column, int row, bool horizontal) const
{
	const Ropes here = ValueAt(ropes, column, row, {});
	return horizontal ? here.above : here.right;
}

CandyboyDownController* Level::GetBananaAtLocation(int column, int row) const
{
	for (const Ref<CandyboyDownController>& arrow : ArrowEffects)
		if (arrow && arrow->column == column && arrow->row == row)
			return arrow;
	return nullptr;
}

TorchBlock* Level::GetTorchByCode(int code) const
{
	for (const Ref<TorchBlock>& torch : torches)
		if (torch && torch->Code == code)
			return torch;
	return nullptr;
}

// Leaves out cells off the board, but not gaps or empty cells. From the corner 0, 0 the first four
// steps yield 1, 0 and 0, 1, in random order.
template <std::size_t Size>
static std::vector<Cell> CellsAround(
    const Level& level, int column, int row, const Cell (&steps)[Size], std::size_t count = Size)
{
	std::vector<Cell> cells;
	for (std::size_t i = 0; i < count; i++)
		if (level.IsOnBoard(column + steps[i].Column, row + steps[i].Row))
			cells.push_back({column + steps[i].Column, row + steps[i].Row});
	Level::ShuffleNeighbors(cells);
	return cells;
}

// The cells next to one, those at its corners, and those two and three steps away.
static constexpr Cell stepsAround[] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1}, {-1, -1}, {-1, 1}, {1, 1}, {1, -1}, {0, 2},
    {0, -2}, {-2, 0}, {2, 0}, {3, 0}, {2, 1}, {2, -1}, {1, 2}, {1, -2}, {0, 3}, {0, -3}, {-1, 2}, {-1, -2}, {-2, 1},
    {-2, -1}, {-3, 0}};

std::vector<Cell> Level::GetNeighborCells(int column, int row, bool cross) const
{
	return CellsAround(*this, column, row, stepsAround, cross ? 8 : 4);
}

// The counts rest on the order of stepsAround: 4 sides, then 4 corners, which makes 12 with the
// straight steps of two, and 24 with those that are three moves away. The cell itself is never
// among them.
std::vector<Cell> Level::GetNeighborCellsBomb(int column, int row, bool big) const
{
	return CellsAround(*this, column, row, stepsAround, big ? 24 : 12);
}

// A square of 4 by 4 without its inner 4 cells, so 12 at most; from the corner 0, 0 only 5 are on
// the board.
std::vector<Cell> Level::GetBigNeighborCells(int column, int row) const
{
	static constexpr Cell steps[] = {
	    {-1, -1}, {-1, 0}, {-1, 1}, {-1, 2}, {0, -1}, {0, 2}, {1, -1}, {1, 2}, {2, -1}, {2, 2}, {2, 0}, {2, 1}};
	return CellsAround(*this, column, row, steps);
}

// None stays in its place.
void Level::ShuffleNeighbors(std::vector<Cell>& neighbors)
{
	// Works down from the end, so a cell swapped to i is not moved again. An empty list gives -1
	// and no round, because the cast comes before the subtraction.
	for (int i = static_cast<int>(neighbors.size()) - 1; i > 0; i--)
		std::swap(neighbors[static_cast<std::size_t>(i)],
		    neighbors[static_cast<std::size_t>(Random::Whole(0, i, "neighbours"))]);
}

bool Level::TakesSpreadingLeaves(int column, int row) const
{
	return LeavesSpreadNum > 0 && !IsNullCell(column, row) && !LeavesSpreadMap(column, row) &&
	    !GetGhostAtLocation(column, row) && !GetBlockAtLocation(column, row) && !GetLeavesAtLocation(column, row);
}

bool Level::GetLeavesSpreadAtLocation(int column, int row) const
{
	return LeavesSpreadNum > 0 && !IsNullCell(column, row) && LeavesSpreadMap(column, row);
}

bool Level::GetLeavesSpreadAtLocationOne(int column, int row) const
{
	return LeavesSpreadNum <= 0 || IsNullCell(column, row) || LeavesSpreadMap(column, row);
}

bool Level::GetLeavesSpreadCanMove(int column, int row) const
{
	if (!IsOnBoard(column, row) || !LeavesSpreadMap(column, row))
		return false;
	// A free piece is enough, even if a block is noted in its cell. Without one, the cell must be
	// clear of ghosts, blocks and leaves.
	if (GetJewel(column, row) && !IsCellLocked(column, row))
		return true;
	return Map(column, row) != 0 && !GetGhostAtLocation(column, row) && !GetBlockAtLocation(column, row) &&
	    !GetLeavesAtLocation(column, row);
}

bool Level::GetLeavesSpreadAtLocationBomb(int column, int row, bool big) const
{
	if (LeavesSpreadNum <= 0)
		return true;
	// The bomb's own cell isn't asked about. The list comes shuffled, so each call draws on
	// Random, though the order doesn't change the answer.
	return std::ranges::any_of(GetNeighborCellsBomb(column, row, big),
	    [this](const Cell cell) { return GetLeavesSpreadCanMove(cell.Column, cell.Row); });
}
