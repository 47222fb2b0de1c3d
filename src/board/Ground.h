#pragma once

class MainGamePlay;

// The tiles under the pieces and the rim around them. Only the eye needs them.
void LayGround(const MainGamePlay& board);
