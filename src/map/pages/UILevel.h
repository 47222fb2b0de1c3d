#pragma once

// A level on a fixed page. It looks like one on the long trail, and tells the map's small stories itself: a level that
// was just passed shows its stars again and hands over the page's gift; to a new one the player's marker walks, and
// what it brings is shown, one thing after the other, before its start popup opens.

#include "engine/core/Template.h"

class Animator;
class FixedPage;
class LevelBtnController;

class UILevel : public Component
{
public:
	int level = 0;
	// On the last level of a page: its gift, and the same once it is taken.
	std::vector<Ref<Object>> AwardBtn;
	Ref<Animator> anim;
	Template MaplevelPrefab;                // it opens
	Template MapstarPrefab;                 // one of its stars is shown again
	Template AwardLevelEffcetPrefab;        // it brings a turn at the wheel
	Template ChallengeLevelAwardShowPrefab; // what is in the gift

	void LevelClick();
	void ChallengeLevelAwardClick();
	// A star has landed on it.
	void SetStarPic(int num);

	void Start() override;

private:
	void SetUpCurrent();
	void Settle() const;
	// 1 for the right of it, -1 for the left.
	float FreeSide() const;
	void PutBeside(Object& mark) const;
	void ShowGiftMarks() const;
	bool HasLevelAward() const;
	Routine MovePerson();
	Routine ShowStarEffect();
	Routine GetMapGift();
	Routine WaitShowGuide();
	Routine ShowGiftTip();

	Ref<LevelBtnController> button;
	Ref<FixedPage> page;
	Running giftTip;
};

// The mark of a level that brings a turn at the lucky wheel.
class LevelUpGiftController : public Component
{
public:
	void BtnClick();
};
