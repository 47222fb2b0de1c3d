#pragma once

// What a level is before anybody plays it. The catalogue gives it out, and Level plays a copy of it.

#include "level/Cell.h"
#include "level/Grid.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

constexpr int LargestBoard = 10; // columns and rows

// One entry of a level's lists of cells. Plain cells have level 1 and an empty name; for leaves the level is their
// strength, for placements the name says what stands there. A bare entry has level 0.
struct DropLocation
{
	int column = 0;
	int row = 0;
	int level = 1;
	std::string dropName;
	std::string target; // of a placement: what opens a curtain, and how many of them; or how something else stands
	int count = 0;
	bool operator==(const DropLocation&) const = default;
};

enum class GunDirection
{
	Up,
	Down,
	Left,
	Right
};

// What a rocket gun collects, and where it shoots.
struct SC
{
	int column = 0;
	int row = 0;
	std::string prefab;     // item name of the gun, such as "RG_Y"; may be empty
	std::string targetName; // colour or goal name that it collects
	int targetNum = 0;      // how many, before it fires
	GunDirection direction = GunDirection::Up;
	bool show = false; // the board makes the gun itself; else these are the settings of a gun in the map
	bool operator==(const SC&) const = default;
};

// A cell that gives out a fixed sequence of items instead of chance pieces, each kind at most so many times a level.
struct DropperLocation
{
	int column = 0;
	int row = 0;
	bool isShow = false;       // a dropper with its icons is drawn one cell above
	std::vector<int> dropList; // cell codes, given out in turn
	struct Limit
	{
		int group = 0; // CellCode::group
		int most = 0;
		int given = 0;
		bool operator==(const Limit&) const = default;
	};
	std::vector<Limit> dropMax;
	int dropIndex = 0;

	// The code to give out now. fruitAllowed: whether the level still takes a fruit (see Level::TakesFruit).
	int DropperUpdate(bool fruitAllowed);
	bool operator==(const DropperLocation&) const = default;
};

struct LevelDesign
{
	LevelDesign() = default;
	LevelDesign(int columns, int rows)
	    : Columns(columns), Rows(rows), Map(columns, rows, 1), MapTop(columns, rows), MapDown(columns, rows)
	{}

	int LevelNumber = 0;
	int Columns = 0;
	int Rows = 0;
	int RealColums = 9;  // cells that the camera frames, on a smaller board too; 0 = Columns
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
		int left = most; // always 0 for spreading leaves, so that flights serve the other goals first; see GoalAt
		bool operator==(const Goal&) const = default;
	};
	std::vector<Goal> Goals;

	// New pieces: every n-th is special; 0 or less = never.
	int BombDropInterval = -1;
	int BombPhase = 20; // the count-down that a bomb starts with
	int TimeBonusInterval = 0;
	int ButterflyDropInterval = -1;
	int LilipadDropInterval = -1;
	int LilipadDropLevel = 1; // the hits that they take
	int LilipadDropMax = -1;  // in the whole level; -1 = no limit
	std::vector<int> LilipadDropColumn =
	    std::vector<int>(LargestBoard, 1); // 1 = may drop here; may be shorter than the board
	int GiftboxDropInterval = -1;
	int GiftboxDropType = 1;
	int GiftboxDropLevel = 1; // the hits that they take

	int BananaCount = 0;   // fruits that the level asks for
	int BananaHaveMax = 1; // the most on the board at one time

	std::array<int, 4> PuzzleType = {-1, -1, -1, -1}; // the picture of each puzzle; -1 = none
	std::array<int, 4> PuzzleLock = {};               // of its tiles: 1 chain, 2 chain lock
	std::array<int, 4> PuzzleDegree = {};             // how much further its tiles are turned at the start
	bool PuzzleHide = false;                          // the puzzles are a goal

	int SwitchLock = 0;   // lock of the torch switches: 1 chain, 2 chain lock
	float LaserRatio = 1; // how fast the energy bar fills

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

	int GetGridLength() const { return Columns > Rows ? Columns : Rows; }
	// The board's cells, diagonal by diagonal from the lower left corner up: so they are filled.
	std::vector<std::vector<Cell>> Diagonals() const;
	bool AsksFor(std::string_view goal) const;
	bool AsksForPuzzles() const { return PuzzleHide && PuzzleType[0] >= 0; }
	// That must leave the board: those that it asks for, else those that lie there uncounted.
	int Fruits() const;
	// Boosters for the start need some.
	bool BeginsWithPlainPieces() const;
};

constexpr int MostScore = 999'999; // as it is kept

// Every win has at least one.
constexpr int StarsFor(int score, int twoStars, int threeStars)
{
	return score >= threeStars ? 3 : score >= twoStars ? 2 : 1;
}
