#pragma once

// A box or a circle that can be found under a finger. It draws and stops nothing.

#include "engine/core/Affine.h"
#include "engine/core/Component.h"

#include <functional>
#include <vector>

class Collider : public Component
{
public:
	// In the object's own units, around `offset`. A radius above 0 makes a circle; a size of 0 takes that of what the
	// object shows.
	Vec2 size;
	float radius = 0;
	Vec2 offset;

	// The one at a place of the world: the nearest by depth, then the topmost by order and as they lie in the tree.
	// None if there is none.
	static Collider* At(Vec2 place);
	bool Contains(Vec2 place) const;
	bool Touches(const Collider& other) const;

	void OnEnable() override;
	void OnDisable() override;

protected:
	static std::vector<Collider*>& Shown();

private:
	// Without width or height there is nothing to touch.
	bool IsFlat() const;
	Box GetBox() const;
	// In the world. Circles have corners too, just many.
	std::vector<Vec2> Outline() const;
};

// One that says what it begins and ceases to pass over, looked at once a frame.
class Trigger : public Collider
{
public:
	std::function<void(Collider&)> onEnter;
	std::function<void(Collider&)> onLeave;

	void Update() override;
	void OnDisable() override;

private:
	std::vector<Ref<Collider>> touched;
};
