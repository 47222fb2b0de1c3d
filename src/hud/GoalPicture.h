#pragma once

// The picture of a level's goal is a thing that lies on its board, or comes there. Some goals have several looks: a
// level of purple ghosts shows a purple one, and one with a crowned penguin shows its crown.

#include "engine/draw/Sprite.h"

#include <string>
#include <string_view>

struct LevelDesign;

// Both are for a level whose board is not built yet: building it changes the codes of its cells.
Sprite GoalPicture(const LevelDesign& level, std::string_view goal);
// The key of a text that says how it is met on this board.
std::string GoalHint(const LevelDesign& level, std::string_view goal);
