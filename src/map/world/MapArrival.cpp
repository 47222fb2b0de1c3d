// What a won level brought comes home: stars fly to their counter, coins into the piggy bank, a shell to the season,
// its present springs open, the player's figure walks on to the next level, and that level's start window opens.

#include "app/dialogs/Opinion.h"
#include "app/sound/MusicFactory.h"
#include "data/player/DataBase.h"
#include "data/reports/Reports.h"
#include "data/settings/BaseConfig.h"
#include "economy/events/weekly/CandyCollect.h"
#include "economy/rewards/GiftController.h"
#include "economy/rewards/PageGifts.h"
#include "economy/shop/CoinCounter.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "hud/Flights.h"
#include "map/pages/MapStarsFlyController.h"
#include "map/world/LevelBtnController.h"
#include "map/world/MapController.h"
#include "platform/Device.h"

#include <algorithm>

static constexpr float BetweenFlights = 0.1f;
static constexpr float FlightStands = 0.5f; // before it sets out
static constexpr float AfterStars = 1.5f;
static constexpr float AfterShell = 1;
static constexpr float ButtonJumps = 0.2f;
static constexpr float WalkTime = 0.5f;
static constexpr float HopHeight = 60;
static constexpr float StarTipsDelay = 0.5f;
static constexpr float MaskStays = 0.5f;
static constexpr int MostCoinFlights = 10;

// ---- The journey home ----

// On a fixed page, the new level sees to that itself.
static bool OpensNext()
{
	return DataBase::Instance()->IsPassMaxLevel && !BaseConfig::Instance()->FixedPages;
}

Routine MapController::AddStarEffect()
{
	MaskWait->SetActive(true);
	co_await WaitUntilFree();
	if (gains.stars > 0)
		co_await FlyStars(gains.stars);
	co_await WaitUntilFree();
	if (DataBase::Instance()->openedLevel > BaseConfig::Instance()->AppraiseOpenLevel)
		co_await AskForRating();
	co_await FillPiggy(gains.coins);
	co_await WaitUntilFree();
	if (gains.shell)
		co_await BringShell();
	co_await OpenPresents();
	// Still under the mask: a level tapped meanwhile would open its window, and the newest one would be played from it.
	if (OpensNext())
		co_await WalkOn();
	EndArrival();
}

void MapController::HurryArrival()
{
	Weekly->Hurry();
	if (arrival.IsOver())
		return;
	StopRoutines("arrival");
	Tween::StopAll(HeaderIcon);
	zhogxin->DestroyChildren();
	EndArrival();
}

// Everything is counted, however much of it has been shown.
void MapController::EndArrival()
{
	gains.stars = gains.coins = 0;
	updateStarAward();
	UpdateZhuBtnShow();
	Run(LiftMask());
	if (OpensNext() && NextLevelBtn)
		PutHeaderOn(NextLevelBtn);
	Run(GoOn(OpensNext()));
}

// Who taps once more to end the show does not mean the map.
Routine MapController::LiftMask()
{
	co_await Seconds(MaskStays);
	MaskWait->SetActive(false);
}

bool MapController::WalksOn() const
{
	return gains.stars > 0 && DataBase::Instance()->IsPassMaxLevel;
}

Routine MapController::GoOn(bool toNextLevel)
{
	co_await WaitUntilFree();
	if (gains.shell)
		co_await CheckSaiJiLevelUp();
	co_await OpenPresents();
	if (!BaseConfig::Instance()->FixedPages)
		co_await OfferTurn();
	if (toNextLevel)
		HeaderClick();
}

Routine MapController::OpenPresents()
{
	co_await WaitUntilFree();
	for (const int level : PageGifts::Waiting()) {
		const CounterHold untilItOpens;
		if (const Award things = PageGifts::Take(level); !things.empty())
			GiftController::Show(things);
		co_await WaitUntilFree();
	}
}

Routine MapController::OfferTurn()
{
	co_await WaitUntilFree();
	if (PageGifts::IsWaiting(DataBase::Instance()->openedLevel))
		co_await OpenByItself("LuckySpinPopup");
}

// ---- Its stages ----

Routine MapController::FlyStars(int stars)
{
	if (BaseConfig::Instance()->FixedPages) {
		const Ref<MapStarsFlyController> show = StarShow.Make<MapStarsFlyController>({}, zhogxin);
		show->PlayAni(stars);
		co_await Until([&show] { return !show; });
		co_return;
	}
	for (int star = 0; star < stars; star++) {
		GoldFlyEffect(zhogxin, StarObj, Fly::Star);
		co_await Seconds(BetweenFlights);
	}
	co_await Seconds(AfterStars);
	ShowChestSign();
}

void MapController::CountStar()
{
	gains.stars--;
	ShowStars();
	Jump(StarObj);
}

void MapController::AddStarNum()
{
	CountStar();
	MusicFactory::Current()->PlayStarSound2(std::min(gains.stars, 2));
	if (IsChestReady())
		Run(ShowStarTips());
}

Routine MapController::ShowStarTips()
{
	co_await Seconds(StarTipsDelay);
	ShowChestSign();
}

Routine MapController::AskForRating()
{
	if (!MayAskForRating())
		co_return;
	Device::Get().preferences.SetInt(Keys::is_pingfen_ok, 1);
	co_await OpenByItself("Appraise");
}

Routine MapController::FillPiggy(int coins)
{
	const int all = DataBase::Instance()->zhuCoin;
	if (coins > 0) {
		for (int coin = 0; coin < std::min(coins / 2, MostCoinFlights); coin++) {
			GoldFlyEffect(zhogxin, ZhuBtn, Fly::Coin);
			co_await Seconds(BetweenFlights);
		}
		Jump(ZhuBtn);
		co_await CountUp(zhuCoinText, all - coins, all, CountSteps);
		co_await Seconds(ButtonJumps);
	}
	ShowPiggy(all);
}

Routine MapController::BringShell()
{
	GoldFlyEffect(zhogxin, SeasonBtn, Fly::Shell);
	co_await Seconds(AfterShell);
	Jump(SeasonBtn);
	co_await Seconds(ButtonJumps);
}

Routine MapController::WalkOn()
{
	if (!NextLevelBtn) {
		Log::Warning("NextLevelBtnIsNULL");
		LogEventJustTimes("NextLevelBtnIsNULL");
		co_return;
	}
	HeaderIcon->SetActive(true);
	HeaderIcon->SetParentInPlace(NextLevelBtn);
	co_await Tween(HeaderIcon.Get()).JumpTo(NextLevelBtn->Get<LevelBtnController>()->MarkerPlace, HopHeight, WalkTime);
}

// ---- Flights ----

void MapController::GoldFlyEffect(Object* from, Object* to, Fly what)
{
	if (!from || !from->IsShown() || !to || !to->IsShown())
		return;
	constexpr const char* pictures[] = {"interface/coin", "events/shell", "interface/star"};
	// What comes in numbers is scattered all around.
	const float least = what == Fly::Shell ? 0 : -1;
	Flights::current->Fly({.picture = Sprite(pictures[static_cast<int>(what)]),
	    .from = from->WorldPosition() + Vec3{Random::Real(least, 1), Random::Real(least, 1)},
	    .size = {1.2f, 1.2f},
	    .to = to,
	    .seconds = FlightStands + FlyTime,
	    .arrived = [this, what] { Land(what); },
	    .wait = FlightStands});
}

void MapController::Land(Fly what)
{
	if (what == Fly::Coin)
		MusicFactory::Current()->CoinAddAudio();
	else
		MusicFactory::Current()->PlayStarSound2(1);
	// What is still in the air when the show was cut short has been counted already.
	if (what == Fly::Star && gains.stars > 0)
		CountStar();
}

void MapController::SShowShootingEffectFun(Object* from, Object* to, int type, int number)
{
	Run(ShowShootingEffect(from, to, type, number));
}

Routine MapController::ShowShootingEffect(Ref<Object> from, Ref<Object> to, int type, int number)
{
	co_await NextFrame();
	if (!from || !from->IsShown() || !to || !to->IsShown())
		co_return;
	Object* shot = EndShootingEffectPrefab.at(static_cast<std::size_t>(type)).Make(Object::Find("CanvasH"));
	shot->SetWorldPosition(from->WorldPosition() + Vec3{Random::Real(0, 1), Random::Real(0, 1)});
	co_await Tween(shot).Wait(FlightStands).MoveToWorld(to->WorldPosition(), FlyTime).Ease(Ease::Linear);
	shot->Destroy();
	if (type == 1)
		TopLifeAddEffect();
	else if (number == 4)
		TopsGoldAddEffect();
}
