#include "economy/ads/Admob.h"

#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "economy/ads/AdLog.h"
#include "economy/ads/AdsFactory.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "platform/Build.h"
#include "platform/Device.h"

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
	const auto& forPlayers = failures[kind] == 0 ? MediationIds : FloorsIds;
	const std::string& id = (debug ? DemoIds : forPlayers)[std::size_t(kind)];
	Port().Load(kind, id, [kind, self = Ref<Admob>(this)](const AdEvent& event) {
		LogAd(kind, event);
		if (self && kind == AdKind::Banner)
			self->HearBanner(event);
		else if (self)
			self->Hear(kind, event);
	});
}

void Admob::AskNext(AdKind kind)
{
	Get<AdsFactory>()->AskNext(kind, GetName());
}

void Admob::CreateBanner()
{
	if (!isEnabled) {
		AskNext(AdKind::Banner);
	} else if (hasBannerView) {
		ShowOrHideBanner();
	} else {
		hasBannerView = true;
		Port().PlaceBanner(Get<AdsFactory>()->BannerAlign == VerticalAligns::Top);
		Load(AdKind::Banner);
	}
}

void Admob::ShowOrHideBanner()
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
		Get<AdsFactory>()->OnBannerLoaded(GetName());
		ShowOrHideBanner();
	} else if (event.type == AdEvent::LoadFailed && ++failures[AdKind::Banner] <= AgainTimesMax) {
		DestroyBanner();
		CreateBanner();
	}
}

void Admob::Request(AdKind kind)
{
	if (!isEnabled)
		AskNext(kind);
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
	switch (event.type) {
	case AdEvent::Loaded:
	case AdEvent::Opened:
		failures[kind] = 0;
		break;
	case AdEvent::Rewarded:
		Get<AdsFactory>()->OnVideoReward();
		// Another network may fetch the next video meanwhile.
		AskNext(kind);
		break;
	case AdEvent::ShowFailed:
		failures[kind]++;
		AskNext(kind);
		// One that never opened is over too, or a video would count as watched when its time runs out.
		[[fallthrough]];
	case AdEvent::Closed:
		if (kind == AdKind::Video)
			Get<AdsFactory>()->OnRewardedVideoClosed();
		else
			Get<AdsFactory>()->OnInterstitialClosed();
		break;
	default:
		break;
	}
}
