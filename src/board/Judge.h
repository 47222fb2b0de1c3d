#pragma once

// Looks at a resting board and decides how the level goes on: a bomb goes off, moves are offered, the pieces are dealt
// anew, or the player may move.

#include <optional>
#include <utility>

class MainGamePlay;

class Judge
{
public:
	explicit Judge(MainGamePlay& board) : board(board) {}

	// Once a frame. It thinks again only when something has changed since the last time.
	void Step();
	// Something that it looks at has changed, though no cell has.
	void Changed() { ++changes; }
	void PlayerHasMoved();
	// Nothing is under way, there is a move, and the player has let half a second go by.
	bool IsPlayerAwaited() const;

private:
	MainGamePlay& board;
	unsigned changes = 0;
	std::optional<std::pair<unsigned, unsigned>> last; // what it saw: the version of the level, and the changes
	int fruitlessDeals = 0;
	bool hasMove = true;
	float pause = 0; // since the player's last move
};
