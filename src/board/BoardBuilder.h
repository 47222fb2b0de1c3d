#pragma once

// Lays a level out on the board: tiles and rim, every piece, obstacle, cover and monster that the level names.

#include <vector>

class MainGamePlay;
struct DropLocation;

class BoardBuilder
{
public:
	explicit BoardBuilder(MainGamePlay& board) : board(board) {}

	// All at once.
	void Build();

private:
	void AddExits();
	void AddExit(int column, int row, int arrowRow);
	void AddDroppers();
	void AddCrocodiles();
	void AddRopes(const std::vector<DropLocation>& places, bool horizontal);
	void AddGuns();
	void PlaceNamed(const DropLocation& placement);
	void DecodeLayers(int column, int row);
	bool AddLayer(int number, int column, int row);

	MainGamePlay& board;
};
