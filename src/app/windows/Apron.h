#pragma once

// For a button below a window that comes and goes, such as the one for a video: while it is there, the panel reaches
// down around it. Nothing else in the window has to move.

#include "engine/core/Component.h"

class Apron : public Component
{
public:
	// A UI/Apron that stands before the button in its window.
	Ref<Object> Ground;

	void OnEnable() override;
	void OnDisable() override;
};
