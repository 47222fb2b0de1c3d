/*
 * Sets the object's scale on every update, axis by axis, to the camera's view divided by the
 * sprite's box.
 */
#include "engine/draw/ScaleToScreenSize.h"

#include "engine/core/Describe.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"

static const auto scaleToScreenSizeDescription = Describe<ScaleToScreenSize>("ScaleToScreenSize");

void ScaleToScreenSize::Update()
{
	const auto* renderer = Get<SpriteRenderer>();
	const Vec2 size = renderer ? renderer->GetBox().Size() : Vec2();
	const Vec2 seen = Camera::View().Size();
	// Without a renderer the size is zero, and the old scale stays.
	if (size.x > 0 && size.y > 0)
		object->scale = {seen.x / size.x, seen.y / size.y};
}
