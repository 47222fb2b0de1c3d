/*
 * Applies the configuration text to AdsFactory and the networks, and finds the next network for a
 * kind of ad. A load sets flags and values first and only then reports to the service, which at
 * once requests ads by these settings. Later loads change the settings without reporting again.
 */
#include "economy/ads/AdsConfig.h"

#include "data/reports/Reports.h"
#include "data/save/GameUtil.h"
#include "economy/ads/AdsFactory.h"
#include "engine/core/Describe.h"
#include "platform/Device.h"

#include <algorithm>
#include <sstream>

static const auto adsConfigDescription =
    Describe<AdsConfig>("AdsConfig").Field("configuration", &AdsConfig::configuration);

static constexpr float LoadTime = 0.5f;
static constexpr std::array RefreshSeconds = {0, 30, 45, 60, 90, 120};
static constexpr int LongestInterval = 10; // minutes

void AdsConfig::LoadConfiguration()
{
	// Drops a load that is still waiting, so two never overlap.
	StopRoutines();
	Run(LoadConfig());
}

Routine AdsConfig::LoadConfig()
{
	co_await Seconds(LoadTime);
	Device::Get().preferences.SetText("adrotator", configuration);
	ApplyFlags();
	ApplyValues();
	// OnConfigurationLoaded sets this, so the event and the first requests happen once.
	if (Get<AdsFactory>()->IsReady)
		co_return;
	LogEventOpenedLevel(GameEvents::Init);
	Get<AdsFactory>()->OnConfigurationLoaded();
}

// Flags count wherever they stand in the text, also inside another word; of several numbers the highest wins.
void AdsConfig::ApplyFlags()
{
	AdsFactory& ads = *Get<AdsFactory>();
	// Once found it stays set, while the two flags below follow the text at each load.
	ads.NewVersionAvailable |= HasProperty("newversion");
	ads.AggresiveMode = HasProperty("aggrmode") || HasProperty("interval0");
	ads.UseAdmobMediation = HasProperty("admobmediation");
	// "refresh5" gives 120 seconds. "refresh0" gives 0, with which AdsFactory::AskNext places no
	// banner. Without such a word the old value stays.
	for (std::size_t i = 0; i < RefreshSeconds.size(); i++)
		if (HasProperty("refresh" + std::to_string(i)))
			ads.RefreshInterval = RefreshSeconds[i];
	// "interval10" contains "interval1" too; counting upwards lets 10 win, which makes 600
	// seconds.
	for (int minutes = 0; minutes <= LongestInterval; minutes++)
		if (HasProperty("interval" + std::to_string(minutes)))
			ads.interstitialsInterval = minutes * 60;
	if (INetwork* network = GetNetworkByName("admob"))
		network->SetEnabled(true);
	if (INetwork* network = GetNetworkByName("vungle"))
		network->SetEnabled(!HasProperty("novungle"));
	// Whatever the text lists behind "bcfg-", "fcfg-" and "vcfg-": only this network has ads.
	networks.fill({"admob"});
}

void AdsConfig::ApplyValues()
{
	AdsFactory& ads = *Get<AdsFactory>();
	std::istringstream words(configuration);
	for (std::string word; words >> word;) {
		// "userid-1000001" leaves "1000001". In a word without a dash, npos + 1 wraps to 0 and the
		// whole word is taken, but it matches no prefix below. If a prefix comes twice, the later
		// word wins.
		const std::string value = word.substr(word.find('-') + 1);
		if (word.starts_with("userid-"))
			ads.UserId = GameUtil::StrToInteger(value, 0);
		else if (word.starts_with("giftbox-"))
			ads.GiftBox = GameUtil::Base64Decode(value).value_or("");
		else if (word.starts_with("hash-"))
			hashKey = value;
	}
}

INetwork* AdsConfig::GetNetworkByName(std::string_view name) const
{
	// If two share a name, the first in the object's order is taken.
	for (Component* component : object->Components())
		if (auto* network = dynamic_cast<INetwork*>(component); network && network->GetName() == name)
			return network;
	return nullptr;
}

bool AdsConfig::IsNetworkActive(AdKind kind, std::string_view name) const
{
	const INetwork* network = GetNetworkByName(name);
	return network && network->IsEnabled(kind) && std::ranges::count(networks[std::size_t(kind)], name) > 0;
}

std::string AdsConfig::getNextNetwork(AdKind kind, std::string_view name) const
{
	// With "admob" alone in the list and active, no name gives "admob", and "admob" gives an empty
	// result. An unlisted name gives an empty result too.
	bool behind = name.empty();
	for (const std::string& listed : networks[std::size_t(kind)]) {
		if (behind && IsNetworkActive(kind, listed))
			return listed;
		// Set after the test, so the named network itself is not returned.
		behind |= listed == name;
	}
	return {};
}
