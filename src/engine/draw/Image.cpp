/*
 * Draws a sprite into the box of the object's layout in one of three ways: as a plain field, as a
 * panel or as a picture.
 */
#include "engine/draw/Image.h"

#include "engine/core/Template.h"
#include "engine/draw/Layout.h"

#include <algorithm>

static const auto imageDescription =
    Describe<Image, SpriteGraphic>("Image").Field("KeepsShape", &Image::keepsShape).Field("Covers", &Image::covers);
static const Template::Short imageWord("image", "Image", "Sprite");

Box Image::GetBox() const
{
	if (auto layout = Get<Layout>())
		return layout->GetBox();
	return Box::Around({}, sprite.Size());
}

void Image::Draw(Painter& painter, const Affine& toPixels, float groupAlpha)
{
	const Paint paint = HowToPaint(groupAlpha);
	Box box = GetBox();
	if (sprite.IsEmpty()) {
		painter.Fill(paint.color, toPixels, box);
		return;
	}
	const Sprite::Slice& borders = sprite.Borders();
	// Decided before the shape is looked at, so keepsShape and covers mean nothing to a sprite
	// with borders.
	if (borders.left + borders.top + borders.right + borders.bottom > 0) {
		painter.DrawPanel(sprite, toPixels, box, paint);
		return;
	}
	Vec2 natural = sprite.Size();
	if ((keepsShape || covers) && natural.x > 0 && natural.y > 0) {
		Vec2 part{box.Size().x / natural.x, box.Size().y / natural.y};
		// A sprite of 100 x 50 in a box of 200 x 200 gives the parts 2 and 4: keepsShape makes it
		// 200 x 100, covers 400 x 200. If both are set, covers wins.
		box = Box::Around(box.Center(), natural * (covers ? std::max(part.x, part.y) : std::min(part.x, part.y)));
	}
	painter.Draw(sprite, toPixels, box, paint);
}
