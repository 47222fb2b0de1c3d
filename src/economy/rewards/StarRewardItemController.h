#pragma once

// The cell in which every reward is seen: a picture and a count. When the reward is collected, the cell flies to the
// place on the screen that receives such things.

#include "economy/rewards/Award.h"
#include "engine/core/Describe.h"

class Image;
class LocalizedText;
class Text;

class StarRewardItemController : public Component
{
public:
	Ref<Image> icon;
	Ref<Text> num;
	Ref<Object> bg;
	Ref<Object> effect;
	// In cells that say something of their thing: the beginning of its text's key, before the item's number.
	Ref<LocalizedText> Words;
	std::string Says;
	int itemId = 0;

	void SetInfo(int id, int count, bool showBg, bool showEffect);
	// Leaves its window, flies home in an arc and ends there. With nowhere to go it ends at once.
	void GoToBtn();
	// The same way as a straight line.
	Routine GoToBtnWait(Ref<Object> target); // offered

private:
	Routine wait();
	void Arrive(Object* target);
};

// Marks a place to which rewards fly. Of those that are shown, the one that appeared last gets them.
class RewardTarget : public Component
{
public:
	std::string Receives; // "coins", "lives", "items", or the number of one item
	Signal OnArrival;

	static RewardTarget* For(int item);

	void OnEnable() override;
};
