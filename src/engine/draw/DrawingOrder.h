#pragma once

// Two ways for a template to say where all that an object shows stands in the drawing order, instead of saying it for
// every single picture in it.

#include "engine/core/Component.h"

#include <string>
#include <vector>

// Lifts everything in the object into a layer, with so much on top of each one's own order.
class AddManuallyLayer : public Component
{
public:
	int sortingOrder = 1;
	std::string sortingLayerName;

	void Awake() override;
};

// Offered: adds to the order of single pictures, the first number to the first one in the tree, and so on.
class AdjustRenderQueue : public Component
{
public:
	std::vector<int> renderQueueOffsets;

	void Awake() override;
};
