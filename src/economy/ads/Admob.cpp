#include "economy/ads/Admob.h"

#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "economy/ads/AdsFactory.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "platform/Build.h"
#include "platform/Device.h"

#include <sstream>

static const auto admobDescription = Describe<Admob>("Admob")
                                         .Field("MediationIds", &Admob::MediationIds)
                                         .Field("FloorsIds", &Admob::FloorsIds)
                                         .Field("DemoIds", &Admob::DemoIds)
                                         .Field("TestDeviceIds", &Admob::TestDeviceIds)
                                         .Field("AgainTimesMax", &Admob::AgainTimesMax);
static const auto vungleAdsDescription = Describe<VungleAds>("VungleAds");

static Advertising& Port()
{
	return *Device::Get().advertising;
}

static void Report(std::string_view message)
{
	if (AdsFactory::current)
		AdsFactory::current->OnAdEvent(message);
}

static void ReportFailure(AdKind kind)
{
	constexpr const char* messages[] = {"admob-no", "admob-interstitial-no", "admob-video-no"};
	Report(messages[int(kind)]);
}

// An ad that fails is nothing that the game did wrong, so it is no more than a warning.
static void WriteLog(AdKind kind, const AdEvent& event)
{
	constexpr const char* names[] = {"Banner view", "Interstitial ad", "Rewarded ad"};
	std::ostringstream line;
	line << names[int(kind)];
	switch (event.type) {
	case AdEvent::Loaded:
		line << (kind == AdKind::Banner ? " loaded an ad" : " loaded") << " with response : " << event.text;
		break;
	case AdEvent::LoadFailed:
		return Log::Warning(line.str() + " failed to load an ad with error : " + event.text);
	case AdEvent::ShowFailed:
		return Log::Warning(line.str() + " failed to open full screen content with error : " + event.text);
	case AdEvent::Opened:
		line << " full screen content opened.";
		break;
	case AdEvent::Closed:
		line << " full screen content closed.";
		break;
	case AdEvent::Rewarded:
		line << " granted a reward: " << event.amount << " " << event.text;
		break;
	case AdEvent::Paid:
		line << " paid " << event.amount << " " << event.text << ".";
		break;
	case AdEvent::Impression:
		line << " recorded an impression.";
		break;
	case AdEvent::Clicked:
		line << " was clicked.";
		break;
	}
	Log::Info(line.str());
}

void Admob::SetEnabled(bool on)
{
	if (on == isEnabled)
		return;
	if (on && !Device::Get().consent->CanRequestAds())
		return Log::Warning("not !! ConsentInformation.CanRequestAds!");
	isEnabled = on;
	if (!on)
		return;
	Port().SetTestDevices(TestDeviceIds);
	Port().Start([] {});
	Load(AdKind::Video);
}

bool Admob::IsReady(AdKind kind) const
{
	return Port().CanShow(kind);
}

void Admob::Load(AdKind kind)
{
	const bool debug = BaseConfig::Instance()->versionDebug == Build::DebugNumber();
	const auto& ids = debug ? DemoIds : Failures(kind) < 1 ? MediationIds : FloorsIds;
	Port().Load(kind, ids[std::size_t(kind)], [kind, self = Ref<Admob>(this)](const AdEvent& event) {
		WriteLog(kind, event);
		if (self && kind == AdKind::Banner)
			self->HearBanner(event);
		else if (self)
			self->Hear(kind, event);
	});
}

void Admob::CreateBanner()
{
	if (!isEnabled) {
		ReportFailure(AdKind::Banner);
	} else if (hasBannerView) {
		ShowBannerIfAllowed();
	} else {
		hasBannerView = true;
		Port().PlaceBanner(Get<AdsFactory>()->BannerAlign == VerticalAligns::Top);
		Load(AdKind::Banner);
	}
}

void Admob::ShowBannerIfAllowed()
{
	if (DataBase::Instance()->AdMobIsHide())
		HideBanner();
	else
		Port().Show(AdKind::Banner);
}

void Admob::HideBanner()
{
	Port().HideBanner();
}

void Admob::DestroyBanner()
{
	hasBannerView = false;
	Port().Discard(AdKind::Banner);
}

void Admob::HearBanner(const AdEvent& event)
{
	if (!hasBannerView) {
		// It was given up while it loaded.
		DestroyBanner();
	} else if (event.type == AdEvent::Loaded) {
		Report("admob-yes");
		ShowBannerIfAllowed();
	} else if (event.type == AdEvent::LoadFailed && ++Failures(AdKind::Banner) <= AgainTimesMax) {
		DestroyBanner();
		CreateBanner();
	}
}

void Admob::Request(AdKind kind)
{
	if (!isEnabled)
		ReportFailure(kind);
	else if (!IsReady(kind))
		Load(kind);
}

void Admob::Show(AdKind kind)
{
	if (IsReady(kind))
		Port().Show(kind);
}

void Admob::Hear(AdKind kind, const AdEvent& event)
{
	if (event.type == AdEvent::Loaded || event.type == AdEvent::Opened)
		Failures(kind) = 0;
	if (event.type == AdEvent::ShowFailed && ++Failures(kind) <= AgainTimesMax)
		ReportFailure(kind);
	// One that never opened is over too, or a video would count as watched when its time runs out.
	const bool isOver = event.type == AdEvent::Closed || event.type == AdEvent::ShowFailed;
	if (isOver && kind == AdKind::Interstitial) {
		Get<AdsFactory>()->OnInterstitialClosed();
	} else if (isOver) {
		Get<AdsFactory>()->OnRewardedVideoClosed();
	} else if (event.type == AdEvent::Rewarded) {
		Get<AdsFactory>()->OnVideoReward();
		// The next network may fetch one meanwhile.
		ReportFailure(kind);
	}
}
