#pragma once

// Draws a page of the map without its levels: the ground, the trail and all that stands there. It is put together from
// small pictures in every frame, which costs less than reading and scaling a large one while the map is thrown.

#include "data/tables/Lands.h"
#include "engine/draw/Graphic.h"

class MapPicture : public Graphic
{
public:
	void Show(int number);
	const Lands::Page& Shown() const { return page; }

	void Awake() override { Show(Page); }
	void Draw(Painter& painter, const Affine& toPixels, float alpha) override;
	Box GetBox() const override { return Box::Around({}, Lands::PageSize); }

	int Page = 1;

private:
	Lands::Page page;
};
