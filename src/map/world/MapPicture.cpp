#include "map/world/MapPicture.h"

#include "engine/core/Describe.h"
#include "engine/draw/Painter.h"

#include <cmath>

static const auto mapPictureDescription = Describe<MapPicture, Graphic>("MapPicture").Field("Page", &MapPicture::Page);

void MapPicture::Show(int number)
{
	Page = number;
	page = Lands::PageAt(number);
	for (const Lands::Placed& thing : page.scenery)
		thing.picture.Prepare();
}

void MapPicture::Draw(Painter& painter, const Affine& toPixels, float groupAlpha)
{
	// On whole pixels, so that no two things shift against each other while the page moves; and a little larger than
	// the page, so that no gap opens to the next one.
	Affine place = toPixels;
	place.origin = {std::round(place.origin.x), std::round(place.origin.y)};
	const Box box = Box::Around({}, Lands::PageSize + Vec2{4, 4});
	if (!page.land || !painter.CanSee(place, box))
		return;
	const Paint paint{.color = color.WithAlpha(color.a * alpha * groupAlpha)};
	painter.PushClip(place, box);
	painter.Fill(page.land->ground.WithAlpha(paint.color.a), place, box);
	for (const Lands::Placed& thing : page.scenery)
		painter.Draw(thing.picture, place, thing.box, paint);
	painter.PopClip();
}
