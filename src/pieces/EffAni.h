#pragma once

// An effect that sweeps over the board, such as a beam, passes behind the pieces, obstacles and monsters that it
// touches: they are drawn before everything else for as long as it is over them.

#include "engine/core/Component.h"

#include <vector>

class Graphic;

class EffAni : public Component
{
public:
	// What it covers, in cells, around the object.
	Vec2 Reach = {1, 1};

	void Update() override;
	void OnDisable() override;

private:
	// Everything that it covers now.
	std::vector<Ref<Graphic>> Touched() const;
	std::vector<Ref<Graphic>> lifted;
};
