/*
 * Decides whether a banner may be seen and clears away those of the other networks before one is
 * created. What works through `current` does nothing, or answers no, while there is no service.
 */
#include "data/player/DataBase.h"
#include "economy/ads/AdsConfig.h"
#include "economy/ads/AdsFactory.h"
#include "platform/Device.h"

#include <algorithm>

// The banners of the advertising service. They come from the networks of `networkList`.

std::vector<INetwork*> AdsFactory::Networks() const
{
	// Keeps the order of networkList and skips names that no network answers to.
	std::vector<INetwork*> networks;
	for (const std::string& name : networkList)
		if (INetwork* network = Config().GetNetworkByName(name))
			networks.push_back(network);
	return networks;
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
	// A yes here also means that `current` is set.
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
	// The chosen network is spared, so it can show the banner it already has. An empty name, which
	// getNextNetwork gives when none is left, spares none.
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

void AdsFactory::RemoveAds()
{
	// From here on ShowBanner refuses. Videos can still be requested.
	adsRemoved = true;
	DestroyBanners({});
}
