#pragma once

// Marks an object as something that a goal counts. Whoever breaks the object says so first; when the object then goes,
// it is counted once. An object that only disappears with its scene never counts.

#include "engine/core/Component.h"

#include <string>

class CollectItemController : public Component
{
public:
	std::string ObstacleName; // the goal

	// Does nothing to an object that no goal counts.
	static void MarkBroken(const Object& broken);
	bool IsHitDestroy = false;

	void OnDisable() override;
};
