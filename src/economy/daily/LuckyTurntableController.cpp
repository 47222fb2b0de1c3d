#include "economy/daily/LuckyTurntableController.h"

#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/save/GameUtil.h"
#include "data/text/LocalizedText.h"
#include "economy/ads/VideoOffer.h"
#include "economy/daily/Cooldown.h"
#include "economy/rewards/AwardRow.h"
#include "economy/rewards/GiftController.h"
#include "economy/rewards/PageGifts.h"
#include "economy/rewards/StarRewardItemController.h"
#include "economy/shop/ShopController.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"

#include <numbers>

using Wheel = LuckyTurntableController;

static const auto wheelDescription = Describe<Wheel>("LuckyTurntableController")
                                         .Field("Sectors", &Wheel::Sectors)
                                         .Field("SpinCost", &Wheel::SpinCost)
                                         .Field("boosterRewardCount", &Wheel::boosterRewardCount)
                                         .Field("IsFreeTurnEnabled", &Wheel::IsFreeTurnEnabled)
                                         .Field("IsPaidTurnEnabled", &Wheel::IsPaidTurnEnabled)
                                         .Field("Circle", &Wheel::Circle)
                                         .Field("Pointer", &Wheel::Pointer)
                                         .Field("FreeTurnButton", &Wheel::FreeTurnButton)
                                         .Field("PaidTurnButton", &Wheel::PaidTurnButton)
                                         .Field("CostText", &Wheel::CostText)
                                         .Field("NextTurnTimerWrapper", &Wheel::NextTurnTimerWrapper)
                                         .Field("NextFreeTurnTimerText", &Wheel::NextFreeTurnTimerText)
                                         .Field("DeltaCoinsObj", &Wheel::DeltaCoinsObj)
                                         .Field("Prize", &Wheel::Prize)
                                         .Field("CloseGetBtn", &Wheel::CloseGetBtn)
                                         .Operation("TurnWheelButtonClick", &Wheel::TurnWheelButtonClick)
                                         .Operation("TurnWheelForCoins", &Wheel::TurnWheelForCoins)
                                         .Operation("HideCoinsDeltaClick", &Wheel::HideCoinsDeltaClick)
                                         .Operation("GetVideoAward", &Wheel::GetVideoAward)
                                         .Operation("JustShowGift", &Wheel::JustShowGift);

static constexpr float SpinTime = 4;
static constexpr int Turns = 6;
static constexpr float SectorAngle = 360.0f / Wheel::SectorCount;
// Where the pictures lie on the wheel.
static constexpr float PrizeRadius = 272;
static constexpr float PrizeScale = 0.66f;

// Of the pegs between the sectors, the one at the pointer.
static long PegAt(float rotation)
{
	return std::lround(rotation / SectorAngle);
}

// The wheel speeds up gently and slows down gently: its way after a part of the time, both from 0 to 1.
static float WayAt(float time)
{
	return time * time * time * (10 + time * (6 * time - 15));
}

AwardItem Wheel::PrizeOf(int sector) const
{
	return RewardOf(Sectors[std::size_t(sector)], boosterRewardCount);
}

void Wheel::Awake()
{
	CostText->text = std::to_string(SpinCost);
	NextTurnTimerWrapper->SetActive(IsFreeTurnEnabled);
	for (int sector = 0; sector < SectorCount; sector++) {
		const float degrees = float(sector) * SectorAngle;
		const float radians = degrees * std::numbers::pi_v<float> / 180;
		const Vec3 place = {std::sin(radians) * PrizeRadius, std::cos(radians) * PrizeRadius};
		auto* cell = Prize->ItemPrefab.Make<StarRewardItemController>(place, Circle);
		cell->SetInfo(PrizeOf(sector).id, PrizeOf(sector).count, false, false);
		cell->object->rotation = -degrees;
		cell->object->scale = {PrizeScale, PrizeScale};
	}
	Update();
}

bool Wheel::HasFreeSpin()
{
	return FreeSpinClock.IsOver() || PageGifts::HasTurn();
}

void Wheel::Update()
{
	// The next spin is offered half a second after the last prize has faded, when that clip ends: it comes under the
	// finger that has just collected, and may tap on.
	const bool idle = IsIdle() && !DeltaCoinsObj->IsPlaying();
	const bool free = IsFreeTurnEnabled && HasFreeSpin();
	FreeTurnButton->SetActive(idle && free);
	PaidTurnButton->SetActive(idle && !free && IsPaidTurnEnabled);
	if (free)
		NextFreeTurnTimerText->SetKey("IDS_COMMON_WHEEL_READY");
	else
		NextFreeTurnTimerText->Write(GameUtil::HoursText(FreeSpinClock.SecondsLeft()));
	auto* video = Get<VideoOffer>();
	video->SetOffered(showsPrize);
	CloseGetBtn->SetActive(showsPrize && !video->IsWatching());
}

void Wheel::TurnWheelButtonClick()
{
	if (!IsIdle())
		return;
	if (IsFreeTurnEnabled && HasFreeSpin())
		spinning = Run(TurnWheel(true));
	else if (IsPaidTurnEnabled && DataBase::Instance()->playerCoin < SpinCost)
		ShopController::Open();
	else if (IsPaidTurnEnabled)
		TurnWheelForCoins();
}

void Wheel::TurnWheelForCoins()
{
	if (IsIdle())
		spinning = Run(TurnWheel(false));
}

Routine Wheel::TurnWheel(bool isFree)
{
	// Counters would give the prize away.
	const CounterHold hold;
	if (!isFree)
		DataBase::Instance()->SavePlayerCoin(-SpinCost);
	// A turn that was won on the road goes first.
	else if (!PageGifts::TakeTurn())
		FreeSpinClock.Restart();
	const int sector = Random::Whole(0, SectorCount);
	prize = PrizeOf(sector);
	DataBase::Instance()->AwardItemId = prize.id;
	DataBase::Instance()->AwardItemNum = prize.count;
	GrantAward({prize});

	Get<WindowController>()->StayOpen(SpinTime);
	co_await TurnTo(sector);
	ShowPrize();
}

Routine Wheel::TurnTo(int sector)
{
	const float from = std::fmod(Circle->rotation, 360.0f);
	const float to = float(sector) * SectorAngle - Turns * 360;
	long peg = PegAt(from);
	for (float time = 0; time <= SpinTime; time += Time::Delta()) {
		Circle->rotation = std::lerp(from, to, WayAt(time / SpinTime));
		if (PegAt(Circle->rotation) != peg) {
			peg = PegAt(Circle->rotation);
			Pointer->Play();
			MusicFactory::Current()->PlayWheelRotateSound();
		}
		co_await NextFrame();
	}
	Circle->rotation = to;
}

void Wheel::ShowPrize()
{
	showsPrize = true;
	DeltaCoinsObj->object->SetActive(true);
	DeltaCoinsObj->Play("LuckySpinAward");
	Prize->Show({prize});
	Prize->object->GetInChildren<StarRewardItemController>()->num->text = "+" + std::to_string(prize.count);
	AwardShown.Announce({prize});
	if (prize.id == ItemId::Gold)
		MusicFactory::Current()->Play("WheelWin");
	else
		MusicFactory::Current()->GiftGetAudio();
}

void Wheel::HidePrize()
{
	showsPrize = false;
	DeltaCoinsObj->Play("LuckySpinAwardHide");
	Update();
}

void Wheel::HideCoinsDeltaClick()
{
	if (!showsPrize)
		return;
	Prize->Collect();
	HidePrize();
}

void Wheel::GetVideoAward()
{
	Prize->Show({});
	HidePrize();
	GiftController::Show({{prize.id, 2 * prize.count}});
	GrantAward({prize});
}

void Wheel::JustShowGift()
{
	if (prize.count > 0 && !WindowController::IsOpen("Gift"))
		GiftController::Show({prize});
}
