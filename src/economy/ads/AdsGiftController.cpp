#include "app/windows/WindowController.h"
#include "data/player/Items.h"
#include "data/settings/Paths.h"
#include "economy/ads/AdsFactory.h"
#include "economy/ads/VideoGift.h"
#include "economy/rewards/GiftController.h"
#include "engine/core/Describe.h"
#include "engine/core/Random.h"

namespace {

// A video for a booster that the coming level starts with. Only the testers' panel opens it.
class AdsGiftController : public Component
{
public:
	void PlayVideoAd();
	// On to the level's start window, without a booster.
	void CloseWin();

	void Awake() override;

private:
	void ShowAwrad();

	bool awaitsVideo = false;
};

const auto adsGiftControllerDescription = Describe<AdsGiftController>("AdsGiftController")
                                              .Operation("PlayVideoAd", &AdsGiftController::PlayVideoAd)
                                              .Operation("CloseWin", &AdsGiftController::CloseWin);

} // namespace

void AdsGiftController::Awake()
{
	VideoRewarded.Listen(this, [this] {
		if (awaitsVideo)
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
	awaitsVideo = false;
	const AwardItem booster = {Random::Whole(ItemId::Item7, ItemId::Item8 + 1), 1};
	Get<VideoGift>()->Unwrap(booster);
	GiftController::Open()->SetCommonInfo({booster}, true, "PlayNew");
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
