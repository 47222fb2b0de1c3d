#pragma once

// The board that is being played and its level, for what is only there while there is one.

#include "board/MainGamePlay.h"

inline MainGamePlay& Board()
{
	return *MainGamePlay::current;
}

inline Level& TheLevel()
{
	return *MainGamePlay::current->level;
}
