#include "economy/ads/ShopItemAdController.h"

#include "app/sound/MusicFactory.h"
#include "data/player/VideoCounts.h"
#include "economy/ads/AdsFactory.h"
#include "economy/rewards/GiftController.h"
#include "engine/draw/Text.h"

static const auto shopItemAdControllerDescription =
    Describe<ShopItemAdController>("ShopItemAdController")
        .Field("isThanksgiving", &ShopItemAdController::isThanksgiving)
        .Field("RedText", &ShopItemAdController::RedText)
        .Operation("PlayGameAdsReturn", &ShopItemAdController::PlayGameAdsReturn);

void ShopItemAdController::Start()
{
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
