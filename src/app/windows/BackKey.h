#pragma once

// Each screen has one. It hands the back key to the topmost window, and to the screen itself while no window is open.

#include "engine/core/Describe.h"

class BackKey : public Component
{
public:
	Signal WithoutWindow;

	void Update() override;
};
