#pragma once

// On the board of a lost level, in the window at a level's end: another try, or none.

#include "engine/core/Component.h"

class LevelFailController : public Component
{
public:
	Ref<Object> InfiniteLifeObj;

	// Without a life, by way of the map.
	void PlayAgain();
	Routine GameQuit();

	void Start() override;
};
