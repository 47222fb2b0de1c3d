#pragma once

// The floor of the weekly collection that is being filled, with its gift: on the map, and in the collection's window.
// It follows the count that the player has been shown so far.

#include "engine/core/Component.h"

class ClipPlayer;
class Image;
class ItemCommonControl;
class Text;

class CollectBar : public Component
{
public:
	Ref<Image> CurSlider;
	Ref<Text> CurPerText;
	Ref<ItemCommonControl> AwardItem;
	Ref<ClipPlayer> Cheer; // when a floor is full

	void OnEnable() override { RefreshProgress(); }
	void Update() override;

private:
	void RefreshProgress();

	int event = 0;
	int pieces = 0;
	int floor = 0;
};
