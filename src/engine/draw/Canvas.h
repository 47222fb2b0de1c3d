#pragma once

// The ground of an interface. It stands in the scene's world, right before the camera, and is scaled so that its units
// are those of a screen of 1080 x 1920 whatever the real one is: the width stays, the height follows, and wide screens
// shrink everything so that nothing leaves them. A canvas inside another only changes the order of drawing.

#include "engine/core/Affine.h"
#include "engine/core/Component.h"

class Canvas : public Component
{
public:
	Vec2 reference = {1080, 1920}; // for tests
	std::string layer = "UILayer";
	int order = 0;

	// How many units the screen has.
	Vec2 Units() const;
	Box GetBox() const { return Box::Around({}, Units()); }
	// Follows the camera and the size of the screen.
	void Fit();
	void OnEnable() override { Fit(); }
	void Update() override { Fit(); }
};

// Makes a whole subtree fade.
class CanvasGroup : public Component
{
public:
	float alpha = 1;
	// Whether the widgets in it can be touched, and whether they hide what lies beneath from touches.
	bool interactable = true;
	bool takesTouches = true;
};

// Cuts off what its children draw outside its box.
class Mask : public Component
{
public:
	// In the object's own units: that of its layout, if nothing else is said.
	virtual Box GetBox() const;
};
