#pragma once

// How large an interface object is, and where it holds on to its parent, so that a screen looks right on tall and wide
// phones. The rule: an object's template says how far it is from the anchor, a point of the parent's box; when that
// point moves, the object moves along. Everything else may move the object freely.

#include "engine/core/Affine.h"
#include "engine/core/Component.h"

class Layout : public Component
{
public:
	// In canvas units. [0, 0] is the natural size of what the object shows; a text may have a width and find its
	// height.
	Vec2 size;
	// The part of the parent's width and height that is added to the size: [1, 0] with the size [-40, 90] makes a bar
	// of 90 units that leaves 20 free on each side.
	Vec2 stretch;
	// [0, 0] is the parent's lower left corner, [1, 1] the upper right one.
	Vec2 anchor = {0.5f, 0.5f};
	// The point of its own box that the object's position means.
	Vec2 pivot = {0.5f, 0.5f};

	Vec2 Size() const;
	// Around the object's position, in its own units.
	Box GetBox() const;
	// The distance from the anchor.
	Vec2 Place() const;
	void SetPlace(Vec2 place);

	// Follows the parent's box now instead of in the next frame.
	void Arrange();
	// The same if it has come to another parent since.
	void FollowNewParent();
	void OnEnable() override { Arrange(); }
	void Update() override { Arrange(); }

	// The box of any object: its layout's, its canvas' or that of what it shows; else empty.
	static Box BoxOf(const Object& object);

private:
	Vec2 AnchorPoint() const;

	// As they were when it was arranged last.
	const Object* parent = nullptr;
	Vec2 anchorPoint;
	Vec2 position;
};
