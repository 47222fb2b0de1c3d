#pragma once

// The gifts along the road: things for passing the last level of a page of the map, and a free turn at the lucky wheel
// for coming to some other levels. A win notes the gift in the same frame in which it is recorded. There it waits until
// it is taken, once. So nothing waits for whoever has come by in another way, or before there were gifts.

#include "economy/rewards/Award.h"

namespace PageGifts {

// What passing that level brings; empty if it has no things.
Award Of(int level);
// Coming to it brings a free turn.
bool BringsTurn(int level);

// The level has been passed.
void Win(int level);
// It has been won there and not taken.
bool IsWaiting(int level);
std::vector<int> Waiting();
// Waiting, or still to be won.
bool IsLeft(int level);

// Stores the claim and grants the things; empty if none wait there.
Award Take(int level);
bool HasTurn();
// Stores that a free turn is taken; false if none waits.
bool TakeTurn();

} // namespace PageGifts
