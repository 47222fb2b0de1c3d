#include "economy/ads/AdsFactory.h"

#include "app/start/Transition.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "economy/ads/AdsConfig.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/sound/Audio.h"
#include "platform/Device.h"

#include <algorithm>

template <>
struct EnumNames<VerticalAligns>
{
	static const std::map<std::string, VerticalAligns>& Names()
	{
		static const std::map<std::string, VerticalAligns> names = {
		    {"top", VerticalAligns::Top}, {"bottom", VerticalAligns::Bottom}};
		return names;
	}
};

static const auto adsFactoryDescription = Describe<AdsFactory>("AdsFactory")
                                              .Field("networkList", &AdsFactory::networkList)
                                              .Field("BannerAlign", &AdsFactory::BannerAlign)
                                              .Field("RefreshInterval", &AdsFactory::RefreshInterval)
                                              .Field("interstitialsInterval", &AdsFactory::interstitialsInterval)
                                              .Field("delayToFirstInterstitial", &AdsFactory::delayToFirstInterstitial)
                                              .Field("reloadConfigSeconds", &AdsFactory::reloadConfigSeconds)
                                              .Operation("TestShowVideo", &AdsFactory::TestShowVideo);

namespace {

// An ad that does not say when it closes is over by then, and a video has been watched.
constexpr float LongestAd = 50;
constexpr float AfterVideo = 0.5f;
constexpr float BeforeFirstLoad = 0.1f;

class Silence
{
public:
	Silence() { Audio::Pause(true); }
	~Silence() { Audio::Pause(false); }
	Silence(const Silence&) = delete;
};

} // namespace

void AdsFactory::Awake()
{
	if (current) {
		object->Destroy();
		return;
	}
	current = this;
	object->SetName("AdsFactory");
	object->KeepAcrossScenes();
	DataBase::Instance()->AdmobIsInit = true;
	Every(BeforeFirstLoad, float(reloadConfigSeconds), [this] { Config().LoadConfiguration(); });
}

void AdsFactory::OnConfigurationLoaded()
{
	IsReady = true;
	lastInterstitialShown = Time::Clock() + float(delayToFirstInterstitial - interstitialsInterval);
	OnLoaded.Announce();
	RequestVideo();
	RequestBehind(AdKind::Interstitial);
	if (RefreshInterval >= 1)
		ShowBanner(Config().getNextNetwork(AdKind::Banner));
}

void AdsFactory::OnSceneLoaded(const std::string& scene)
{
	// It would lie over the button that starts the game.
	if (scene == "Splash")
		HideBanners();
	for (const AdKind kind : {AdKind::Video, AdKind::Interstitial})
		if (!IsLoaded(kind))
			RequestBehind(kind);
}

void AdsFactory::OnDestroy()
{
	if (current == this)
		current = nullptr;
}

AdsConfig& AdsFactory::Config() const
{
	return *Get<AdsConfig>();
}

std::vector<INetwork*> AdsFactory::Networks() const
{
	std::vector<INetwork*> networks;
	for (const std::string& name : networkList)
		if (INetwork* network = Config().GetNetworkByName(name))
			networks.push_back(network);
	return networks;
}

bool AdsFactory::IsLoaded(AdKind kind) const
{
	return std::ranges::any_of(Networks(), [&](const INetwork* network) {
		return Config().IsNetworkActive(kind, network->GetName()) && network->IsReady(kind);
	});
}

bool AdsFactory::IsNetworkLoaded(AdKind kind, std::string_view networkName) const
{
	const INetwork* network = Config().GetNetworkByName(networkName);
	return network && network->IsReady(kind);
}

void AdsFactory::RequestBehind(AdKind kind, std::string_view networkName)
{
	if (adsRemoved && kind != AdKind::Video)
		return;
	INetwork* network = Config().GetNetworkByName(Config().getNextNetwork(kind, networkName));
	if (network && !network->IsReady(kind))
		network->Request(kind);
}

bool AdsFactory::ShowFirstReady(AdKind kind, float after)
{
	if (!holding.IsOver())
		return false;
	for (const std::string& name : Config().networks[std::size_t(kind)]) {
		INetwork* network = Config().GetNetworkByName(name);
		if (network && network->IsEnabled(kind) && network->IsReady(kind)) {
			network->Show(kind);
			holding = Run(Cover(kind, after));
			return true;
		}
	}
	return false;
}

// The network's name, "-", and what has happened.
void AdsFactory::OnAdEvent(std::string_view message)
{
	const std::string_view network = message.substr(0, message.find('-'));
	const std::string_view what = message.substr(network.size());
	if (message == "admob-yes")
		OnBannerLoaded(network);
	else if (message == "admob-no")
		OnBannerFailed(network);
	else if (what == "-interstitial-no")
		RequestBehind(AdKind::Interstitial, network);
	else if (what == "-video-no")
		RequestBehind(AdKind::Video, network);
}

bool AdsFactory::IsBannerDue()
{
	const DataBase* player = current ? DataBase::Instance() : nullptr;
	return player && !player->AdMobIsHide() && current->IsBannersLoaded();
}

bool AdsFactory::IsBannerVisible()
{
	return Device::Get().advertising->IsBannerVisible();
}

void AdsFactory::ShowBannerIfAllowed()
{
	if (IsBannerDue())
		current->ShowBanner(current->Config().getNextNetwork(AdKind::Banner));
	else
		HideBanners();
}

void AdsFactory::HideBanners()
{
	if (current)
		for (const std::string& name : current->networkList)
			current->HideBanner(name);
}

bool AdsFactory::IsBannersLoaded() const
{
	return !adsRemoved &&
	    std::ranges::any_of(Networks(), [](const INetwork* network) { return network->IsReady(AdKind::Banner); });
}

void AdsFactory::ShowBanner(const std::string& networkName)
{
	if (adsRemoved)
		return;
	DestroyBanners(networkName);
	CurrentNetwork.clear();
	if (INetwork* network = Config().GetNetworkByName(networkName))
		network->CreateBanner();
}

void AdsFactory::HideBanner(const std::string& networkName)
{
	CurrentNetwork.clear();
	if (INetwork* network = Config().GetNetworkByName(networkName))
		network->HideBanner();
}

void AdsFactory::DestroyBanners(std::string_view exception)
{
	for (INetwork* network : Networks())
		if (network->GetName() != exception)
			network->DestroyBanner();
}

void AdsFactory::OnBannerFailed(std::string_view networkName)
{
	if (RefreshInterval != 0)
		ShowBanner(Config().getNextNetwork(AdKind::Banner, networkName));
}

void AdsFactory::RemoveAds()
{
	adsRemoved = true;
	DestroyBanners({});
}

bool AdsFactory::CanShowInterstitials() const
{
	return AggresiveMode || (!adsRemoved && Time::Clock() - lastInterstitialShown > float(interstitialsInterval));
}

void AdsFactory::ShowInterstitials(bool noDelay)
{
	if (!adsRemoved && (noDelay || CanShowInterstitials()) && ShowFirstReady(AdKind::Interstitial, 0))
		OnInterstitialShown();
}

void AdsFactory::OnInterstitialShown()
{
	lastInterstitialShown = Time::Clock();
}

bool AdsFactory::StartVideo(float after)
{
	if (!ShowFirstReady(AdKind::Video, after))
		return false;
	VideoAdWatched = false;
	return true;
}

Routine AdsFactory::ShowVideo()
{
	VideoAdWatched = false;
	if (StartVideo(AfterVideo))
		co_await Until([this] { return holding.IsOver(); });
	else
		co_await NextFrame();
}

// A hasty finger would otherwise close the window that is about to pay.
Routine AdsFactory::Cover(AdKind kind, float after)
{
	const Silence silence;
	const Transition::Hold hold;
	const Ref<Object> cover = WindowController::Open("AdRotator/Cover", "AdCanvas", true)->object;
	onScreen = kind;
	co_await Until([this, end = Time::RealNow() + LongestAd] { return !onScreen || Time::RealNow() > end; });
	if (IsVideoPlaying()) {
		OnVideoReward();
		OnRewardedVideoClosed();
	}
	onScreen.reset();
	if (after > 0)
		co_await Seconds(after);
	if (cover)
		cover->Destroy();
}

void AdsFactory::OnVideoReward()
{
	VideoAdWatched = true;
	After(0, [] { VideoRewarded.Announce(); });
}

void AdsFactory::OnRewardedVideoClosed()
{
	if (IsVideoPlaying())
		onScreen.reset();
	RequestVideo();
}

void AdsFactory::OnInterstitialClosed()
{
	if (onScreen == AdKind::Interstitial)
		onScreen.reset();
}
