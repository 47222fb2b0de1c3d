#pragma once

// Small boards on which obstacles and monsters meet by chance, as no level has them meet. Their goals ask for all there
// is of three kinds, so whatever is lost on the way without being counted shows at once.

#include "board/MainGamePlay.h"
#include "level/Level.h"

#include <string>

LevelDesign MixtureOf(unsigned seed);
// Once the board is built.
void AskForEverything(MainGamePlay& board);
// Empty if the board can still give all that its goals wait for.
std::string GoalOutOfReach(const MainGamePlay& board);
