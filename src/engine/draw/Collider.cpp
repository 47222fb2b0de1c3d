/*
 * Finds which shapes lie under a point and which overlap. Enabled colliders stand in one shared
 * list: At picks the frontmost one under a place, and a Trigger compares itself with all of them
 * in each Update. Points are tested in the collider's own units, overlaps between outlines in
 * world units. A Trigger remembers whom it touched, so that it reports only the changes.
 */
#include "engine/draw/Collider.h"

#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Layout.h"

#include <algorithm>
#include <tuple>

namespace {

const auto description = Describe<Collider>("Collider")
                             .Field("Size", &Collider::size)
                             .Field("Radius", &Collider::radius)
                             .Field("Offset", &Collider::offset);
const auto triggerDescription = Describe<Trigger, Collider>("Trigger");

int OrderOf(const Object& object)
{
	const auto* graphic = object.Get<Graphic>();
	const auto* canvas = object.GetInParents<Canvas>();
	return (graphic ? graphic->order : 0) + (canvas ? canvas->order : 0);
}

// Where it lies in the tree, from the top down.
std::vector<int> WayTo(const Object& object)
{
	// Vectors compare from the front, so a later sibling's {0, 2} beats {0, 1, 5}, and a child's
	// {0, 2, 1} beats its parent's {0, 2}.
	std::vector<int> way;
	for (const Object* at = &object; at; at = at->Parent())
		way.push_back(at->SiblingIndex());
	std::reverse(way.begin(), way.end());
	return way;
}

// Whether a line can be drawn between two shapes along one of the first one's sides.
bool HasGap(const std::vector<Vec2>& a, const std::vector<Vec2>& b)
{
	for (std::size_t i = 0; i < a.size(); i++) {
		const Vec2 side = a[(i + 1) % a.size()] - a[i];
		// Square to the side. Its length does not matter, as both shapes are measured along the
		// same direction.
		const Vec2 across = {side.y, -side.x};
		const auto reach = [across](const std::vector<Vec2>& shape) {
			float least = 1e30f, most = -1e30f;
			for (const Vec2 corner : shape) {
				const float at = corner.x * across.x + corner.y * across.y;
				least = std::min(least, at);
				most = std::max(most, at);
			}
			return std::pair(least, most);
		};
		const auto [leastA, mostA] = reach(a);
		const auto [leastB, mostB] = reach(b);
		// Shapes that merely share an edge count as apart. The test relies on outlines without
		// dents, which boxes and circles have.
		if (mostA <= leastB || mostB <= leastA)
			return true;
	}
	return false;
}

} // namespace

std::vector<Collider*>& Collider::Shown()
{
	// Made at the first call, so it is there whichever file's statics are set up first.
	static std::vector<Collider*> shown;
	return shown;
}

void Collider::OnEnable()
{
	Shown().push_back(this);
}

void Collider::OnDisable()
{
	std::erase(Shown(), this);
}

Box Collider::GetBox() const
{
	// A size of 0 by 0 stands for the box of the object's layout.
	Box box = size == Vec2() ? Layout::BoxOf(*object) : Box::Around({}, size);
	return {box.from + offset, box.to + offset};
}

bool Collider::IsFlat() const
{
	const Vec2 scale = object->WorldScale();
	return scale.x == 0 || scale.y == 0;
}

bool Collider::Contains(Vec2 place) const
{
	// A scale of 0 cannot be undone, so there would be no local place to test.
	if (IsFlat())
		return false;
	const Vec2 local = object->ToLocal(place).Flat();
	return radius > 0 ? (local - offset).Length() < radius : GetBox().Contains(local);
}

std::vector<Vec2> Collider::Outline() const
{
	std::vector<Vec2> corners;
	if (radius > 0) {
		// The corners lie on the circle and the sides within it: a radius of 100 reaches only
		// about 98 in the middle of a side. Contains uses the true circle.
		constexpr int count = 16;
		for (int i = 0; i < count; i++)
			corners.push_back(Affine::Turn(360.0f * static_cast<float>(i) / count)(Vec2{radius, 0}) + offset);
	} else {
		const Box box = GetBox();
		corners = {box.from, {box.to.x, box.from.y}, box.to, {box.from.x, box.to.y}};
	}
	for (Vec2& corner : corners)
		corner = object->ToWorld(corner).Flat();
	return corners;
}

bool Collider::Touches(const Collider& other) const
{
	if (IsFlat() || other.IsFlat())
		return false;
	const std::vector<Vec2> a = Outline();
	const std::vector<Vec2> b = other.Outline();
	// Both ways, since the gap may lie along a side of only one of the two.
	return !HasGap(a, b) && !HasGap(b, a);
}

Collider* Collider::At(Vec2 place)
{
	Collider* found = nullptr;
	const auto nearness = [](const Collider& one) {
		// The greatest tuple wins. Depth comes first, negated because smaller is nearer; then the
		// drawing order; then the place in the tree.
		return std::tuple(-one.object->WorldPosition().z, OrderOf(*one.object), WayTo(*one.object));
	};
	for (Collider* one : Shown())
		if (one->enabled && one->Contains(place) && (!found || nearness(*found) < nearness(*one)))
			found = one;
	return found;
}

void Trigger::Update()
{
	// With A and B before, and B and C now, A is told to leave, then C to enter, and B hears
	// nothing. One that is gone by now gets no call.
	const std::vector<Ref<Collider>> before = std::exchange(touched, {});
	for (Collider* other : Shown())
		if (other != this && other->enabled && Touches(*other))
			touched.emplace_back(other);
	// A copy, because a callback may disable this trigger, and OnDisable empties `touched`.
	const std::vector<Ref<Collider>> now = touched;
	const auto tell = [this](const auto& call, const std::vector<Ref<Collider>>& some,
	                      const std::vector<Ref<Collider>>& others) {
		for (const Ref<Collider>& one : some)
			if (one && call && std::find(others.begin(), others.end(), one) == others.end())
				World::Guard(object, "a contact", [&] { call(*one); });
	};
	tell(onLeave, before, now);
	tell(onEnter, now, before);
}

void Trigger::OnDisable()
{
	Collider::OnDisable();
	// Ends all contacts, so that the next time it is shown, whatever it then touches enters anew.
	for (const Ref<Collider>& one : std::exchange(touched, {}))
		if (one && onLeave)
			World::Guard(object, "a contact", [&] { onLeave(*one); });
}
