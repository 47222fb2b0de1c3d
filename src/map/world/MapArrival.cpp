// What a won level brought comes home: stars fly to their counter, coins into the piggy bank, a shell to the season,
// the player's figure walks on to the next level, and that level's start window opens.

#include "app/sound/MusicFactory.h"
#include "data/player/DataBase.h"
#include "data/reports/Reports.h"
#include "data/settings/BaseConfig.h"
#include "engine/core/Random.h"
#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "hud/Flights.h"
#include "map/pages/MapStarsFlyController.h"
#include "map/world/LevelBtnController.h"
#include "map/world/MapController.h"
#include "platform/Device.h"

#include <algorithm>

static constexpr float BetweenFlights = 0.12f;
static constexpr float FlightStands = 0.2f;
static constexpr float FlightTime = 0.9f;
static constexpr float WalkTime = 0.6f;
static constexpr float ShotStands = 0.5f;
static constexpr float StarTipsDelay = 0.5f;
static constexpr float ButtonJumps = 0.2f;
static constexpr int MostCoinFlights = 10;

void MapController::GoldFlyEffect(Object* from, Object* to, Fly what)
{
	if (!Flights::current || !from || !from->IsShown() || !to || !to->IsShown())
		return;
	constexpr const char* pictures[] = {"interface/coin", "events/shell", "interface/star"};
	Flights::current->Fly({.picture = Sprite(pictures[static_cast<int>(what)]),
	    .from = from->WorldPosition(),
	    .size = {1.2f, 1.2f},
	    .to = to,
	    .seconds = FlightTime,
	    .arrived =
	        [what] {
		        if (what == Fly::Coin)
			        MusicFactory::Current()->CoinAddAudio();
		        else if (what == Fly::Shell)
			        MusicFactory::Current()->PlayStarSound2(1);
	        },
	    .wait = FlightStands});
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
	co_await Tween(shot).Wait(ShotStands).MoveToWorld(to->WorldPosition(), FlyTime).Ease(Ease::Linear);
	shot->Destroy();
	if (type == 1)
		TopLifeAddEffect();
	else if (number == 4)
		TopsGoldAddEffect();
}

void MapController::AddStarNum()
{
	int& flying = DataBase::Instance()->PassLevelAddStarNum;
	flying = std::max(flying - 1, 0);
	MusicFactory::Current()->PlayStarSound2(std::min(flying, 2));
	CurHaveStarNum++;
	ShowStars();
	Jump(StarObj);
	if (IsChestReady())
		Run(ShowStarTips());
}

Routine MapController::ShowStarTips()
{
	co_await Seconds(StarTipsDelay);
	StarRed->SetActive(IsChestReady());
}

Routine MapController::AddStarEffect()
{
	DataBase& data = *DataBase::Instance();
	MaskWait->SetActive(true);
	co_await Until([this] { return IsFree(); });

	co_await FlyStars(data.PassLevelAddStarNum);
	co_await AskForRating();
	co_await FillPiggy(data.zhuCoinCurAdd);
	co_await BringShell();

	// On a fixed page, the new level sees to that itself.
	const bool opensNext = data.IsPassMaxLevel && !BaseConfig::Instance()->FixedPages;
	data.zhuCoinCurAdd = 0;
	data.collect02CurAdd = 0;
	data.IsPassMaxLevel = false;
	if (opensNext)
		co_await WalkOn();
	MaskWait->SetActive(false);
	if (opensNext)
		HeaderClick();
}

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
		After(FlightTime, [this] { AddStarNum(); });
		co_await Seconds(BetweenFlights);
	}
	co_await Seconds(FlightTime);
}

// Once in a player's life, after a won level.
Routine MapController::AskForRating()
{
	Preferences& store = Device::Get().preferences;
	if (store.GetInt(Keys::is_pingfen_ok) != 0 ||
	    DataBase::Instance()->openedLevel <= BaseConfig::Instance()->AppraiseOpenLevel)
		co_return;
	OpenWindow("Appraise");
	store.SetInt(Keys::is_pingfen_ok, 1);
	co_await Until([this] { return IsFree(); });
}

Routine MapController::FillPiggy(int coins)
{
	const int all = DataBase::Instance()->zhuCoin;
	if (coins > 0 && ZhuBtn->IsShown()) {
		const int flights = std::min(coins / 2, MostCoinFlights);
		for (int coin = 0; coin < flights; coin++) {
			GoldFlyEffect(zhogxin, ZhuBtn, Fly::Coin);
			zhuCoinText->text = std::to_string(all - coins + coins * coin / flights);
			co_await Seconds(BetweenFlights);
		}
		co_await Seconds(FlightTime);
		Jump(ZhuBtn);
	}
	zhuCoinText->text = std::to_string(all);
}

Routine MapController::BringShell()
{
	if (DataBase::Instance()->collect02CurAdd <= 0 || !SeasonBtn->IsShown())
		co_return;
	GoldFlyEffect(zhogxin, SeasonBtn, Fly::Shell);
	co_await Seconds(FlightTime);
	Jump(SeasonBtn);
	co_await Seconds(ButtonJumps);
	CheckSaiJiLevelUp();
}

Routine MapController::WalkOn()
{
	if (!NextLevelBtn)
		LogEventJustTimes("NextLevelBtnIsNULL");
	if (!NextLevelBtn || !HeaderIcon->IsShown())
		co_return;
	HeaderIcon->SetParentInPlace(NextLevelBtn);
	co_await Tween(HeaderIcon.Get()).JumpTo(NextLevelBtn->Get<LevelBtnController>()->MarkerPlace, 60, WalkTime);
}
