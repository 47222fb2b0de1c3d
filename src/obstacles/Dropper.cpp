/*
 * Lays a centred row of icons into the window, one for each pair in dropMax, shrinking them when
 * they would not fit side by side.
 */
#include "obstacles/Dropper.h"

#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "level/Level.h"

#include <algorithm>

namespace {

// Of a cell.
constexpr float WindowWidth = 0.62f;
constexpr float IconSize = 0.4f;
constexpr int IconOrder = 16;

const auto description =
    Describe<Dropper>("Dropper").Field("Icons", &Dropper::DropperRes).Field("Window", &Dropper::IconsObj);

} // namespace

void Dropper::SetIcons(const std::vector<int>& dropMax)
{
	const auto count = dropMax.size() / 2;
	// Two kinds give a step of 0.31, places at -0.155 and 0.155 and a scale of 0.31. The max
	// avoids a division by zero for an empty list.
	const float step = WindowWidth / static_cast<float>(std::max<std::size_t>(count, 1));
	for (std::size_t i = 0; i < count; i++) {
		// A negative index turns into a huge one here and fails the size check below.
		const auto picture = static_cast<std::size_t>(DropperIcon(dropMax[2 * i]));
		if (!IconsObj || picture >= DropperRes.size())
			continue;
		Object* icon = Object::Make("Icon", IconsObj);
		icon->position.x = (static_cast<float>(i) - static_cast<float>(count - 1) / 2) * step;
		icon->scale = Vec2{1, 1} * std::min(IconSize, step);
		auto* renderer = icon->Add<SpriteRenderer>();
		renderer->sprite = DropperRes[picture];
		renderer->layer = "GameBoard";
		renderer->order = IconOrder;
	}
}
