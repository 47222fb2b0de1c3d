/*
 * Keeps the enabled cameras in the order in which they were shown, and works out from the first of
 * them which part of the world fills the screen.
 */
#include "engine/draw/Camera.h"

#include "engine/core/Describe.h"
#include "engine/draw/Screen.h"

#include <algorithm>

namespace {

const auto cameraDescription = Describe<Camera>("Camera")
                                   .Field("Size", &Camera::size)
                                   .Field("Width", &Camera::width)
                                   .Field("Background", &Camera::background);

std::vector<Ref<Camera>> shown;

} // namespace

Camera* Camera::Main()
{
	for (const Ref<Camera>& camera : shown)
		if (camera)
			return camera;
	return nullptr;
}

void Camera::OnEnable()
{
	shown.push_back(this);
}

void Camera::OnDisable()
{
	// Clears out cameras that are gone as well.
	std::erase_if(shown, [this](const Ref<Camera>& camera) { return !camera || camera.Get() == this; });
}

float Camera::Aspect()
{
	return Screen::Size().x / Screen::Size().y;
}

Box Camera::View()
{
	const Camera* camera = Main();
	// Size 5 and width 9 at an aspect of 0.5 give 9, so the view is 9 wide and 18 high.
	const float half = camera ? std::max(camera->size, camera->width / 2 / Aspect()) : 5;
	return Box::Around(camera ? camera->object->WorldPosition().Flat() : Vec2(), Vec2{half * Aspect(), half} * 2);
}
