#pragma once

// The eye on the scene's world. The first shown camera counts; its object's place is the middle of the screen.

#include "engine/core/Affine.h"
#include "engine/core/Component.h"

class Camera : public Component
{
public:
	// Half the height that it sees, in world units.
	float size = 5;
	// Tall screens see more height, so that at least this width is visible. 0 for no such rule.
	float width = 0;
	Color background = {0, 0, 0, 1};

	static Camera* Main();
	// Width by height of the screen.
	static float Aspect();
	// What can be seen of the world; without a camera its middle.
	static Box View();

	void OnEnable() override;
	void OnDisable() override;
};
