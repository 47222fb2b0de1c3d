#pragma once

// The gifts for passing the last level of a page of the map. They are taken in their order, and the device remembers
// the last one.

#include "economy/rewards/Award.h"

namespace PageGifts {

// Empty if that level has none.
Award Of(int level);
// It has one, and neither that nor a later one has been taken.
bool IsLeft(int level);
// Stores the claim and grants it; empty if it is not left.
Award Take(int level);

} // namespace PageGifts
