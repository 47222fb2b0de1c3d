#include "economy/ads/PracticeAds.h"

#include "app/windows/WindowController.h"
#include "data/text/LocalizedText.h"
#include "engine/core/World.h"
#include "engine/draw/Image.h"
#include "engine/draw/Layout.h"
#include "engine/draw/Text.h"
#include "platform/Device.h"

static const auto practiceAdsDescription = Describe<PracticeAds>("PracticeAds")
                                               .Field("Banner", &PracticeAds::Banner)
                                               .Field("BannerText", &PracticeAds::BannerText)
                                               .Field("Tips", &PracticeAds::Tips)
                                               .Field("Video", &PracticeAds::Video)
                                               .Field("Interstitial", &PracticeAds::Interstitial);
static const auto practiceAdDescription = Describe<PracticeAd>("PracticeAd")
                                              .Field("Length", &PracticeAd::Length)
                                              .Field("Progress", &PracticeAd::Progress)
                                              .Field("SecondsLeft", &PracticeAd::SecondsLeft)
                                              .Operation("Close", &PracticeAd::Close)
                                              .MayLack("Progress", "SecondsLeft");

// None if the device has a real network, or nobody is looking.
static LocalAdvertising* StandIn()
{
	auto* network = dynamic_cast<LocalAdvertising*>(Device::Get().advertising.get());
	return network && network->draws ? network : nullptr;
}

void PracticeAds::Update()
{
	const LocalAdvertising* network = StandIn();
	if (!network)
		return;
	ShowBanner(*network);
	if (network->onScreen && !fullScreen) {
		const Template& ad = network->onScreen == AdKind::Video ? Video : Interstitial;
		fullScreen = WindowController::Open(ad.Path(), "AdCanvas", true)->object;
	}
}

void PracticeAds::ShowBanner(const LocalAdvertising& network)
{
	if (network.bannerVisible && !Banner->IsActive()) {
		BannerText->SetKey(Tips[nextTip++ % Tips.size()]);
		auto* layout = Banner->Get<Layout>();
		layout->anchor.y = layout->pivot.y = network.bannerAtTop ? 1 : 0;
	}
	Banner->SetActive(network.bannerVisible);
}

void PracticeAd::Update()
{
	if (Length <= 0)
		return;
	played = std::min(played + Time::RealDelta(), Length);
	Progress->fill = played / Length;
	SecondsLeft->text = std::to_string(int(std::ceil(Length - played)));
	if (played == Length)
		End(true);
}

void PracticeAd::End(bool watched)
{
	auto* window = Get<WindowController>();
	if (window->IsClosing())
		return;
	window->Close();
	if (LocalAdvertising* network = StandIn())
		network->CloseScreen(watched);
}
