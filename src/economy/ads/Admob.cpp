/*
 * Drives the device's advertising port and passes what it reports on to AdsFactory. Load hands the
 * port one callback, which logs each event and sends it to HearBanner or Hear. Both keep the count
 * in `failures`, and that count chooses the ids of the next load. Nothing is requested until
 * SetEnabled has started the port.
 */
#include "economy/ads/Admob.h"

#include "data/player/DataBase.h"
#include "economy/ads/AdsFactory.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "platform/Device.h"

#include <sstream>

static const auto admobDescription = Describe<Admob>("Admob")
                                         .Field("MediationIds", &Admob::MediationIds)
                                         .Field("FloorsIds", &Admob::FloorsIds)
                                         .Field("DemoIds", &Admob::DemoIds)
                                         .Field("TestDeviceIds", &Admob::TestDeviceIds);
static const auto vungleAdsDescription = Describe<VungleAds>("VungleAds");

// So often in a run it tries again when a banner fails.
static constexpr int BannerAgainTimesMax = 2;

static Advertising& Port()
{
	return *Device::Get().advertising;
}

static std::string WhatHappened(AdKind kind, const AdEvent& event)
{
	std::ostringstream amount;
	amount << event.amount << " " << event.text;
	switch (event.type) {
	case AdEvent::Loaded:
		return (kind == AdKind::Banner ? "loaded an ad with response : " : "loaded with response : ") + event.text;
	case AdEvent::LoadFailed:
		return "failed to load an ad with error : " + event.text;
	case AdEvent::ShowFailed:
		return "failed to open full screen content with error : " + event.text;
	case AdEvent::Opened:
		return "full screen content opened.";
	case AdEvent::Closed:
		return "full screen content closed.";
	case AdEvent::Rewarded:
		return "granted a reward: " + amount.str();
	case AdEvent::Paid:
		return "paid " + amount.str() + ".";
	case AdEvent::Impression:
		return "recorded an impression.";
	case AdEvent::Clicked:
		return "was clicked.";
	}
	return {};
}

static void LogAd(AdKind kind, const AdEvent& event)
{
	// Indexed by the kind's number, so it must keep the order of AdKind.
	constexpr const char* names[] = {"Banner view ", "Interstitial ad ", "Rewarded ad "};
	const std::string line = names[int(kind)] + WhatHappened(kind, event);
	// An ad that fails is nothing that the game did wrong, so it is no error.
	if (event.type == AdEvent::LoadFailed || event.type == AdEvent::ShowFailed)
		Log::Warning(line);
	else
		Log::Info(line);
}

void Admob::SetEnabled(bool on)
{
	// The configuration switches the network on at each load, so a repeated call must not start
	// the port again. Without consent isEnabled stays off, and the next load of the configuration
	// tries once more.
	if (on == isEnabled)
		return;
	if (on && !Device::Get().consent->CanRequestAds())
		return Log::Warning("not !! ConsentInformation.CanRequestAds!");
	isEnabled = on;
	if (!on)
		return;
	// The test devices are set before the first video is requested.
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
	// A kind without an entry counts as 0 failures and takes MediationIds; from the first counted
	// failure on it takes FloorsIds.
	const auto& forPlayers = failures[kind] == 0 ? MediationIds : FloorsIds;
	const std::string& id = (Device::Get().IsForTesters() ? DemoIds : forPlayers)[std::size_t(kind)];
	// The answer may come after this component is gone. It is still logged then, but goes no
	// further.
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
		// Set before Load, because HearBanner throws away a banner that comes while this is off.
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
	// A load still under way is thrown away by HearBanner when its answer comes.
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
	} else if (event.type == AdEvent::LoadFailed && ++failures[AdKind::Banner] <= BannerAgainTimesMax) {
		// Failures 1 and 2 lead here, the third does not. A banner that loads does not reset the
		// count, so the two tries are for the whole run. The old view has to go first, or
		// CreateBanner would merely show it again.
		DestroyBanner();
		CreateBanner();
	}
}

void Admob::Request(AdKind kind)
{
	// One that is ready is kept, not loaded anew.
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
		// The next load takes the usual ids again.
		failures[kind] = 0;
		break;
	case AdEvent::Rewarded:
		Get<AdsFactory>()->OnVideoReward();
		// Another network may fetch the next video meanwhile.
		AskNext(kind);
		break;
	case AdEvent::ShowFailed:
		// Of interstitials and videos only a failed opening is counted; a failed load falls to the
		// default below.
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
