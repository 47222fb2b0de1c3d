#pragma once

// A level in play: the live model of its cells. The board, the obstacles and the pieces write what happens into it;
// everybody asks it what stands where.
//
// A cell off the board never fails: each question says what it answers there, and writers ignore it.

#include "engine/core/Ref.h"
#include "level/LevelDesign.h"
#include "level/Match.h"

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
class Transmit;

// What lies over a cell and its piece: a reinforcement, a curtain, or one under the other.
struct Cover
{
	int strength = 0; // the hits that the reinforcement was made for; 0 = none
	bool isCurtain = false;
};

class Level : public LevelDesign
{
public:
	explicit Level(LevelDesign design);

	const int FruitsAtStart = Fruits(); // the map forgets them as soon as the board is built

	// ---- What play changes ----
	int BananaLeft = BananaCount; // fruits still to be brought onto the board
	int BananaLeftAll = 0;        // fruits that the goal still waits for
	int TimeBonusLeft = TimeBonusInterval;
	int MovesLeft = 0;       // when the level was won
	int PuzzleTiles = 0;     // to be turned upright
	int PuzzleLeft = 0;      // so many of them still lie askew
	int LeavesSpreadNum = 0; // cells that spreading leaves have covered so far

	// What stands on the board. Objects clear their own entries when they go.
	Grid<Ref<Block>> BlockMap{Columns, Rows};
	Grid<Ref<Block>> BlockMapTop{Columns, Rows}; // above BlockMap: curtains and other covers
	Grid<Ref<FlyingMonster>> GhostMap{Columns, Rows};
	Grid<Ref<IceCubeController>> LeaveMap{Columns, Rows};
	Grid<char> LeavesSpreadMap{Columns, Rows};
	Grid<Ref<DinosaurController>> PenguinMap{Columns, Rows}; // at the figure's lowest column and row only
	Grid<char> PenguinCoverMap{Columns, Rows};

	std::vector<Ref<Transmit>> teleporters;
	std::vector<Ref<Collector>> curtains;
	std::vector<Ref<Collector>> rocketguns;
	std::vector<Ref<CandyboyDownController>> ArrowEffects;
	std::vector<Ref<TorchBlock>> torches;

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
	// Once, when everything stands: ties teleporters to their partners.
	void InitLevel();

	// Raised by every change that could matter to a remembered answer (a hint, a match): writers raise it themselves,
	// pieces call Touch() when they move, change or go.
	unsigned Version() const { return version; }
	void Touch() { ++version; }

	// ---- What stands in a cell (off the board: nothing, or the value noted) ----
	bool IsOnBoard(int column, int row) const { return Map.Has(column, row); }
	// The piece whose cell it is, wherever it is drawn: a falling one belongs to the cell that it falls into. What
	// strikes a cell asks PlayPoolFactory::GetJewelAtLocation for the one that is seen there. force: also under the
	// covers that hide a piece from matches.
	CandyController* GetJewel(int column, int row, bool force = false) const;
	Block* GetBlockAtLocation(int column, int row) const; // the upper one, if there are two
	FlyingMonster* GetGhostAtLocation(int column, int row) const;
	IceCubeController* GetLeavesAtLocation(int column, int row) const;
	DinosaurController* GetPenguinAtLocation(int column, int row) const;
	bool GetPenguinCoverAtLocation(int column, int row) const; // one lies buried here; false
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
	// special pieces: free ones, and others only where there are too few. The second marks its pieces as targets, so
	// that nobody else chooses them.
	std::vector<CandyController*> GetRandomNonePowerUpJewelList(int number) const;
	std::vector<CandyController*> GetRandomNonePowerUpJewelList2(int number, std::string_view outColor) const;

	// ---- Spreading leaves ----
	bool TakesSpreadingLeaves(int column, int row) const;      // more of them may be added here
	bool GetLeavesSpreadAtLocation(int column, int row) const; // they lie here
	// The same, but true where there is no cell, and everywhere on a level without any.
	bool GetLeavesSpreadAtLocationOne(int column, int row) const;
	bool GetLeavesSpreadCanMove(int column, int row) const; // they lie here, and no obstacle on them
	// In reach of a bomb; true on a level without any.
	bool GetLeavesSpreadAtLocationBomb(int column, int row, bool big) const;

	// ---- Goals ----
	// As its counter shows it, without a name if the level has fewer. Spreading leaves count the cells still to cover.
	Goal GoalAt(std::size_t slot) const;
	bool StillAsksFor(std::string_view goal) const;
	bool IsWaitedFor(std::string_view goal) const; // by a goal, a curtain or a gun
	bool IsPuzzleSolved(int puzzle) const;         // 1 to 4; true without tiles
	int GetMapContainsPuzzle() const;              // tiles still unsolved
	void RevealPuzzles(int puzzle);
	bool MapContainsBlocks() const;  // a goal still waits for something
	bool GoalsMet() const;           // won, as far as the board is concerned
	bool TakesFruit(int most) const; // one may come now, if no more than `most` lie on the board
	// A goal item was collected: the first curtain and the first open gun that wait for it each count it at once. An
	// icon must fly to them and call their UpdateShowNum.
	std::vector<Collector*> CurtainsCollect(std::string_view goal);

	// ---- How pieces fall ----
	bool AllowSideMove(int column, int row) const;         // nothing will fall into this empty cell from above
	float GetJewelMoveDistance(int column, int row) const; // how far a falling piece has come into this cell

	// ---- Matches and moves ----
	MatchList FindAllMatches() const;
	// The one match to play now; empty if nothing matches. After a swap, with its two pieces: the special piece lands
	// on one of them.
	Match FindBestMatch(const CandyController* moved = nullptr, const CandyController* partner = nullptr) const;
	bool MayBeSwapped(const CandyController& piece) const; // nothing holds it; a rope beside it may still be in the way
	// Whether a swap lines up three, or brings two special pieces together. One that makes only a square is allowed,
	// but not looked for: if there is nothing else, the pieces are dealt anew.
	bool HasMove() const;
	bool IsMove(const CandyController& piece, const CandyController& partner) const; // swapping them makes something
	Match GetHintList() const; // a good move, chosen with a little chance; empty if there is none
	// A butterfly and a special piece that may change places. The two searches above pass such a pair over.
	Match FindButterflyPair() const;
	std::vector<CandyController*> GetNeighbors(int column, int row, bool cross) const; // the pieces around a cell

private:
	struct Board; // what matches and moves are looked for on, see Matching.h
	Grid<Ref<Transmit>> teleporterMap{Columns, Rows};
	struct Ropes
	{
		bool above = false;
		bool right = false;
	};
	Grid<Ropes> ropes{Columns, Rows};
	unsigned version = 0;
};
