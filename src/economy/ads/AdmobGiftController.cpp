#include "economy/ads/AdmobGiftController.h"

#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/player/Items.h"
#include "data/player/VideoCounts.h"
#include "data/save/GameUtil.h"
#include "data/settings/BaseConfig.h"
#include "data/text/LocalizedText.h"
#include "economy/ads/AdsFactory.h"
#include "economy/ads/VideoOffer.h"
#include "economy/daily/Cooldown.h"
#include "economy/rewards/GiftController.h"
#include "economy/rewards/StarRewardItemController.h"
#include "engine/core/Random.h"
#include "engine/draw/Text.h"

static const auto admobGiftControllerDescription =
    Describe<AdmobGiftController>("AdmobGiftController")
        .Field("GiftBg", &AdmobGiftController::GiftBg)
        .Field("GiftItem", &AdmobGiftController::GiftItem)
        .Field("RandomItemId", &AdmobGiftController::RandomItemId)
        .Field("RandomItemNumMin", &AdmobGiftController::RandomItemNumMin)
        .Field("RandomItemNumMax", &AdmobGiftController::RandomItemNumMax)
        .Field("WaitVideoBtn", &AdmobGiftController::WaitVideoBtn)
        .Field("NextFreeTurnTimerText", &AdmobGiftController::NextFreeTurnTimerText)
        .Field("LoadingText", &AdmobGiftController::LoadingText)
        .Field("LeftText", &AdmobGiftController::LeftText)
        .Field("GiftItemText", &AdmobGiftController::GiftItemText)
        .Operation("GetGift", &AdmobGiftController::GetGift);
static const auto adsGiftControllerDescription = Describe<AdsGiftController>("AdsGiftController")
                                                     .Field("GiftBg", &AdsGiftController::GiftBg)
                                                     .Field("GiftItem", &AdsGiftController::GiftItem)
                                                     .Operation("PlayVideoAd", &AdsGiftController::PlayVideoAd)
                                                     .Operation("CloseWin", &AdsGiftController::CloseWin);

static constexpr float UnwrapTime = 0.8f;

void VideoGift::Unwrap(AwardItem item) const
{
	DataBase::Instance()->AwardItemId = item.id;
	DataBase::Instance()->AwardItemNum = item.count;
	GiftBg->SetActive(false);
	GiftItem->object->SetActive(true);
	GiftItem->SetInfo(item.id, item.count, true, true);
	MusicFactory::Current()->Play("CollectMore");
}

void AdmobGiftController::Update()
{
	VideoCounts::OtherDayCheck();
	const int left = std::max(0, BaseConfig::Instance()->AdsTimesFreegiftMax - VideoCounts::AdsTimesFreegift);
	const int wait = left > 0 ? FreeGiftClock.SecondsLeft() : GameUtil::SecondsLeftToday();
	auto* video = Get<VideoOffer>();
	video->SetOffered(!awardGetShow && wait == 0);
	WaitVideoBtn->SetActive(!awardGetShow && wait > 0);
	NextFreeTurnTimerText->text = left > 0 ? GameUtil::MinutesText(wait) : GameUtil::HoursText(wait);
	LoadingText->SetActive(!awardGetShow && wait == 0 && !video->VideoBtn->IsActive() && !video->IsWatching());
	LeftText->Fill({std::to_string(left)});
	GiftItemText->object->SetActive(awardGetShow || left > 0);
}

AwardItem AdmobGiftController::Draw() const
{
	const auto drawn = std::size_t(Random::Whole(0, int(RandomItemId.size())));
	return {RandomItemId.at(drawn), Random::Whole(RandomItemNumMin.at(drawn), RandomItemNumMax.at(drawn) + 1)};
}

void AdmobGiftController::GetGift()
{
	const CounterHold hold;
	++VideoCounts::AdsTimesFreegift;
	FreeGiftClock.Restart();
	const AwardItem item = Draw();
	GrantAward({item});
	Run(ShowAwrad(item));
}

Routine AdmobGiftController::ShowAwrad(AwardItem item)
{
	const CounterHold hold;
	awardGetShow = true;
	Update();
	Unwrap(item);
	GiftItemText->Show("IDS_COMMON_GIFTFREE_" + std::to_string(item.id), {std::to_string(item.count)});
	co_await Seconds(UnwrapTime);
	GiftController::Show({item});
	Get<WindowController>()->Close();
}

void AdsGiftController::Awake()
{
	VideoRewarded.Listen(this, [this] {
		if (std::exchange(awaitsVideo, false))
			ShowAwrad();
	});
}

void AdsGiftController::PlayVideoAd()
{
	if (!AdsFactory::current || Get<WindowController>()->IsClosing())
		return;
	if (AdsFactory::current->ShowVideoFast())
		awaitsVideo = true;
	else
		AdsFactory::current->RequestVideo();
}

// The level takes its booster from the stock, so that gets one more first.
void AdsGiftController::ShowAwrad()
{
	const AwardItem booster = {Random::Whole(ItemId::Item7, ItemId::Item8 + 1), 1};
	Unwrap(booster);
	GiftController::Open()->SetCommonInfo(AwardText({booster}), true, "PlayNew");
	Get<WindowController>()->Close();
}

void AdsGiftController::CloseWin()
{
	auto* window = Get<WindowController>();
	if (window->IsClosing())
		return;
	window->Close();
	WindowController::Open(Paths::ObjectivesNew, "Canvas");
}
