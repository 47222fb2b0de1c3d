#pragma once

// The arrow under a cell where fruits leave the board.

#include "engine/core/Component.h"

class CandyboyDownController : public Component
{
public:
	int column = -1;
	int row = -1;
};
