#include "economy/shop/ShopController.h"

#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "data/player/Counters.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "economy/ads/VideoOffer.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"

static const auto description = Describe<ShopController>("ShopController")
                                    .Field("CoinText", &ShopController::CoinText)
                                    .Field("GoldGetAni", &ShopController::GoldGetAni)
                                    .Field("VideosLeft", &ShopController::VideosLeft)
                                    .Operation("GetVideoCoins", &ShopController::GetVideoCoins);

static constexpr int CountSteps = 10;
static constexpr int CoinsForVideo = 10;

void ShopController::Open()
{
	if (!WindowController::IsOpen("ShopWin"))
		WindowController::Open(BaseConfig::ShopWin, "CanvasH");
}

void ShopController::Awake()
{
	CoinText->text = std::to_string(DataBase::Instance()->playerCoin);
	ShowVideosLeft();
	ItemChanged.Listen(this, [this](int item, int) {
		if (item == ItemId::Gold)
			UpdateCoins();
	});
}

void ShopController::ShowVideosLeft() const
{
	const BaseConfig& config = *BaseConfig::Instance();
	const int left = config.AdsTimesShopcoinMax - config.AdsTimesShopcoin;
	VideosLeft->text = std::to_string(left);
	if (left < 1)
		Get<VideoOffer>()->Withdraw();
}

void ShopController::GetVideoCoins()
{
	BaseConfig& config = *BaseConfig::Instance();
	++config.AdsTimesShopcoin;
	config.SaveAdsTimes();
	ShowVideosLeft();
	DataBase::Instance()->ItemsUpdate(ItemId::Gold, CoinsForVideo);
	MusicFactory::Current()->CoinAddAudio();
}

void ShopController::UpdateCoins()
{
	StopRoutines("count");
	Run(CountCoins(), "count");
}

Routine ShopController::CountCoins()
{
	co_await Until(CounterHold::None);
	GoldGetAni->Play("jump");
	const int from = std::stoi(CoinText->text);
	const int to = DataBase::Instance()->playerCoin;
	for (int step = 1; step <= CountSteps; step++) {
		CoinText->text = std::to_string(from + (to - from) * step / CountSteps);
		co_await NextFrame();
	}
}
