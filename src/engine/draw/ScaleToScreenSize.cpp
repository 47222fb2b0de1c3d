#include "engine/draw/ScaleToScreenSize.h"

#include "engine/core/Describe.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"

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
