/*
 * Fits an interface to the screen. Units turns the screen's pixels into interface units, and Fit
 * uses that to lay the canvas over the camera's view, when it is shown and again in each Update.
 */
#include "engine/draw/Canvas.h"

#include "engine/core/Describe.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Layout.h"
#include "engine/draw/Screen.h"

namespace {

// Wider than this, a screen is no phone held upright. There the height counts for so much, and the width for the rest.
constexpr float UprightShape = 1.7f;
constexpr float HeightCounts = 0.8f;

const auto canvasDescription =
    Describe<Canvas>("Canvas").Field("Layer", &Canvas::layer).Field("Order", &Canvas::order).Rank(-1000);
const auto canvasGroupDescription = Describe<CanvasGroup>("CanvasGroup")
                                        .Field("Alpha", &CanvasGroup::alpha)
                                        .Field("Interactable", &CanvasGroup::interactable)
                                        .Field("TakesTouches", &CanvasGroup::takesTouches);
const auto maskDescription = Describe<Mask>("Mask");

} // namespace

Vec2 Canvas::Units() const
{
	Vec2 screen = Screen::Size();
	float part = screen.y < UprightShape * screen.x ? HeightCounts : 0;
	// 1080 x 2400 is upright and keeps scale 1. For 1920 x 1080 the scale is about 0.71, which
	// makes roughly 2712 x 1525 units.
	float scale = std::pow(screen.x / reference.x, 1 - part) * std::pow(screen.y / reference.y, part);
	return screen * (1 / scale);
}

void Canvas::Fit()
{
	if (object->Parent() && object->Parent()->GetInParents<Canvas>())
		return;
	const Box view = Camera::View();
	// The height alone is enough, since the view and the units both have the screen's aspect.
	float scale = view.Size().y / Units().y;
	object->position = Vec3(view.Center(), object->position.z);
	object->scale = {scale, scale};
}

Box Mask::GetBox() const
{
	return Layout::BoxOf(*object);
}
