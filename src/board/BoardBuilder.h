#pragma once

// Lays a level out on the board: tiles and rim, every piece, obstacle, cover and monster that the level names. Later it
// deals the plain pieces anew, when no move is left or the player asks for it.

#include "engine/core/Routine.h"
#include "level/Level.h"

#include <array>
#include <functional>
#include <string>

class MainGamePlay;

class BoardBuilder
{
public:
	explicit BoardBuilder(MainGamePlay& board) : board(board) {}

	// All at once.
	void Build();
	// noMove: because there is none left, which the player is told. After several fruitless tries, or if no piece would
	// be dealt, the pieces get colours that make a move; false if that is impossible.
	bool DealAnew(bool noMove, int triesBefore = 0);
	// Gives up to three pieces one colour, so that one swap brings them into line. False if that is impossible.
	bool LayMove();

private:
	void LayTiles();
	void LayRim(int column, int row);
	void PlaceNamed(const DropLocation& placement);
	void DecodeLayers(int column, int row);
	bool AddLayer(int number, int column, int row);
	void AddExit(int column, int row, int arrowRow);
	// Diagonal by diagonal, from the lower left corner up.
	void Sweep(const std::function<void(int, int)>& visit) const;
	void VisitDiagonal(int diagonal, const std::function<void(int, int)>& visit) const;
	int Diagonals() const;
	Routine Deal(bool noMove);
	// What laying a move may take; each is tried only if the one before has failed all over the board.
	enum class Means
	{
		FreePieces,
		ChainedPieces,
		SpecialPieces, // also butterflies, darts, bombs and the like, which no deal touches; each keeps its kind
		AMatchAtOnce
	};
	using Line = std::array<Cell, 3>;
	bool HasPiecesToDeal() const;
	bool LayMove(Cell from, Cell way, Means means);
	bool Paint(const Line& line, std::string_view color, Means means);
	bool HasTile(int column, int row) const;
	bool IsPassage(int column, int row) const;
	bool IsInside(int column, int row) const;
	bool IsLoneHole(int column, int row) const;

	MainGamePlay& board;
};
