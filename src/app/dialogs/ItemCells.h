#pragma once

// Small things that show an item in any window. They only show; nothing is given here. A number without a picture of
// its own, such as a companion's, leaves the place empty.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

#include <string>

class Image;
class Text;

// UI/ItemCommon: one item with its count, or a chest for several.
class ItemCommonControl : public Component
{
public:
	int ItemId = 0;
	int ItemNum = 0;
	Ref<Image> ItemIcon;
	Ref<Text> ItemNumText;

	// An award text: "9#50", or "9#50:0#1".
	void SetInfo(const std::string& award);
	// Notes the two and shows nothing.
	void SetInfo(int id, int count);
};

// UI/ItemCommonTips: "+3" beside an item rises, fades and is gone.
class ItemCommonTips : public Component
{
public:
	Ref<Image> Icon;
	Ref<Text> Num;

	void Init(int id, int count);
};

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
