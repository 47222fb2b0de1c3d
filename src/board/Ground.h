#pragma once

class MainGamePlay;

// The tiles under the pieces and the rim around them, also around a curtain that hangs beyond the cells: they are laid
// anew when it opens. Only the eye needs them.
void LayGround(const MainGamePlay& board);
