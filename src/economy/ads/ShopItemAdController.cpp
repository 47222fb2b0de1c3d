#include "economy/ads/ShopItemAdController.h"

#include "app/sound/MusicFactory.h"
#include "data/player/VideoCounts.h"
#include "data/text/LocalizedText.h"
#include "economy/ads/AdsFactory.h"
#include "economy/ads/VideoOffer.h"
#include "economy/rewards/GiftController.h"
#include "engine/draw/Text.h"

static const auto shopItemAdControllerDescription =
    Describe<ShopItemAdController>("ShopItemAdController")
        .Field("isThanksgiving", &ShopItemAdController::isThanksgiving)
        .Field("Label", &ShopItemAdController::Label)
        .Field("RedText", &ShopItemAdController::RedText)
        .Operation("PlayGameAdsReturn", &ShopItemAdController::PlayGameAdsReturn);

void ShopItemAdController::Start()
{
	if (isThanksgiving) {
		Label->SetKey("IDS_COMMON_AUTUMN_VIDEO");
		auto* video = Get<VideoOffer>();
		video->Place = "TGCoin";
		// The reports have no name for its end.
		video->AwardEvent = "AdMob_Quest_TGCoin";
	}
	UpdateBtnType();
	Every(1, 1, [this] { UpdateBtnType(); });
}

const VideoCount& ShopItemAdController::Watched() const
{
	return isThanksgiving ? VideoCounts::AdsTimesTG : VideoCounts::AdsTimesShopcoin;
}

void ShopItemAdController::UpdateBtnType()
{
	const int left = Watched().Left();
	RedText->text = std::to_string(left);
	object->SetActive(AdsFactory::current && left > 0);
}

void ShopItemAdController::PlayGameAdsReturn()
{
	++Watched();
	GiftController::Give(isThanksgiving ? "9#20" : "9#10");
	MusicFactory::Current()->CoinAddAudio();
	UpdateBtnType();
}
