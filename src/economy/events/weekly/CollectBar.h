#pragma once

// The floor of the weekly collection that is being filled, with its gift: on the map, and in the collection's window.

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
	// So many pieces it shows while won ones are counted in; else those that the player has.
	std::optional<int> CurCollectShowNum;

	void OnEnable() override { RefreshProgress(); }
	void Update() override;

private:
	void RefreshProgress();

	int event = 0;
	int pieces = 0;
	int floor = 0;
};
