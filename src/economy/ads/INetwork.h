#pragma once

// What the advertising service asks of every network. A network reports back to AdsFactory.

#include "engine/core/Component.h"
#include "platform/Advertising.h"

class INetwork : public Component
{
public:
	virtual std::string_view GetName() const = 0;
	virtual void SetEnabled(bool on) { isEnabled = on; }
	virtual bool IsEnabled(AdKind) const { return isEnabled; }
	virtual bool IsReady(AdKind kind) const = 0;

	// Makes its banner, or shows again the one it has.
	virtual void CreateBanner() {}
	virtual void HideBanner() {}
	virtual void DestroyBanner() {}
	// These two are for interstitials and videos.
	virtual void Request(AdKind) {}
	virtual void Show(AdKind) {}

protected:
	bool isEnabled = false; // until the configuration switches it on
};

// A second network that has a name and never an ad.
class VungleAds : public INetwork
{
public:
	std::string_view GetName() const override { return "vungle"; }
	bool IsEnabled(AdKind kind) const override { return isEnabled && kind != AdKind::Banner; }
	bool IsReady(AdKind kind) const override { return kind == AdKind::Banner; }
};
