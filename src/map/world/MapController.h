#pragma once

// The world map around its trail of levels: what the player has, the way into a level, the windows of all that can be
// done between levels, and the moment in which a won level's gains come home. Other screens find it by the name
// "MapScene".
//
// One window at a time is the current one. Whatever wants to open by itself waits until that has closed and the loading
// screen has gone.

#include "engine/core/Component.h"

#include <string>

class Image;
class Text;
class WindowController;

class MapController : public Component
{
public:
	static inline MapController* instance = nullptr;

	// ---- Into a level: LevelFactory::CurrentLevel, which the caller has set ----
	// Opens its start window as soon as the map is free.
	void ObjectivesButtonClick();
	// For a player who came from a level without a life: the same window.
	void LifeButtonClick(bool) { ObjectivesButtonClick(); }
	// Straight into the level.
	void GoToPlayNew();

	// ---- Windows ----
	Ref<Object> CurOpenWin;
	// By its short name in the table of MapWindows.cpp; none if it is open already or may not open now.
	WindowController* OpenWindow(const std::string& name);
	static bool HasWindow(std::string_view name);
	void CoinButtonClick() { OpenWindow("ShopWin"); }
	void ShowQuitWin();

	// ---- What the player has ----
	// Counts up to the present amount, once nothing flies there any more.
	void UpdateCoinAmountLabel();
	void TopLifeAddEffect() { Jump(TopsLife); }
	// Stars towards the next chest, and the gains of the last level if there are any.
	void updateStarAward();
	void UpdateZhuBtnShow();
	void IsShowAdMob();

	// ---- A won level comes home (MapArrival.cpp) ----
	enum class Fly
	{
		Coin,
		Star
	};
	// From one thing on the screen to another, in an arc; nothing flies from or to a hidden one.
	static void GoldFlyEffect(Object* from, Object* to, Fly what);

	// ---- The player's figure on the trail ----
	Ref<Object> HeaderIcon;
	Ref<Object> NextLevelBtn;                 // the newest level's button, if it is in view
	static constexpr float HeaderHeight = 66; // above the middle of its level's button
	void PutHeaderOn(Object* button);
	void PutHeaderAway();

	// ---- The game plays by itself, for testers ----
	void OnClick_AILevel();
	void OnClick_AILevel_TestPass(int startLevel);

	Ref<Text> coinText;
	Ref<Text> starText;
	Ref<Text> zhuCoinText;
	Ref<Object> StarObj; // stars fly here
	Ref<Object> StarRed; // a chest can be opened
	Ref<Object> TopsLife;
	Ref<Object> TopsGold;
	Ref<Object> ZhuBtn;
	Ref<Object> zhogxin;  // where flights start
	Ref<Object> MaskWait; // over the map while gains come home

	void Awake() override;
	void Start() override;
	void OnDestroy() override;

private:
	bool IsFree() const;
	static void Jump(const Ref<Object>& counter);
	void ShowStars();
	Routine OpenStartWindow();
	Routine OpenLevelPopup();
	Routine CountCoins();

	Routine AddStarEffect();
	Routine AskForRating();
	Routine FillPiggy(int coins);
	Routine WalkOn();

	int CurHaveStarNum = 0;
	int MaxStarNum = 0;
};

// Hides its button until the window exists that it opens.
class MapButton : public Component
{
public:
	std::string Window;
	void Click();
	void Awake() override;
};
