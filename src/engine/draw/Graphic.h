#pragma once

// Whatever is seen: sprites, pictures and texts of the interface, particles. All of them stand in the one order in
// which the scene is drawn: by layer, then order, then depth (the far first), then as they lie in the tree. Below a
// canvas the canvas' own layer, order and depth count for all, and a graphic's order is added to them.

#include "engine/core/Affine.h"
#include "engine/core/Component.h"

class Painter;

class Graphic : public Component
{
public:
	Color color;
	// Multiplied with the colour's own, so that each can fade without knowing of the other.
	float alpha = 1;
	// A layer of its own; without one it is that of the canvas around it, else "Default".
	std::string layer;
	int order = 0;
	// If false, touches go through it to what lies beneath.
	bool takesTouches = true;

	// `toPixels` leads from the object's own units to the painter's pixels. The groups around it fade it too.
	virtual void Draw(Painter& painter, const Affine& toPixels, float groupAlpha) = 0;
	// Where it lies, in the object's own units.
	virtual Box GetBox() const = 0;
};
