#include "economy/daily/RedDots.h"

#include "data/player/VideoCounts.h"
#include "data/save/GameUtil.h"
#include "economy/daily/Cooldown.h"
#include "economy/daily/LuckyTurntableController.h"
#include "economy/daily/SevenDays.h"
#include "economy/events/Badge.h"
#include "engine/core/Describe.h"
#include "engine/draw/Text.h"
#include "platform/Device.h"

static const auto signInItemDescription = Describe<SignInItem>("SignInItem")
                                              .Field("NextFreeTurnTimerText", &SignInItem::NextFreeTurnTimerText)
                                              .Field("IsGetPic", &SignInItem::IsGetPic)
                                              .Field("IsGetPicLuckSpin", &SignInItem::IsGetPicLuckSpin)
                                              .Field("IsGetPicShop", &SignInItem::IsGetPicShop);
static const auto redDotManagerDescription = Describe<RedDotManager>("RedDotManager")
                                                 .Field("DailySignOpen", &RedDotManager::DailySignOpen)
                                                 .Field("DailySignDot", &RedDotManager::DailySignDot)
                                                 .Field("LuckySpinOpen", &RedDotManager::LuckySpinOpen)
                                                 .Field("LuckySpinDot", &RedDotManager::LuckySpinDot)
                                                 .MayLack("LuckySpinDot");

void SignInItem::Awake()
{
	Every(0, 1, [this] {
		VideoCounts::OtherDayCheck();
		UpdateFreeTurnTimer();
		IsGetPicLuckSpin->Show(LuckyTurntableController::HasFreeSpin() ? 1 : 0);
		IsGetPicShop->ShowVideosLeft(VideoCounts::AdsTimesShopcoin.Left());
	});
}

void SignInItem::UpdateFreeTurnTimer()
{
	const int left = VideoCounts::AdsTimesFreegift.Left();
	const int wait = left > 0 ? FreeGiftClock.SecondsLeft() : 0;
	NextFreeTurnTimerText->text = wait > 0 ? GameUtil::MinutesText(wait) : "";
	if (wait > 0)
		IsGetPic->Show(0);
	else
		IsGetPic->ShowVideosLeft(left);
}

void RedDotManager::Awake()
{
	Every(0, 1, [this] {
		DailySignDot->SetActive(DailySignOpen && !SevenDays::Load().CanGet(Device::Get().calendar.Now()));
		if (LuckySpinDot && !LuckySpinOpen)
			LuckySpinDot->SetActive(false);
	});
}
