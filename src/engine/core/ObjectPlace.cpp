// Where an object stands in its parent, and where in the scene.

#include "engine/core/Affine.h"
#include "engine/core/Object.h"

namespace {

Vec2 Turned(Vec2 v, float degrees)
{
	return degrees == 0 ? v : Affine::Turn(degrees)(v);
}

float Part(float value, float scale)
{
	// A size of zero can't be undone; 0 keeps infinities out of the places.
	return scale == 0 ? 0 : value / scale;
}

} // namespace

Vec3 Object::ToWorld(Vec3 local) const
{
	// Goes outward from this object: each step scales, turns, then moves. With scale 2, no turn
	// and position x = 10, a local x of 3 becomes 16.
	for (const Object* at = this; at; at = at->parent)
		local = at->position + Vec3(Turned(local.Flat() * at->scale, at->rotation), local.z);
	return local;
}

Vec3 Object::ToLocal(Vec3 world) const
{
	// The parents' placement is undone first, the outermost before the inner ones, then this
	// object's own in reverse order: move, turn, size.
	if (parent)
		world = parent->ToLocal(world);
	const Vec3 from = world - position;
	const Vec2 turned = Turned(from.Flat(), -rotation);
	return {Part(turned.x, scale.x), Part(turned.y, scale.y), from.z};
}

Vec3 Object::WorldPosition() const
{
	return parent ? parent->ToWorld(position) : position;
}

void Object::SetWorldPosition(Vec3 place)
{
	position = parent ? parent->ToLocal(place) : place;
}

float Object::WorldRotation() const
{
	return parent ? parent->WorldRotation() + rotation : rotation;
}

Vec2 Object::WorldScale() const
{
	return parent ? parent->WorldScale() * scale : scale;
}

void Object::SetParentInPlace(Object* newParent)
{
	// All three are measured before SetParent, since they depend on the old parent.
	const Vec3 place = WorldPosition();
	const float turn = WorldRotation();
	const Vec2 size = WorldScale();
	SetParent(newParent);
	SetWorldPosition(place);
	rotation = turn - (parent ? parent->WorldRotation() : 0);
	const Vec2 outer = parent ? parent->WorldScale() : Vec2{1, 1};
	scale = {Part(size.x, outer.x), Part(size.y, outer.y)};
}
