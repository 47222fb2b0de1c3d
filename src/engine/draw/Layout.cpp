/*
 * Works out the box of an interface object and keeps the object at its distance from the anchor.
 * Sizes are not stored: Size and BoxOf ask each other up the tree for as long as layouts stretch.
 * Arrange remembers the parent, anchor point and position of its last run, and Place and SetPlace
 * count from that remembered point, not from a fresh one.
 */
#include "engine/draw/Layout.h"

#include "engine/core/Describe.h"
#include "engine/core/Template.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"

#include <algorithm>

namespace {

// Parents are arranged before their children, canvases before both.
const auto layoutDescription = Describe<Layout>("Layout")
                                   .Field("Size", &Layout::size)
                                   .Field("Stretch", &Layout::stretch)
                                   .Field("Anchor", &Layout::anchor)
                                   .Field("Pivot", &Layout::pivot)
                                   .Rank(-900);
const Template::Short sizeWord("size", "Layout", "Size");
const Template::Short anchorWord("anchor", "Layout", "Anchor");
const Template::Short stretchWord("stretch", "Layout", "Stretch");

// Every layout asks in every frame, and casts would be most of what that costs.
template <class T>
const T* OfKind(const Object& object)
{
	for (const Component* component : object.Components())
		if (component->GetKind().Is(KindOf<T>()))
			return static_cast<const T*>(component);
	return nullptr;
}

} // namespace

Box Layout::BoxOf(const Object& object)
{
	// The layout comes first, as it overrules the natural size of whatever else the object has.
	if (auto layout = OfKind<Layout>(object))
		return layout->GetBox();
	if (auto canvas = OfKind<Canvas>(object))
		return canvas->GetBox();
	if (auto graphic = object.Get<Graphic>())
		return graphic->GetBox();
	return {};
}

Vec2 Layout::Size() const
{
	Vec2 actual = size;
	if (stretch != Vec2() && object->Parent())
		actual += BoxOf(*object->Parent()).Size() * stretch;
	if (stretch == Vec2() && size.y == 0) {
		// Asks the sprite itself, because Image::GetBox would come back to this layout and never
		// end.
		if (auto image = size.x == 0 ? object->Get<Image>() : nullptr)
			actual = image->sprite.Size();
		// A text of a given width takes the height that its lines need.
		if (auto text = OfKind<Text>(*object); text && actual.y == 0) {
			const Vec2 needed = text->Measure(size.x);
			actual = {std::max(size.x, needed.x), needed.y};
		}
	}
	return actual;
}

Box Layout::GetBox() const
{
	Vec2 actual = Size();
	// A width of 100 with a pivot of 0.25 reaches from -25 to 75.
	Vec2 from = actual * pivot * -1;
	return {from, from + actual};
}

Vec2 Layout::AnchorPoint() const
{
	if (!object->Parent())
		return {};
	Box outer = BoxOf(*object->Parent());
	return outer.from + outer.Size() * anchor;
}

void Layout::Arrange()
{
	const Vec2 now = AnchorPoint();
	// Who gives it another parent and another place means that place.
	const bool isPlaced = parent && object->Parent() != parent && object->position.Flat() != position;
	// At first the remembered point is zero, so the template's distance becomes a position. With a
	// parent reaching from -400 to 400 and an anchor of 1, -50 becomes 350; if the parent grows to
	// 500 on that side, the object moves on to 450.
	if (!isPlaced)
		object->position += Vec3(now - anchorPoint);
	// Remembered even if the object was left in place, so that the next run adds just what the
	// anchor has moved since.
	anchorPoint = now;
	parent = object->Parent();
	position = object->position.Flat();
}

void Layout::FollowNewParent()
{
	if (object->Parent() != parent)
		Arrange();
}

Vec2 Layout::Place() const
{
	return object->position.Flat() - anchorPoint;
}

void Layout::SetPlace(Vec2 place)
{
	// Depth is kept, as it counts in the drawing order.
	object->position = Vec3(place + anchorPoint, object->position.z);
}
