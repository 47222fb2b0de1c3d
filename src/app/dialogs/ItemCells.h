#pragma once

// Small things that show an item in any window. They only show; nothing is given here.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

class Image;
class Text;

// Plays its object's clip "ItemInfo" anew at every call.
class ItemInfoControl : public Component
{
public:
	void PlayShow(); // offered
};

// Offered: a cell whose owner brings the picture.
class SystemItemControl : public Component
{
public:
	int id = 0;
	Ref<Image> ItemBg;
	Ref<Text> ItemNum;
	Ref<Object> IconObj;

	void SetInfo(int newId, const Sprite& picture, int count);
};
