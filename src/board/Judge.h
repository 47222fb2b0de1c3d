#pragma once

// Looks at a resting board and decides how the level goes on: a bomb goes off, moves are offered, the pieces are dealt
// anew, or the player may move.

#include <optional>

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
	// Nothing is under way, a move is open to the player, and he has let half a second go by.
	bool IsPlayerAwaited() const;

private:
	struct Look
	{
		unsigned version; // of the level
		unsigned changes;
		bool operator==(const Look&) const = default;
	};

	MainGamePlay& board;
	unsigned changes = 0;
	std::optional<Look> last;
	int fruitlessDeals = 0;
	bool hasMove = true;
	float pause = 0; // of the player, since his last move
};
