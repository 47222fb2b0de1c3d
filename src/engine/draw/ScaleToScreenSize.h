#pragma once

// Stretches a sprite over all that the camera sees, whatever the screen's shape; offered.

#include "engine/core/Component.h"

class ScaleToScreenSize : public Component
{
public:
	void Update() override;
};
