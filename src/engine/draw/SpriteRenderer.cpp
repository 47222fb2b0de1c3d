#include "engine/draw/SpriteRenderer.h"

#include "engine/core/Template.h"

namespace {

// Art for the board is drawn with so many units to a cell.
constexpr float UnitsPerCell = 256;

const auto spriteRendererDescription =
    Describe<SpriteRenderer, SpriteGraphic>("SpriteRenderer").Field("Size", &SpriteRenderer::size);
const Template::Short spriteWord("sprite", "SpriteRenderer", "Sprite");

} // namespace

Box SpriteRenderer::GetBox() const
{
	Vec2 natural = sprite.Size() * (1 / UnitsPerCell);
	return Box::Around({}, {size.x > 0 ? size.x : natural.x, size.y > 0 ? size.y : natural.y});
}

void SpriteRenderer::Draw(Painter& painter, const Affine& toPixels, float groupAlpha)
{
	painter.Draw(sprite, toPixels, GetBox(), HowToPaint(groupAlpha));
}
