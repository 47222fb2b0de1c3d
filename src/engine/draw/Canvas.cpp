#include "engine/draw/Canvas.h"

#include "engine/core/Describe.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"

namespace {

// Wider than this, a screen is no phone held upright.
constexpr float UprightShape = 1.5f;
constexpr float WideMatch = 0.8f;

const auto description = Describe<Canvas>("Canvas")
                             .Field("Reference", &Canvas::reference)
                             .Field("Match", &Canvas::match)
                             .Field("Layer", &Canvas::layer)
                             .Field("Order", &Canvas::order)
                             .Rank(-1000);
const auto groupDescription = Describe<CanvasGroup>("CanvasGroup")
                                  .Field("Alpha", &CanvasGroup::alpha)
                                  .Field("Interactable", &CanvasGroup::interactable)
                                  .Field("TakesTouches", &CanvasGroup::takesTouches);
const auto maskDescription = Describe<Mask>("Mask");

} // namespace

Vec2 Canvas::Units() const
{
	Vec2 screen = Screen::Size();
	float part = match >= 0 ? match : screen.y < UprightShape * screen.x ? WideMatch : 0;
	float scale = std::pow(screen.x / reference.x, 1 - part) * std::pow(screen.y / reference.y, part);
	return screen * (1 / scale);
}

void Canvas::Fit()
{
	if (object->Parent() && object->Parent()->GetInParents<Canvas>())
		return;
	Vec2 center;
	float height = 10;
	if (Camera* camera = Camera::Main()) {
		center = camera->View().Center();
		height = camera->View().Size().y;
	}
	float scale = height / Units().y;
	object->position = {center.x, center.y, object->position.z};
	object->scale = {scale, scale};
}
