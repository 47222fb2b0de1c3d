// What a won level brought comes home: stars fly to their counter, coins into the piggy bank, the player's figure walks
// on to the next level, and that level's start window opens.

#include "app/sound/MusicFactory.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "hud/Flights.h"
#include "map/world/MapController.h"
#include "platform/Device.h"

#include <algorithm>

static constexpr float BetweenFlights = 0.12f;
static constexpr float FlightStands = 0.2f;
static constexpr float FlightTime = 0.9f;
static constexpr float WalkTime = 0.6f;
static constexpr int MostCoinFlights = 10;

void MapController::GoldFlyEffect(Object* from, Object* to, Fly what)
{
	if (!Flights::current || !from || !from->IsShown() || !to || !to->IsShown())
		return;
	Flights::current->Fly({.picture = Sprite(what == Fly::Star ? "interface/star" : "interface/coin"),
	    .from = from->WorldPosition(),
	    .size = {1.2f, 1.2f},
	    .to = to,
	    .seconds = FlightTime,
	    .arrived =
	        [what] {
		        if (what == Fly::Coin)
			        MusicFactory::Current()->CoinAddAudio();
		        else
			        MusicFactory::Current()->PlayStarSound2(1);
	        },
	    .wait = FlightStands});
}

Routine MapController::AddStarEffect()
{
	DataBase& data = *DataBase::Instance();
	MaskWait->SetActive(true);
	co_await Until([this] { return IsFree(); });

	const int stars = data.PassLevelAddStarNum;
	for (int star = 0; star < stars; star++) {
		GoldFlyEffect(zhogxin, StarObj, Fly::Star);
		After(FlightTime, [this] {
			CurHaveStarNum++;
			ShowStars();
			Jump(StarObj);
		});
		co_await Seconds(BetweenFlights);
	}
	co_await Seconds(FlightTime);
	co_await AskForRating();
	co_await FillPiggy(data.zhuCoinCurAdd);

	const bool opensNext = data.IsPassMaxLevel;
	data.PassLevelAddStarNum = 0;
	data.zhuCoinCurAdd = 0;
	data.IsPassMaxLevel = false;
	if (opensNext)
		co_await WalkOn();
	MaskWait->SetActive(false);
	if (opensNext) {
		LevelFactory::CurrentLevel = data.openedLevel;
		ObjectivesButtonClick();
	}
}

// Once in a player's life, after a won level.
Routine MapController::AskForRating()
{
	Preferences& store = Device::Get().preferences;
	if (store.GetInt(Keys::is_pingfen_ok) != 0 ||
	    DataBase::Instance()->openedLevel <= BaseConfig::Instance()->AppraiseOpenLevel || !HasWindow("Appraise"))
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

Routine MapController::WalkOn()
{
	if (!NextLevelBtn || !HeaderIcon->IsShown())
		co_return;
	HeaderIcon->SetParentInPlace(NextLevelBtn);
	co_await Tween(HeaderIcon.Get()).JumpTo({0, HeaderHeight}, 60, WalkTime);
}
