#pragma once

// Turns the text that configures advertising into the service's settings, and knows in which order the networks are
// asked for each kind of ad. The text stands in the service's template: words between blanks, such as "refresh5
// interval2 userid-1000001".

#include "economy/ads/INetwork.h"

#include <array>

class AdsConfig : public Component
{
public:
	std::string configuration;
	std::string hashKey;
	// For banners, interstitials and videos.
	std::array<std::vector<std::string>, 3> networks;

	// Applies the text half a second from now, in place of a load that is under way.
	void LoadConfiguration();
	bool HasProperty(const std::string& piece) const { return configuration.find(piece) != std::string::npos; }

	// None for a name that is no network's.
	INetwork* GetNetworkByName(std::string_view name) const;
	// It is listed for this kind, and switched on.
	bool IsNetworkActive(AdKind kind, std::string_view name) const;
	// The first active one behind this one; behind no name, the first of all. Empty if there is none.
	std::string getNextNetwork(AdKind kind, std::string_view name = {}) const;

private:
	Routine LoadConfig();
	void ApplyFlags();
	void ApplyValues();
};
