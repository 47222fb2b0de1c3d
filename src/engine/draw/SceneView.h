#pragma once

// Draws the scene. Whoever wants to know what lies under a finger asks the same list that is drawn.

#include "engine/core/Affine.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Picture.h"

#include <compare>
#include <deque>
#include <vector>

class SceneView
{
public:
	void Draw(Painter& painter);
	// What lies there in the world and takes touches, the topmost first.
	std::vector<Graphic*> Under(Vec2 world);

	// A picture of the whole scene, as large as the screen.
	static Picture Take();

private:
	// Later ones are drawn over earlier ones: by layer, then by order, then the near over the far.
	struct Place
	{
		int layer;
		int order;
		float nearness;
		auto operator<=>(const Place&) const = default;
	};
	struct Clip
	{
		Affine toWorld;
		Box box;
		const Clip* outer;
	};
	struct Item
	{
		Place place;
		Graphic* graphic;
		Affine toWorld;
		float alpha;
		const Clip* clip;
		bool touchable;
	};
	// What an object hands on to all that it shows and holds.
	struct Surroundings
	{
		Affine toWorld;
		float depth = 0;
		float alpha = 1;
		const Clip* clip = nullptr;
		int layer = 0;
		int order = 0;
		bool inCanvas = false;
		bool touchable = true;
	};
	void Collect();
	void Visit(const Object& object, Surroundings around);
	void Note(Graphic& graphic, const Surroundings& around);

	std::vector<Item> items;
	std::deque<Clip> clips;
};
