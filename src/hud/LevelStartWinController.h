#pragma once

// Boosters that come into a level, at its start or bought on the way: they are presented in the middle, and then each
// flies to where it works, a piece of the board or the counter of the moves.

#include "board/PlayHost.h"
#include "engine/core/Component.h"

#include <vector>

class LevelStartWinController : public Component
{
public:
	float WaitToFlyTime = 2;
	float BeginItemTime2 = 1; // of the flight
	std::vector<Ref<Object>> Items;

	// Ends when they have arrived.
	static Routine Show(std::vector<Gift> gifts);

private:
	void Present(const std::vector<Gift>& gifts) const;
	void LetFly(const std::vector<Gift>& gifts) const;
};
