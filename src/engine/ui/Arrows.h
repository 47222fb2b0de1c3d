#pragma once

#include "engine/core/Vec.h"

namespace Input {

// The arrow keys that are held: -1, 0 or 1 to the right and upwards. The game needs none; developers' tools do.
Vec2 Arrows();

} // namespace Input
