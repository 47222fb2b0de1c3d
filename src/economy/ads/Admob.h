#pragma once

// The one network that has ads: it drives the device's advertising port. As it is switched on it fetches its first
// video. Without the player's consent it stays off. An interstitial or a video that fails to load is not tried again:
// the service asks anew with the next scene.

#include "economy/ads/INetwork.h"

#include <array>
#include <map>

class Admob : public INetwork
{
public:
	// The ids of the game's places, each for banner, interstitial and video: the usual ones, those to fall back on
	// after a failure, and those of the debug build.
	std::array<std::string, 3> MediationIds;
	std::array<std::string, 3> FloorsIds;
	std::array<std::string, 3> DemoIds;
	std::vector<std::string> TestDeviceIds;

	std::string_view GetName() const override { return "admob"; }
	void SetEnabled(bool on) override;
	bool IsReady(AdKind kind) const override;
	void CreateBanner() override;
	void HideBanner() override;
	void DestroyBanner() override;
	void Request(AdKind kind) override;
	void Show(AdKind kind) override;

private:
	void Load(AdKind kind);
	void AskNext(AdKind kind);
	void Hear(AdKind kind, const AdEvent& event);
	void HearBanner(const AdEvent& event);
	void ShowOrHideBanner();

	std::map<AdKind, int> failures; // of a banner since the start, of the others since one has loaded
	bool hasBannerView = false;
};
