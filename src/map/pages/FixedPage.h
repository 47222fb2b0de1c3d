#pragma once

// The other form of the map, which the setting FixedPages chooses: one page of twenty levels at a time, the one in
// DataBase::ChooseMap, with a button at each end that turns it. It is a stretch of the same trail through the same
// lands.

#include "data/tables/Lands.h"
#include "engine/core/Template.h"

class LevelBtnController;
class LevelUpGiftController;

class FixedPage : public Component
{
public:
	// Its first child holds the pictures, so that each level's place among the children is its number on the page.
	Ref<Object> Levels;
	Template Picture;
	Ref<Object> NextBtn;
	Ref<Object> BackBtn;
	Ref<Object> Pin;         // marks the newest level, once the player has come there
	Ref<Object> GuideHand;   // for a player who has not begun
	Template MaplevelPrefab; // a level opens
	Template GiftLesson;

	// The marker walks to the newest level, and no level has been tapped meanwhile.
	bool IsOpenAuto = false;

	// Among `Levels`; also for levels of other pages.
	Vec2 PlaceOf(int level) const;
	// Called by the newest level when it appears.
	void BringPlayerTo(LevelBtnController& newest);

	void Awake() override;
	void Start() override;
	void Update() override;

private:
	void DrawLand() const;
	void Fit();

	// PageArrival.cpp
	void Settle(const LevelBtnController& newest) const;
	Routine MovePerson(LevelBtnController* newest);
	Routine WaitShowGuide(LevelBtnController* newest);
	Routine ShowMain25(LevelUpGiftController* gift);

	int first = 1;
	int last = 1;
	float width = 0; // of the screen that it is fitted to
};

// At the top of a page. It leads on once all levels there are passed.
class NextMapBtnControl : public Component
{
public:
	Ref<Object> LockBtn;
	Ref<Object> OpenBtn;

	void BtnClick();
	// For its twin at the foot of the page.
	void BackClick();

	void Start() override;
};

// The hand that asks a new player to begin.
class GuideFingerController : public Component
{
public:
	void HandObjMapClick();
};
