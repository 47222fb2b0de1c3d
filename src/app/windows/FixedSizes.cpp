/*
 * Sets sizes once, in Start, from constants, from the pictures or from the canvas; whatever
 * changes afterwards is not followed.
 */
#include "app/windows/FixedSizes.h"

#include "engine/core/Describe.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Layout.h"

#include <cmath>

static const auto uIScrollViewportDescription = Describe<UIScrollViewport>("UIScrollViewport");
static const auto uIScrollContentDescription =
    Describe<UIScrollContent>("UIScrollContent").Field("Images", &UIScrollContent::images);
static const auto loadLoadingBgTwoControllerDescription =
    Describe<LoadLoadingBgTwoController>("LoadLoadingBgTwoController")
        .Field("Image", &LoadLoadingBgTwoController::imagebg);

static constexpr Vec2 ViewSize = {720, 1280};
static constexpr float RoomBehind = 400;

void UIScrollViewport::Start()
{
	Get<Layout>()->size = ViewSize;
}

void UIScrollContent::Start()
{
	// Pictures 300 and 500 high give 400 + 300 + 500 = 1200; without pictures the room behind
	// remains.
	float height = RoomBehind;
	for (const Ref<Object>& image : images)
		height += Layout::BoxOf(*image).Size().y;
	Get<Layout>()->size = {ViewSize.x, height};
}

void LoadLoadingBgTwoController::Start()
{
	// Rounded down to whole units: a canvas 1000 wide gives 666.
	const float side = std::floor(object->GetInParents<Canvas>()->Units().x * 2 / 3);
	imagebg->size = {side, side};
}
