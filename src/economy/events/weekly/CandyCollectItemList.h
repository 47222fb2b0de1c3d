#pragma once

// The window of the weekly collection: its floors as a list, which begins at the one that is being filled.

#include "engine/draw/Sprite.h"
#include "engine/ui/ScrollList.h"

#include <array>

class ActFactory;
class Image;
class ItemCommonControl;
class Text;

class CandyCollectItemList : public Component
{
public:
	Ref<ActFactory> Event;
	Ref<Image> Scene;
	std::array<Sprite, 2> SceneRes; // hearts, butterflies
	Ref<ScrollList> List;

	void Start() override;

private:
	// Left open, the window goes over into the other half of the week.
	void Show();
};

class CandyCollectItem : public Component, public ScrollCell
{
public:
	Ref<Text> IdText;
	Ref<Image> Piece;
	Ref<Text> SizeText;
	Ref<Object> IsGetObj;
	Ref<Object> IsLockObj;
	Ref<Object> EffectObj; // on the floor that is being filled
	Ref<Object> PerBar;    // leads to the next floor
	Ref<ItemCommonControl> Item;

	void ScrollCellIndex(int index) override;
};
