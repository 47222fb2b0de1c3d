#pragma once

// The world map around its trail of levels: what the player has, the way into a level, the windows of all that can be
// done between levels, and the moment in which a won level's gains come home. Other screens find it by the name
// "MapScene".
//
// Whatever opens or moves there by itself waits until the map is free: no window is open, the weekly collection has
// counted, and the loading screen has gone. Who has waited longest comes first.

#include "engine/core/Template.h"

#include <string>

class ActFactory;
class CandyCollect;
class CanvasGroup;
class InputField;
class Text;
class WindowController;

class MapController : public Component
{
public:
	static inline Ref<MapController> instance;

	// Opens the start window of LevelFactory::CurrentLevel, which the caller has set, as soon as the map is free.
	void ObjectivesButtonClick();
	// The same at once, over whatever is open.
	void ShowStartWindow();
	// For a player who came from a level without a life: the same window.
	void LifeButtonClick() { ObjectivesButtonClick(); }
	// The same for the newest level, and for one that a tester has typed.
	void HeaderClick();
	void ObjectivesNewButtonClick2();
	// Straight into the level.
	void GoToPlayNew();
	// For testers: the game plays by itself.
	void OnClick_AILevel_TestPass(int startLevel);

	Routine WaitUntilFree() const;
	// Nothing is open, about to open, or on its way home.
	bool IsAtRest() const { return IsFree() && !MaskWait->IsActive(); }
	void IsShowAdMob();
	void TopLifeAddEffect() { Jump(TopsLife); }
	void PassLevelGift() { Jump(GiftBtn); } // offered
	// Counters and events step out of sight for a window that needs their place.
	void ShowEdges(bool shown) const;

	Ref<Object> HeaderIcon;   // the player's figure on the trail
	Ref<Object> NextLevelBtn; // the newest level's button, if it is in view
	// Where the figure's tip touches its button.
	static constexpr Vec2 AboveButton{0, 60};
	void PutHeaderOn(Object* button);
	void PutHeaderAway();

	// ---- MapWindows.cpp ----

	// By the name of its template; none if it is open already or may not open now. The table there also names the
	// operations for their buttons.
	WindowController* OpenWindow(std::string_view name);
	static std::vector<std::string_view> WindowNames(); // for tests
	// The same without anybody's asking, as soon as the map is free. Ends when the player has closed it.
	Routine OpenByItself(std::string_view name);
	void ShopWinButtonClick();
	// A video that earns nothing.
	Routine PlayVideoAd(); // offered
	// On to the next map, or back to the one before.
	void MapDeliveryBtn(bool returnMap);

	// ---- MapEvents.cpp ----

	// Opens what belongs to that event.
	void ActivityButtonClick(int id);
	// Offered: an award in its window, what a basket holds, an event's gift in the window that is open, an award
	// without a window, and the coins for a video.
	void ActivityCollectAward(const std::string& award);
	void ShopWinGiftButtonClick(const std::string& pack);
	Routine WaitOpenGiftPopup(int activity);
	Routine StarAwardResult(std::string award);
	void OnViewAdCompleted();

	// ---- MapArrival.cpp ----

	// A tap while gains come home.
	void HurryArrival();
	// The player's figure still stands at the level that was won, and will walk on to the newest one.
	bool WalksOn() const { return gains.toNextLevel; }
	// A star has landed on its counter.
	void AddStarNum();
	// The free turn that waits at the player's level, as soon as the map is free.
	Routine OfferTurn();
	// Once in a player's life, whatever the answer.
	Routine AskForRating();

	// ---- MapFlights.cpp ----

	// From one thing on the screen to another, in a straight line and above all windows; nothing flies from or to a
	// hidden one. Type 0 is a coin. Offered: number 4, the last of five, makes their counter jump, and type 1 is a
	// life.
	void SShowShootingEffectFun(Object* from, Object* to, int type, int number);

	Ref<Object> Trail;
	Template Page; // in its place, if the settings ask for fixed pages
	Template StarShow;
	Ref<InputField> LevelGoToText;
	Ref<Text> coinText;
	Ref<Text> starText;
	Ref<Text> zhuCoinText;
	Ref<Object> StarObj; // stars fly here
	Ref<Object> StarRed; // a chest can be opened
	std::vector<Ref<CanvasGroup>> Edges;
	Ref<Object> TopsLife;
	Ref<Object> TopsGold;
	Ref<Object> ZhuBtn;
	Ref<Object> SeasonBtn;
	Ref<Object> GiftBtn;
	Ref<Object> IsGetPicShop; // the dot on the shop's button
	std::vector<Ref<ActFactory>> ActivityIconList;
	Ref<CandyCollect> Weekly;
	std::vector<Template> EndShootingEffectPrefab;
	float FlyTime = 0.5f;
	Ref<Object> zhogxin;  // where flights start
	Ref<Object> MaskWait; // over the map while gains come home

	void Awake() override;
	void Start() override;

private:
	static constexpr int CountSteps = 20;

	bool IsFree() const;
	static void Jump(const Ref<Object>& counter);
	Routine OpenStartWindow();
	Running startWindow;
	Routine OpenLevelPopup();
	void OnClick_AILevel();

	// The counters. Coins count up to the present amount, once nothing flies there any more.
	void UpdateCoinAmountLabel();
	Routine CountCoins();
	Running countingCoins;
	void TopsGoldAddEffect() { Jump(TopsGold); }
	void updateStarAward();
	void ShowStars();
	void ShowChestSign();
	bool IsChestReady() const { return MaxStarNum > 0 && CurHaveStarNum >= MaxStarNum; }
	int CurHaveStarNum = 0; // towards the next chest, which asks for so many
	int MaxStarNum = 0;
	void UpdateZhuBtnShow();
	void ShowPiggy(int coins) const;

	// MapEvents.cpp: the events' buttons follow the calendar.
	void ListenToEvents();
	void updateActivityIconList();
	// With the thanks for a sign-in, and once in a run with the daily gift.
	Routine Greet();
	Routine CheckSaiJiLevelUp();

	// MapArrival.cpp: what the last level has brought, and the counters do not show yet.
	struct Gains
	{
		int stars = 0;
		int coins = 0; // in the piggy bank
		bool shell = false;
		bool toNextLevel = false; // a fixed page sees to that itself (PageArrival.cpp)
	};
	Gains gains;
	Running arrival;
	Routine AddStarEffect();
	void EndArrival();
	Routine LiftMask();
	// What waits in the season and on the road, and then perhaps the next level's start window.
	Routine GoOn(Gains home);
	// What passed levels have brought, until it has been collected.
	Routine OpenPresents();
	Routine FlyStars(int stars);
	void CountStar();
	// A moment later, the counter tells that a chest can be opened.
	Routine ShowStarTips();
	Routine FillPiggy(int coins);
	Routine BringShell();
	Routine WalkOn();

	// MapFlights.cpp
	enum class Fly
	{
		Coin,
		Shell,
		Star
	};
	// In an arc.
	void GoldFlyEffect(Object* from, Object* to, Fly what);
	void Land(Fly what);
	Routine ShowShootingEffect(Ref<Object> from, Ref<Object> to, int type, int number);
};
