#pragma once

class MainGamePlay;

// Lays a level out on the board: tiles and rim, every piece, obstacle, cover and monster that the level names.
void BuildBoard(MainGamePlay& board);
