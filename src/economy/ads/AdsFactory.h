#pragma once

// The advertising service: every banner, interstitial and video of the game goes through it. For each kind it asks the
// networks in the order that AdsConfig gives, and the next one when one fails; today only one is listed. It does not
// exist before the player has come far enough for ads. A window that pays for a video needs only a VideoOffer.
// Beneath a full-screen ad the game is silent, takes no touch and changes no scene.
//
//	co_await AdsFactory::current->ShowVideo();
//	if (AdsFactory::current->VideoAdWatched) ...

#include "data/reports/Reports.h"
#include "engine/core/Notice.h"
#include "platform/Advertising.h"

#include <optional>
#include <string>

class AdsConfig;
class INetwork;

enum class VerticalAligns
{
	Top,
	Bottom,
};

// A frame after a video has earned its reward. For those who do not await ShowVideo.
inline Notice<> VideoRewarded;

class AdsFactory : public Component
{
public:
	// What is static here may be called while there is none.
	static inline Ref<AdsFactory> current;

	// Banners (AdsBanners.cpp). One is due if it is loaded and this player gets to see banners.
	static bool IsBannerDue();
	static bool IsBannerVisible();
	static void ShowBannerIfAllowed();
	static void HideBanners();
	bool IsBannersLoaded() const;
	void ShowBanner(const std::string& networkName);
	void HideBanner(const std::string& networkName);
	// For the rest of this run there are no banners and no interstitials. Videos stay.
	void RemoveAds();

	bool IsInterstitialsLoaded() const { return !adsRemoved && FirstReady(AdKind::Interstitial); } // offered
	// Enough time has passed since the last one.
	bool CanShowInterstitials() const;
	void ShowInterstitials(bool noDelay);

	static bool IsVideoLoaded() { return current && current->FirstReady(AdKind::Video); }
	// Fetches one, if none is there.
	void RequestVideo() { Request(AdKind::Video); }
	// Until a moment after it has closed.
	Routine ShowVideo();
	// Returns at once; false if there is none to show.
	bool ShowVideoFast();
	// For testers: one that nobody waits for.
	void TestShowVideo() { Run(ShowVideo()); } // offered
	bool VideoAdWatched = false;
	bool IsVideoPlaying() const { return onScreen == AdKind::Video; }

	// Whether this very network has an ad of that kind.
	bool IsNetworkLoaded(AdKind kind, std::string_view networkName) const; // offered
	// Offered.
	static void LogEvent(std::string_view event, const char* parameter, int value)
	{
		::LogEvent(event, parameter, value);
	}

	// What networks and the configuration report.
	// This network has no ad of that kind: the next one that is listed behind it is asked.
	void AskNext(AdKind kind, std::string_view networkName);
	// The same by a word, such as "admob-video-no". "admob-yes" is a banner that has loaded.
	void OnAdEvent(std::string_view message); // offered
	void OnBannerLoaded(std::string_view networkName) { CurrentNetwork = networkName; }
	void OnBannerFailed(std::string_view networkName) { AskNext(AdKind::Banner, networkName); }
	void OnInterstitialShown();
	void OnInterstitialClosed();
	void OnVideoReward();
	void OnRewardedVideoClosed();
	void OnConfigurationLoaded();

	// From the template and the configuration; times are seconds of game time.
	std::vector<std::string> networkList = {"admob"}; // whose banners the game hides and takes away
	VerticalAligns BannerAlign = VerticalAligns::Bottom;
	int RefreshInterval = 40; // below 1 there is no banner
	int interstitialsInterval = 120;
	int delayToFirstInterstitial = 0;
	bool AggresiveMode = false; // interstitials keep no distance
	int reloadConfigSeconds = 1800;
	// The configuration gives these too, and nothing asks for them.
	bool NewVersionAvailable = false;
	bool UseAdmobMediation = false;
	int UserId = 0;
	std::string GiftBox;

	std::string CurrentNetwork; // whose banner has loaded
	bool IsReady = false;       // the configuration has been applied
	Notice<> OnLoaded;          // at that moment

	void Awake() override;
	void OnSceneLoaded(const std::string& scene) override;

private:
	AdsConfig& Config() const;
	// The first network, in the order of the configuration, that has an ad of that kind. May be none.
	INetwork* FirstReady(AdKind kind) const;
	// From the first active network behind the one of that name, or from the first of all.
	void Request(AdKind kind, std::string_view behind = {});
	// False if there is none to show, or one is shown already. The game goes on `after` seconds after the ad.
	bool Show(AdKind kind, float after);
	Routine Cover(AdKind kind, float after);

	std::vector<INetwork*> Networks() const;
	void DestroyBanners(std::string_view exception);

	bool adsRemoved = false;
	double lastInterstitialShown = 0;
	std::optional<AdKind> onScreen; // until its network says that it has closed
	Running covering;               // the game waits beneath an ad
};
