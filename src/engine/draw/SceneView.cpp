/*
 * Turns the tree of objects into a flat, sorted list of graphics, then paints it or searches it
 * for a point. Collect rebuilds the list for every Draw and Under, walking from the roots with
 * Visit, which hands placement, depth, opacity, clipping and layer down by value; Note records a
 * graphic with what it inherited. Items point into the clips gathered on the same walk, so both
 * are cleared together. Draw goes through the list forwards, Under backwards.
 */
#include "engine/draw/SceneView.h"

#include "engine/core/Assets.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Layout.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Text.h"

#include <algorithm>
#include <fstream>
#include <map>
#include <unordered_map>

namespace {

enum class Role
{
	Other,
	Graphic,
	Text,
	Canvas,
	Group,
	Mask,
	Layout
};

// Asked for every component in every frame; a cast for each would cost more than all else here.
Role RoleOf(const Component* component)
{
	static std::unordered_map<const Kind*, Role> roles;
	auto [found, isNew] = roles.try_emplace(&component->GetKind(), Role::Other);
	// Text comes before Graphic because a text is a graphic too and would otherwise be taken for a
	// plain one. The answer is kept for the kind, so the casts run once for each.
	if (isNew)
		found->second = dynamic_cast<const Text*>(component) ? Role::Text
		    : dynamic_cast<const Graphic*>(component)        ? Role::Graphic
		    : dynamic_cast<const Canvas*>(component)         ? Role::Canvas
		    : dynamic_cast<const CanvasGroup*>(component)    ? Role::Group
		    : dynamic_cast<const Mask*>(component)           ? Role::Mask
		    : dynamic_cast<const Layout*>(component)         ? Role::Layout
		                                                     : Role::Other;
	return found->second;
}

template <class Visit>
void ForEach(const Object& object, Role role, const Visit& visit)
{
	for (Component* component : object.Components())
		if (component->enabled && RoleOf(component) == role)
			visit(*component);
}

// Layers stand in a file, the hindmost first.
int LayerNumber(const std::string& name)
{
	static std::map<std::string, int> numbers = [] {
		std::map<std::string, int> read;
		std::ifstream file(Assets::Path("tables/layers.txt"));
		// A repeated line doesn't enlarge the map, so the numbers have no gaps: lines A, B, A, C
		// give A 0, B 1 and C 2.
		for (std::string line; std::getline(file, line);)
			if (!line.empty() && line[0] != '#')
				read.emplace(line, static_cast<int>(read.size()));
		return read;
	}();
	auto found = numbers.find(name);
	if (found == numbers.end()) {
		Log::Error("There is no drawing layer \"" + name + "\"");
		// The unknown name is kept with Default's number, so its error is logged once.
		found = numbers.emplace(name, numbers["Default"]).first;
	}
	return found->second;
}

Affine PlaceOf(const Object& object)
{
	Affine place = object.rotation == 0 ? Affine() : Affine::Turn(object.rotation);
	place.right = place.right * object.scale.x;
	place.up = place.up * object.scale.y;
	place.origin = object.position.Flat();
	return place;
}

} // namespace

void SceneView::Collect()
{
	items.clear();
	clips.clear();
	const Surroundings around{.layer = LayerNumber("Default")};
	for (const Object* root : World::Current().Roots())
		Visit(*root, around);
	// Stable, so graphics of equal place keep the order of the walk: parents before children,
	// earlier siblings before later ones.
	std::ranges::stable_sort(items, {}, &Item::place);
}

void SceneView::Visit(const Object& object, Surroundings around)
{
	if (!object.IsActive())
		return;
	// This loop ends before anything is noted, so a group's alpha also counts for graphics that
	// stand before it on the same object.
	for (Component* component : object.Components()) {
		const Role role = RoleOf(component);
		if (role == Role::Canvas) {
			auto* canvas = static_cast<Canvas*>(component);
			canvas->Fit();
			// A canvas within another begins an order of its own.
			around.layer = LayerNumber(canvas->layer);
			around.order = canvas->order;
			around.depth += object.position.z;
			around.inCanvas = true;
		} else if (role == Role::Group) {
			const auto* group = static_cast<CanvasGroup*>(component);
			around.alpha *= group->alpha;
			around.touchable = around.touchable && group->takesTouches;
		} else if (role == Role::Layout) {
			static_cast<Layout*>(component)->FollowNewParent();
		}
	}
	around.toWorld = around.toWorld * PlaceOf(object);
	// A canvas has added its z above, and objects inside it add none: under a canvas at depth 5, a
	// child at z 3 stays at 5.
	if (!around.inCanvas)
		around.depth += object.position.z;
	// An object's texts are drawn over its pictures.
	ForEach(object, Role::Graphic, [&](Component& shown) { Note(static_cast<Graphic&>(shown), around); });
	ForEach(object, Role::Text, [&](Component& written) { Note(static_cast<Graphic&>(written), around); });
	// The object's own graphics are already noted, so a mask clips the children but not them. A
	// deque leaves its elements in place as it grows, which the pointers to clips rely on.
	ForEach(object, Role::Mask, [&](Component& mask) {
		around.clip = &clips.emplace_back(Clip{around.toWorld, static_cast<Mask&>(mask).GetBox(), around.clip});
	});
	for (const Object* child : object.Children())
		Visit(*child, around);
}

void SceneView::Note(Graphic& graphic, const Surroundings& around)
{
	const int layer = graphic.layer.empty() ? around.layer : LayerNumber(graphic.layer);
	items.push_back({{layer, around.order + graphic.order, -around.depth}, &graphic, around.toWorld, around.alpha,
	    around.clip, around.touchable && graphic.takesTouches});
}

void SceneView::Draw(Painter& painter)
{
	Collect();
	const Camera* camera = Camera::Main();
	const Box seen = Camera::View();
	// With a view from (-4, -8) to (4, 8) and 960 pixels of height, the scale is 60, and the
	// world's top, y = 8, lands on 8 * -60 + 480 = 0.
	const float scale = static_cast<float>(painter.Height()) / seen.Size().y;
	// y grows upwards in the world, and downwards in the painter's pixels.
	const Affine view{{scale, 0}, {0, -scale}, {-seen.from.x * scale, seen.to.y * scale}};
	painter.Begin(camera ? camera->background : Color{0, 0, 0, 1});

	for (const Item& item : items) {
		// Invisible graphics are skipped only here; Under can still find them.
		if (item.alpha <= 0 || item.graphic->alpha <= 0 || item.graphic->color.a <= 0)
			continue;
		int masks = 0;
		for (const Clip* clip = item.clip; clip; clip = clip->outer, ++masks)
			painter.PushClip(view * clip->toWorld, clip->box);
		World::Guard(
		    item.graphic->object, "Draw", [&] { item.graphic->Draw(painter, view * item.toWorld, item.alpha); });
		for (; masks > 0; --masks)
			painter.PopClip();
	}
}

std::vector<Graphic*> SceneView::Under(Vec2 world)
{
	Collect();
	std::vector<Graphic*> found;
	auto hits = [&](const Affine& toWorld, const Box& box) {
		// A place squeezed to no area has no inverse, so nothing in it can be hit.
		return toWorld.Area() != 0 && box.Contains(toWorld.Inverse()(world));
	};
	for (auto item = items.rbegin(); item != items.rend(); ++item) {
		bool seen = item->touchable && hits(item->toWorld, item->graphic->GetBox());
		for (const Clip* clip = item->clip; seen && clip; clip = clip->outer)
			seen = hits(clip->toWorld, clip->box);
		if (seen)
			found.push_back(item->graphic);
	}
	return found;
}

Picture SceneView::Take()
{
	Painter painter(static_cast<int>(Screen::Size().x), static_cast<int>(Screen::Size().y));
	SceneView view;
	// Pictures that rest get their best copies in the second frame.
	for (int i = 0; i < 2; ++i) {
		view.Draw(painter);
		painter.Finish();
	}
	return painter.Frame();
}
