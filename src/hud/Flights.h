#pragma once

// What flies over the screen in an arc: collected things to their goal, stars to the score, boosters to where they
// work. It only shows them; the rules know by themselves when something arrives.

#include "engine/core/Component.h"
#include "engine/core/Template.h"
#include "engine/draw/Sprite.h"

#include <functional>
#include <optional>
#include <vector>

struct Flight
{
	Sprite picture;
	Vec3 from;      // in the world
	Vec2 size;      // at the start, in cells of the board; the picture's own if 0
	Ref<Object> to; // it shrinks to the size of what that shows; a piece to its own
	float seconds = 1;
	std::function<void()> arrived = {};
	float wait = 0;     // grows from nothing and stands still before it sets out
	bool fades = false; // over what it has come to; otherwise it is gone as it arrives
	bool small = false; // one of many: shrinks at once and is off quickly, so that the board stays in sight
	// In the world: the control point of its curve, which it follows at an even pace. Without one it fans out among the
	// others, and sets out and arrives softly.
	std::optional<Vec3> over = {};
};

class Flights : public Component
{
public:
	static inline Ref<Flights> current;

	void Fly(const Flight& flight);

	// What flies: an Image with a child "Shadow" that shows the same.
	Template Icon;
	// How far an arc leaves the straight way, as a part of its length.
	float Bend = 0.28f;

	void Awake() override { current = this; }

private:
	Object* Take();
	std::vector<Ref<Object>> icons;
	int flown = 0;
};
