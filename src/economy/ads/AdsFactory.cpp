/*
 * Requests ads from the networks, shows one full-screen ad at a time and tells the game of
 * rewards. Show starts Cover, which notes the kind in `onScreen` and waits until a network's
 * closing call clears it or the time runs out. `covering` is that routine, and while it runs no
 * other ad can start. The one service stays across scenes and is reached through `current`.
 */
#include "economy/ads/AdsFactory.h"

#include "app/start/Transition.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "economy/ads/AdsConfig.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/sound/Audio.h"

static std::map<std::string, VerticalAligns> NamesOf(VerticalAligns)
{
	return {{"top", VerticalAligns::Top}, {"bottom", VerticalAligns::Bottom}};
}

static const auto adsFactoryDescription = Describe<AdsFactory>("AdsFactory")
                                              .Field("networkList", &AdsFactory::networkList)
                                              .Field("BannerAlign", &AdsFactory::BannerAlign)
                                              .Field("RefreshInterval", &AdsFactory::RefreshInterval)
                                              .Field("interstitialsInterval", &AdsFactory::interstitialsInterval)
                                              .Field("delayToFirstInterstitial", &AdsFactory::delayToFirstInterstitial)
                                              .Field("reloadConfigSeconds", &AdsFactory::reloadConfigSeconds)
                                              .Operation("TestShowVideo", &AdsFactory::TestShowVideo);

namespace {

// An ad that has not said by then that it is over counts as closed, and a video as watched.
constexpr float LongestAd = 50;
constexpr float AfterVideo = 0.5f;
constexpr float BeforeFirstLoad = 0.1f;

// Pauses the sound for as long as it lives, so the sound returns however its routine ends. A copy
// would switch it on too early, hence none is allowed.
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
	// A second service gives way before it can touch the first one's settings or start a timer.
	if (current) {
		object->Destroy();
		return;
	}
	current = this;
	object->SetName("AdsFactory");
	object->KeepAcrossScenes();
	DataBase::Instance()->AdmobIsInit = true;
	// The first load comes after a tenth of a second, the others every reloadConfigSeconds.
	Every(BeforeFirstLoad, float(reloadConfigSeconds), [this] { Config().LoadConfiguration(); });
}

void AdsFactory::OnConfigurationLoaded()
{
	IsReady = true;
	// Dated back so that the usual interval test also serves the first delay. At clock 10 with a
	// delay of 30 and an interval of 120 this is -80, and the test passes once the clock is beyond
	// 40.
	lastInterstitialShown = Time::Clock() + float(delayToFirstInterstitial - interstitialsInterval);
	OnLoaded.Announce();
	RequestVideo();
	Request(AdKind::Interstitial);
	AskNext(AdKind::Banner, {});
}

void AdsFactory::OnSceneLoaded(const std::string& scene)
{
	// A banner would lie over the button that starts the game.
	if (scene == "Splash")
		HideBanners();
	for (const AdKind kind : {AdKind::Video, AdKind::Interstitial})
		if (!FirstReady(kind))
			Request(kind);
}

AdsConfig& AdsFactory::Config() const
{
	return *Get<AdsConfig>();
}

INetwork* AdsFactory::FirstReady(AdKind kind) const
{
	// The order of the configuration decides, not which ad was loaded first.
	for (const std::string& name : Config().networks[std::size_t(kind)]) {
		INetwork* network = Config().GetNetworkByName(name);
		if (network && network->IsEnabled(kind) && network->IsReady(kind))
			return network;
	}
	return nullptr;
}

bool AdsFactory::IsNetworkLoaded(AdKind kind, std::string_view networkName) const
{
	const INetwork* network = Config().GetNetworkByName(networkName);
	return network && network->IsReady(kind);
}

void AdsFactory::Request(AdKind kind, std::string_view behind)
{
	// Removing ads stops interstitials here, but videos are still fetched.
	if (adsRemoved && kind != AdKind::Video)
		return;
	// Asks one network only. If it fails, AskNext comes back with its name to reach the one behind
	// it.
	INetwork* network = Config().GetNetworkByName(Config().getNextNetwork(kind, behind));
	if (network && !network->IsReady(kind))
		network->Request(kind);
}

void AdsFactory::AskNext(AdKind kind, std::string_view networkName)
{
	// Banners are placed rather than merely requested, which also destroys those of other
	// networks. An interval of 0 prevents that.
	if (kind != AdKind::Banner)
		Request(kind, networkName);
	else if (RefreshInterval >= 1)
		ShowBanner(Config().getNextNetwork(kind, networkName));
}

void AdsFactory::OnAdEvent(std::string_view message)
{
	// "admob-video-no" splits into "admob" and "-video-no". Without a dash the second part is
	// empty and nothing happens.
	const std::string_view network = message.substr(0, message.find('-'));
	const std::string_view what = message.substr(network.size());
	if (what == "-yes")
		OnBannerLoaded(network);
	else if (what == "-no")
		OnBannerFailed(network);
	else if (what == "-interstitial-no")
		AskNext(AdKind::Interstitial, network);
	else if (what == "-video-no")
		AskNext(AdKind::Video, network);
}

bool AdsFactory::CanShowInterstitials() const
{
	return AggresiveMode || (!adsRemoved && Time::Clock() - lastInterstitialShown > float(interstitialsInterval));
}

void AdsFactory::ShowInterstitials(bool noDelay)
{
	// noDelay passes over the interval, not over adsRemoved. The time is noted only if an ad was
	// really shown, so a vain attempt does not start a new interval.
	if (!adsRemoved && (noDelay || CanShowInterstitials()) && Show(AdKind::Interstitial, 0))
		OnInterstitialShown();
}

void AdsFactory::OnInterstitialShown()
{
	lastInterstitialShown = Time::Clock();
}

bool AdsFactory::ShowVideoFast()
{
	// Cleared even if no video can be shown, so an earlier one is not taken for this one.
	VideoAdWatched = false;
	return Show(AdKind::Video, 0);
}

Routine AdsFactory::ShowVideo()
{
	VideoAdWatched = false;
	// Whoever waits for this can read VideoAdWatched afterwards; it stays false if nothing was
	// shown.
	if (Show(AdKind::Video, AfterVideo))
		co_await Until([this] { return covering.IsOver(); });
	else
		co_await NextFrame();
}

bool AdsFactory::Show(AdKind kind, float after)
{
	INetwork* network = FirstReady(kind);
	// An ad counts as running until Cover has ended, including the half second after a video.
	if (!network || !covering.IsOver())
		return false;
	network->Show(kind);
	covering = Run(Cover(kind, after));
	return true;
}

Routine AdsFactory::Cover(AdKind kind, float after)
{
	// These two live to the end of the routine, so they also last through the pause after a video.
	const Silence silence;
	const Transition::Hold hold;
	// It takes the touches: a hasty finger would close the window that is about to pay.
	const Ref<Object> cover = WindowController::Open("AdRotator/Cover", "AdCanvas", true)->object;
	onScreen = kind;
	// Real time is measured here, up to 50 seconds from now.
	co_await Until([this, end = Time::RealNow() + LongestAd] { return !onScreen || Time::RealNow() > end; });
	// Its network has not said that it is over.
	if (IsVideoPlaying()) {
		// Time ran out on a video, so reward and closing are made up here as if the network had
		// sent them.
		OnVideoReward();
		OnRewardedVideoClosed();
	}
	// Also clears an interstitial whose time ran out.
	onScreen.reset();
	if (after > 0)
		co_await Seconds(after);
	// The cover may already have gone by another way.
	if (cover)
		cover->Destroy();
}

void AdsFactory::OnVideoReward()
{
	VideoAdWatched = true;
	// The flag is set at once, but listeners are told through a timer and not from within this
	// call.
	After(0, [] { VideoRewarded.Announce(); });
}

void AdsFactory::OnRewardedVideoClosed()
{
	// A video that reports its end late must not end an interstitial that is now on screen. The
	// next video is requested either way.
	if (IsVideoPlaying())
		onScreen.reset();
	RequestVideo();
}

void AdsFactory::OnInterstitialClosed()
{
	// The next interstitial is not fetched here; OnSceneLoaded asks for it.
	if (onScreen == AdKind::Interstitial)
		onScreen.reset();
}
