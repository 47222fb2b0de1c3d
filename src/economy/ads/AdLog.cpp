/*
 * Turns an ad event into one log line: a name for the kind of ad, then what happened to it.
 * Failures become warnings, the rest plain information.
 */
#include "economy/ads/AdLog.h"

#include "engine/core/Log.h"

#include <sstream>

static std::string WhatHappened(AdKind kind, const AdEvent& event)
{
	// Used for rewards and payments: 5 and "coins" give "granted a reward: 5 coins".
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
	// Reached only by a type that has no case above.
	return {};
}

void LogAd(AdKind kind, const AdEvent& event)
{
	// The kind's number is the index, so the order here must stay that of AdKind.
	constexpr const char* names[] = {"Banner view ", "Interstitial ad ", "Rewarded ad "};
	const std::string line = names[int(kind)] + WhatHappened(kind, event);
	// An ad that fails is nothing that the game did wrong, so it is no error.
	if (event.type == AdEvent::LoadFailed || event.type == AdEvent::ShowFailed)
		Log::Warning(line);
	else
		Log::Info(line);
}
