/*
 * Runs the window of the free gift. Each Update works out from the day's remaining count and
 * FreeGiftClock whether the video is offered or a waiting time shown. Once it has been watched,
 * GetGift starts ShowAwrad, which grants the gift, unwraps it and closes the window. From then on
 * isUnwrapped keeps the offer away.
 */
#include "economy/ads/AdmobGiftController.h"

#include "app/windows/WindowController.h"
#include "data/player/VideoCounts.h"
#include "data/save/GameUtil.h"
#include "data/text/LocalizedText.h"
#include "economy/ads/AdsFactory.h"
#include "economy/ads/VideoGift.h"
#include "economy/ads/VideoOffer.h"
#include "economy/daily/Cooldown.h"
#include "economy/rewards/GiftController.h"
#include "engine/core/Random.h"
#include "engine/draw/Text.h"

static const auto admobGiftControllerDescription =
    Describe<AdmobGiftController>("AdmobGiftController")
        .Field("RandomItemId", &AdmobGiftController::RandomItemId)
        .Field("RandomItemNumMin", &AdmobGiftController::RandomItemNumMin)
        .Field("RandomItemNumMax", &AdmobGiftController::RandomItemNumMax)
        .Field("WaitVideoBtn", &AdmobGiftController::WaitVideoBtn)
        .Field("NextFreeTurnTimerText", &AdmobGiftController::NextFreeTurnTimerText)
        .Field("LoadingText", &AdmobGiftController::LoadingText)
        .Field("LeftText", &AdmobGiftController::LeftText)
        .Field("GiftItemText", &AdmobGiftController::GiftItemText)
        .Operation("GetGift", &AdmobGiftController::GetGift);

static constexpr float UnwrapTime = 0.8f;

void AdmobGiftController::Update()
{
	VideoCounts::OtherDayCheck();
	const int left = VideoCounts::AdsTimesFreegift.Left();
	// With gifts left, the short pause between two counts; with none left, the rest of the day.
	// The same test chooses minutes or hours for the text below.
	const int wait = left > 0 ? FreeGiftClock.SecondsLeft() : GameUtil::SecondsLeftToday();
	const bool isDue = !isUnwrapped && wait == 0;
	auto* video = Get<VideoOffer>();
	video->SetOffered(isDue);
	LoadingText->SetActive(isDue && !AdsFactory::IsVideoLoaded() && !video->IsWatching());
	WaitVideoBtn->SetActive(!isUnwrapped && wait > 0);
	NextFreeTurnTimerText->text = left > 0 ? GameUtil::MinutesText(wait) : GameUtil::HoursText(wait);
	LeftText->Fill({std::to_string(left)});
	GiftItemText->object->SetActive(isUnwrapped || left > 0);
}

AwardItem AdmobGiftController::Draw() const
{
	// One index reads all three lists, so they must be equally long; at() throws where one is too
	// short. Upper bounds are passed one beyond the last value: a range of 1 to 3 is asked for as
	// 1 and 4.
	const auto drawn = std::size_t(Random::Whole(0, int(RandomItemId.size())));
	return {RandomItemId.at(drawn), Random::Whole(RandomItemNumMin.at(drawn), RandomItemNumMax.at(drawn) + 1)};
}

Routine AdmobGiftController::ShowAwrad()
{
	const CounterHold hold;
	// Count, clock and award are settled before the first wait, so a routine cut short during the
	// unwrapping has already given the gift.
	++VideoCounts::AdsTimesFreegift;
	FreeGiftClock.Restart();
	const AwardItem item = Draw();
	GrantAward({item});

	// Set before Update, which then withdraws the offer and shows the item's text even if this was
	// the day's last gift.
	isUnwrapped = true;
	Get<WindowController>()->StayOpen(UnwrapTime);
	Update();
	Get<VideoGift>()->Unwrap(item);
	GiftItemText->Show("IDS_COMMON_GIFTFREE_" + std::to_string(item.id), {std::to_string(item.count)});
	co_await Seconds(UnwrapTime);
	Get<WindowController>()->Close();
	GiftController::Show({item});
}
