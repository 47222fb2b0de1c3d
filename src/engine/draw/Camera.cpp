#include "engine/draw/Camera.h"

#include "engine/core/Describe.h"
#include "engine/draw/Screen.h"

#include <algorithm>

namespace {

const auto description = Describe<Camera>("Camera")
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
	std::erase_if(shown, [this](const Ref<Camera>& camera) { return !camera || camera.Get() == this; });
}

float Camera::Aspect()
{
	return Screen::Size().x / Screen::Size().y;
}

Box Camera::View() const
{
	float half = std::max(size, width / 2 / Aspect());
	return Box::Around(object->WorldPosition().Flat(), Vec2{half * Aspect(), half} * 2);
}

Vec2 Camera::ToWorld(Vec2 pixel) const
{
	Box view = View();
	return view.from + pixel * (view.Size().y / Screen::Size().y);
}

Vec2 Camera::ToPixel(Vec2 world) const
{
	Box view = View();
	return (world - view.from) * (Screen::Size().y / view.Size().y);
}

Affine Camera::ToPainter(Vec2 screen) const
{
	Box view = View();
	float scale = screen.y / view.Size().y;
	return {{scale, 0}, {0, -scale}, {-view.from.x * scale, view.to.y * scale}};
}
