#pragma once

// Lays a level out on the board: tiles and rim, every piece, obstacle, cover and monster that the level names.

class MainGamePlay;
struct DropLocation;

class BoardBuilder
{
public:
	explicit BoardBuilder(MainGamePlay& board) : board(board) {}

	// All at once.
	void Build();

private:
	void LayTiles();
	void LayRim(int column, int row);
	void PlaceNamed(const DropLocation& placement);
	void DecodeLayers(int column, int row);
	bool AddLayer(int number, int column, int row);
	void AddExit(int column, int row, int arrowRow);
	bool HasTile(int column, int row) const;
	bool IsPassage(int column, int row) const;
	bool IsInside(int column, int row) const;
	bool IsLoneHole(int column, int row) const;

	MainGamePlay& board;
};
