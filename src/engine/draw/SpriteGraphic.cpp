/*
 * Names the fields of a sprite graphic for its description and turns them into the Paint that a
 * subclass such as SpriteRenderer hands to the Painter.
 */
#include "engine/draw/SpriteGraphic.h"

#include "engine/core/Describe.h"

static std::map<std::string, Paint::Fill> NamesOf(Paint::Fill)
{
	return {
	    {"whole", Paint::Fill::Whole}, {"horizontal", Paint::Fill::Horizontal}, {"vertical", Paint::Fill::Vertical}};
}

static const auto spriteGraphicDescription = Describe<SpriteGraphic, Graphic>("SpriteGraphic")
                                                 .Field("Sprite", &SpriteGraphic::sprite)
                                                 .Field("FillWay", &SpriteGraphic::fillWay)
                                                 .Field("Fill", &SpriteGraphic::fill)
                                                 .Field("FillReversed", &SpriteGraphic::fillReversed)
                                                 .Field("Glows", &SpriteGraphic::glows);

Paint SpriteGraphic::HowToPaint(float groupAlpha) const
{
	// The three alphas multiply: 0.5 in the colour, 0.5 in `alpha` and 1 for the group paint at
	// 0.25.
	return {.color = color.WithAlpha(color.a * alpha * groupAlpha),
	    .fill = fillWay,
	    .amount = fill,
	    .reversed = fillReversed,
	    .glows = glows};
}

void SetSprite(const Object& object, const Sprite& sprite)
{
	// An object without a SpriteGraphic stays as it is.
	if (auto* shown = object.Get<SpriteGraphic>())
		shown->sprite = sprite;
}
