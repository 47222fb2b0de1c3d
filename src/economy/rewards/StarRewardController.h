#pragma once

// The window of the star chests: the next one with what is in it, how far the stars have come, and a button to open it
// or to go and win more.

#include "economy/rewards/Award.h"

class ClipPlayer;
class AwardRow;
class Image;
class LocalizedText;
class Text;

class StarRewardController : public Component
{
public:
	Ref<ClipPlayer> Chest;
	Ref<AwardRow> Inside;
	Ref<Image> process;
	Ref<Text> perText;
	Ref<LocalizedText> collectAllText;
	Ref<Object> RedDot;
	Ref<Text> RedNum;    // chests within reach
	Ref<Object> Btn1;    // to levels that have more stars
	Ref<Object> NewOnes; // in its place, when only new levels have any
	Ref<Object> Btn2;    // open it

	void StarMoreButtonClick();
	void StarAwardResultButtonClick();

	void Awake() override { updateStarAward(); }

private:
	void updateStarAward();
	Routine OpenChest();

	Running opening;
};

// A plain list of rewards that grants what it lists. Only the testers' panel fills it.
class StarRewardResultController : public Component
{
public:
	Ref<AwardRow> StarAwardItem;

	void SetInfo(const std::string& itemInfo);
	// The daily gifts, if they are open.
	void CloseOtherWin();
};

// Fills the placeholder in the texts of "More stars". Offered: no language has one there today.
class StarMoreControl : public Component
{
public:
	Ref<LocalizedText> TitleText;
	Ref<LocalizedText> TextualText;

	void Start() override;
};
