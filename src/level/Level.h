#pragma once

// One level: first its definition, as the catalogue gives it out, and then, while it is played, the live model of its
// cells. The board, the obstacles and the pieces write what happens into it; everybody asks it what stands where.
//
// Cells are [column, row]; row 0 is the bottom row. A cell off the board never fails: each question says what it
// answers there, and writers ignore it. Nothing in a record is shared: each play gets a fresh one and throws it away.

#include "engine/core/Ref.h"
#include "engine/core/Vec.h"
#include "level/Grid.h"
#include "level/Match.h"

#include <cmath>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Block;
class CandyController;
class CandyboyDownController;
class Collector;
class DinosaurController;
class FlyingMonster;
class IceCubeController;
class TorchBlock;
class TorchSwitchBlock;
class Transmit;

struct Cell
{
	int Column = 0;
	int Row = 0;
	bool operator==(const Cell&) const = default;
};

// Where the middle of a cell lies on the board, which has one unit a cell.
inline Vec3 PlaceOf(int column, int row, float depth = 0)
{
	return {static_cast<float>(column), static_cast<float>(row), depth};
}
// The cell at that place; there need not be one on the board.
inline Cell CellAt(Vec2 place)
{
	return {static_cast<int>(std::floor(place.x + 0.5f)), static_cast<int>(std::floor(place.y + 0.5f))};
}

// One entry of a level's lists of cells. Plain cells have level 1 and an empty name; for leaves the level is their
// strength, for placements the name says what stands there. A bare entry has level 0 and no name at all.
struct DropLocation
{
	int column = 0;
	int row = 0;
	int level = 1;
	std::optional<std::string> dropName = "";
	bool operator==(const DropLocation&) const = default;
};

// What a rocket gun collects, and where it shoots.
struct SC
{
	int column = 0;
	int row = 0;
	std::string prefab;     // item name of the gun, such as "RG_Y"; may be empty
	std::string targetName; // colour or goal name that it collects
	int targetNum = 0;      // how many, before it fires
	int direction = 0;      // 1 up, 2 down, 3 left, 4 right
	int show = 0;           // 1: the board makes the gun itself; else these are the settings of a gun in the map
	bool operator==(const SC&) const = default;
};

// A cell that gives out a fixed sequence of items instead of chance pieces, each kind at most so many times a level.
struct DropperLocation
{
	int column = 0;
	int row = 0;
	int isShow = 0;            // 1: a dropper with its icons is drawn one cell above
	std::vector<int> dropList; // cell codes, given out in turn
	std::vector<int> dropMax;  // pairs: the code that names a group (CellCode::group), the most items of that group

	int dropIndex = 0;
	std::vector<int> dropNumList; // given out so far, one count for each pair of dropMax

	// The code to give out now. fruitAllowed: whether the level still takes a fruit (see Level::TakesFruit).
	int DropperUpdate(bool fruitAllowed);
};

// What lies over a cell and its piece: a reinforcement, a curtain, or one under the other.
struct Cover
{
	int strength = 0; // the hits that the reinforcement was made for; 0 = none
	bool isCurtain = false;
};

// The origin cell of the buried figure that covers a cell.
struct PenguinLocation
{
	int column = 0;
	int row = 0;
	int isSet = 0;
	bool operator==(const PenguinLocation&) const = default;
};

class Level
{
public:
	Level();
	Level(int columns, int rows);
	// With so many members these are long, and so they are compiled once.
	Level(const Level& other);
	Level(Level&& other) noexcept;
	Level& operator=(const Level& other);
	Level& operator=(Level&& other) noexcept;
	~Level();

	// Once the definition stands: empty layers of the board's size for the objects of a new play.
	void MakeLayers();

	// ---- The definition ----
	int LevelNumber = 0;
	int Columns = 0;
	int Rows = 0;
	int RealColums = 9;  // cells that the camera frames; 0 = Columns
	float FixColums = 0; // offsets of the camera, in cells
	float FixRow = 0;
	int DifficultyLevelGrade = 0; // 0 to 2
	bool ShowHint = false;        // has a lesson, given until it is won

	// What each cell holds (Map), what lies over it (MapTop; 1 or more locks the cell) and under its piece (MapDown).
	// In Map, 0 is no cell and -2 a gap that pieces fall through.
	Grid<int> Map;
	Grid<int> MapTop;
	Grid<int> MapDown;
	bool PreSpawnLevel = true; // cells that start with a cover get a piece as well

	int JewelTypes = 4; // how many of Colors are in play
	std::vector<std::string> Colors = {"blue", "green", "red", "yellow", "white", "pink"};

	int MaxMoves = 20;
	int TimeLimit = 0; // seconds; 0 = the level is limited by moves
	int TargetScore = 0;
	int Score2Star = 1500;
	int Score3Star = 3000;
	// What it asks for beside fruit and puzzles, at most three; a counter shows each.
	struct Goal
	{
		std::string name;
		int most = 0;
		int left = most; // of spreading leaves GoalAt knows it
		bool operator==(const Goal&) const = default;
	};
	std::vector<Goal> Goals;

	// New pieces: every n-th is special; 0 or less = never.
	int BombDropInterval = -1;
	int BombPhase = 20; // the count-down that a bomb starts with
	int TimeBonusInterval = 0;
	int ButterflyDropInterval = -1;
	int LilipadDropInterval = -1;
	int LilipadDropLevel = 1;
	int LilipadDropMax = -1;                                      // in the whole level; -1 = no limit
	std::vector<int> LilipadDropColumn = std::vector<int>(10, 1); // 1 = may drop here; may be shorter than the board
	int GiftboxDropInterval = -1;
	int GiftboxDropType = 1;
	int GiftboxDropLevel = 1;

	int BananaCount = 0;   // fruits that the level asks for
	int BananaHaveMax = 1; // the most on the board at one time

	// Puzzles 1 to 4: picture (-1 = none), lock of the tiles (1 chain, 2 chain lock) and turn.
	int PuzzleType = -1, PuzzleLock = 0, PuzzleDegree = 0;
	int PuzzleType2 = -1, PuzzleLock2 = 0, PuzzleDegree2 = 0;
	int PuzzleType3 = -1, PuzzleLock3 = 0, PuzzleDegree3 = 0;
	int PuzzleType4 = -1, PuzzleLock4 = 0, PuzzleDegree4 = 0;
	bool PuzzleHide = false; // the puzzles are a goal

	int SwitchLock = 0; // lock of the torch switches: 1 chain, 2 chain lock
	float LaserRatio = 1;

	std::vector<DropLocation> DropLocations; // where new pieces enter below the top row
	std::vector<DropLocation> HorizontalRopes;
	std::vector<DropLocation> VerticalRopes;
	std::vector<DropLocation> Chrocodiles;
	std::vector<DropLocation> FruitDrop; // where fruits leave the board
	std::vector<DropLocation> LeavesSpreadDrop;
	std::vector<DropLocation> LeavesDrop;
	std::vector<DropLocation> AllDrop; // named placements
	std::vector<SC> SuperCell;
	std::vector<DropperLocation> DropperLocations;

	// Boosters for the start need some.
	bool BeginsWithPlainPieces() const;

	// ---- What play changes ----
	int BananaLeft = 0;    // fruits still to be brought onto the board
	int BananaLeftAll = 0; // fruits that the goal still waits for
	int TimeBonusLeft = 0;
	int MovesLeft = 0; // when the level was won
	int PuzzleLeft = 0;
	bool BananaTargetOpen = false;
	bool PuzzleTargetOpen = false;
	int LeavesSpreadNum = 0; // cells that spreading leaves have covered so far

	// What stands on the board. Objects clear their own entries when they go.
	Grid<Ref<Block>> BlockMap;
	Grid<Ref<Block>> BlockMapTop; // above BlockMap: curtains and other covers
	Grid<Ref<FlyingMonster>> GhostMap;
	Grid<Ref<IceCubeController>> LeaveMap;
	Grid<char> LeavesSpreadMap;
	Grid<Ref<DinosaurController>> PenguinMap; // at the figure's lowest column and row only
	Grid<PenguinLocation> PenguinCoverMap;

	std::vector<Ref<Transmit>> teleporters;
	std::vector<Ref<Collector>> curtains;
	std::vector<Ref<Collector>> rocketguns;
	std::vector<Ref<CandyboyDownController>> ArrowEffects;
	std::vector<Ref<TorchBlock>> torches;
	std::vector<Ref<TorchSwitchBlock>> torchSwitches;

	// ---- Writing ----
	void SetBlockLocation(Block* block, int column, int row);
	void SetBlockMapTopLocation(Block* block, int column, int row);
	void SetGhostLocation(FlyingMonster* ghost, int column, int row);
	void SetLeavesLocation(IceCubeController* leaf, int column, int row);
	void SetLeavesAtLocationNull(int column, int row);
	void SetLeavesSpreadLocation(bool have, int column, int row);
	void SetPenguinLocation(DinosaurController* penguin, int column, int row, int width, int height);
	void SetLevelMapCodeAtLocation(int code, int column, int row);
	void SetTopMapCodeAtLocation(int code, int column, int row);
	void SetCurtainLocation(bool have, int column, int row); // a reinforcement stays, under it and after it

	void AddTeleporter(Transmit* teleporter); // hides a fruit arrow in its cell
	void AddCurtain(Collector* curtain);
	void AddSuperCell(Collector* rocketgun);
	void AddArrowEffect(CandyboyDownController* arrow);
	void AddTorch(TorchBlock* torch);
	void AddTorchSwitch(TorchSwitchBlock* torchSwitch);
	// Once, when everything stands: ties teleporters to their partners and switches to their torches.
	void InitLevel();

	// Raised by every change that could matter to a remembered answer (a hint, a match): writers raise it themselves,
	// pieces call Touch() when they move, change or go.
	unsigned Version() const { return version; }
	void Touch() { ++version; }

	// ---- What stands in a cell (off the board: nothing, or the value noted) ----
	bool IsOnBoard(int column, int row) const { return Map.Has(column, row); }
	int GetGridLength() const { return Columns > Rows ? Columns : Rows; }
	// force: also under the covers that hide a piece from matches.
	CandyController* GetJewel(int column, int row, bool force = false) const;
	Block* GetBlockAtLocation(int column, int row) const; // the upper one, if there are two
	FlyingMonster* GetGhostAtLocation(int column, int row) const;
	IceCubeController* GetLeavesAtLocation(int column, int row) const;
	DinosaurController* GetPenguinAtLocation(int column, int row) const;
	PenguinLocation GetPenguinCoverAtLocation(int column, int row) const;
	Cover CoverAt(int column, int row) const;
	int GetTopReinforceLevel(int column, int row) const;      // 0
	bool GetTopReinforceLevelBool(int column, int row) const; // false
	int GetDownReinforceLevel(int column, int row) const;     // 0
	int GetLevelMapItemAtLocation(int column, int row) const; // a teleporter's code goes before the map's; 0
	int GetLevelMapCodeAtLocation(int column, int row) const; // -1
	bool IsNullCell(int column, int row) const;               // true
	bool IsCellLocked(int column, int row) const;             // a piece here can't be moved; true
	bool HoldsPieces(int column, int row) const;              // a cell where pieces can be at all; false
	bool IsCellEmpty(int column, int row) const;              // and a piece may enter now; false

	Transmit* GetTeleporterAtLocation(int column, int row) const;
	CandyboyDownController* GetBananaAtLocation(int column, int row) const;
	TorchBlock* GetTorchByCode(int code) const;
	bool TeleportersLanded() const; // no teleporter is about to move a piece
	// A rope in this cell: a horizontal one closes its upper edge, a vertical one its right edge.
	bool HasRope(int column, int row, bool horizontal) const;

	// ---- Cells around a cell, in random order ----
	std::vector<Cell> GetNeighborCells(int column, int row, bool cross) const;
	std::vector<Cell> GetNeighborCellsBomb(int column, int row, bool big) const;
	std::vector<Cell> GetBigNeighborCells(int column, int row) const; // around the 2 x 2 block above and right of it
	static void ShuffleNeighbors(std::vector<Cell>& neighbors);

	// ---- A piece by chance; nothing if there is none. "NonePowerUp" are those that are CandyController::IsPlain. ----
	std::string GetRandomJewelColor() const;
	CandyController* GetRandomNonePowerUpJewel() const;
	CandyController* GetRandomNonePowerUpJewelWithoutChain() const; // a free one
	CandyController* GetRandomPowerUpJewel() const;
	// `number` entries, spread over the board; missing ones at the end are null. The first list is for what makes
	// special pieces: free ones, and others only where there are too few.
	std::vector<CandyController*> GetRandomNonePowerUpJewelList(int number) const;
	std::vector<CandyController*> GetRandomNonePowerUpJewelList2(int number, std::string_view outColor) const;

	// ---- Spreading leaves ----
	bool TakesSpreadingLeaves(int column, int row) const; // more of them may be added here
	bool CanLeavesSpreadAtLocation(int column, int row) const { return !TakesSpreadingLeaves(column, row); } // offered
	bool GetLeavesSpreadAtLocation(int column, int row) const;
	bool GetLeavesSpreadAtLocationOne(int column, int row) const;
	bool GetLeavesSpreadCanMove(int column, int row) const;
	bool GetLeavesSpreadAtLocationBomb(int column, int row, bool big) const;

	// ---- Goals ----
	// As its counter shows it, without a name if the level has fewer. Spreading leaves count the cells still to cover.
	Goal GoalAt(std::size_t slot) const;
	bool AsksFor(std::string_view goal) const;
	bool StillAsksFor(std::string_view goal) const;
	bool IsWaitedFor(std::string_view goal) const; // by a goal, a curtain or a gun
	bool IsPuzzleSolved(int puzzle) const;         // 1 to 4; true without tiles
	int GetMapContainsPuzzle() const;              // tiles still unsolved
	void RevealPuzzles(int puzzle);
	bool MapContainsBlocks() const; // a goal still waits for something
	bool GoalsMet() const;          // won, as far as the board is concerned
	bool TakesFruit() const;        // a dropper may give out a fruit now
	// A goal item was collected: the first curtain and the first open gun that wait for it each count it at once. An
	// icon must fly to them and call their UpdateShowNum.
	std::vector<Collector*> CurtainsCollect(std::string_view goal);

	// ---- How pieces fall ----
	bool AllowSideMove(int column, int row) const; // nothing will fall into this empty cell from above
	float GetJewelVelocity(int column, int row) const;
	float GetJewelMoveDistance(int column, int row) const;

	// ---- Matches and moves ----
	MatchList FindAllMatches() const;
	// The one match to play now; empty if nothing matches. After a swap, with its two pieces: the special piece lands
	// on one of them.
	Match FindBestMatch(const CandyController* moved = nullptr, const CandyController* partner = nullptr) const;
	bool HasMove() const;
	bool IsMove(const CandyController& piece, const CandyController& partner) const; // swapping them makes something
	Match GetHintList() const; // a good move, chosen with a little chance; empty if there is none
	// A butterfly and a special piece that may change places. The two searches above pass such a pair over.
	Match FindButterflyPair() const;
	std::vector<CandyController*> GetNeighbors(int column, int row, bool cross) const; // the pieces around a cell

private:
	struct Board; // what matches and moves are looked for on, see Matching.h
	Grid<Ref<Transmit>> teleporterMap;
	Grid<char> ropes;
	unsigned version = 0;
};
