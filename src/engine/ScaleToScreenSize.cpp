/*
 * Sets the object's scale each frame to the main camera's view size divided by the sprite's box
 * size, each axis by itself, so proportions may change.
 */
#include "engine/ScaleToScreenSize.h"

#include "engine/Camera.h"
#include "engine/Describe.h"
#include "engine/SpriteRenderer.h"

namespace {

const auto description = Describe<ScaleToScreenSize>("ScaleToScreenSize");

}

void ScaleToScreenSize::Update()
{
	const auto* renderer = Get<SpriteRenderer>();
	const Camera* camera = Camera::Main();
	if (!renderer || !camera)
		return;
	const Vec2 size = renderer->GetBox().Size();
	const Vec2 seen = camera->View().Size();
	if (size.x > 0 && size.y > 0)
		object->scale = {seen.x / size.x, seen.y / size.y};
}
