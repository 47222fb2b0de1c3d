#pragma once

// The window of the season's pass: how far the shells have come, the time that is left, and a list of the steps.

#include "engine/core/Component.h"

class Image;
class LocalizedText;
class ScrollList;
class Text;

class CandyPassWin : public Component
{
public:
	Ref<LocalizedText> NameText;
	Ref<Text> TimeText;
	Ref<Text> BarText;
	Ref<LocalizedText> LevelText;
	Ref<Image> Bar;
	Ref<Object> VipMark; // the headings of the two lanes, while there are two
	Ref<ScrollList> ItemList;

	void HelpClick();
	void SetBar(float part);
	// Offered: the bar fills up and gives way to the next step's; the bar grows from nothing.
	Routine AddNumShow();
	Routine AddBarEffect(float target);

	void Start() override;
	void OnDestroy() override;

private:
	void ShowProgress();
	void Tick();
	Routine Grow(float target);
};
