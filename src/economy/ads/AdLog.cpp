#include "economy/ads/AdLog.h"

#include "engine/core/Log.h"

#include <sstream>

void LogAd(AdKind kind, const AdEvent& event)
{
	constexpr const char* names[] = {"Banner view", "Interstitial ad", "Rewarded ad"};
	std::ostringstream line;
	line << names[int(kind)];
	switch (event.type) {
	case AdEvent::Loaded:
		line << (kind == AdKind::Banner ? " loaded an ad" : " loaded") << " with response : " << event.text;
		break;
	case AdEvent::LoadFailed:
		line << " failed to load an ad with error : " << event.text;
		break;
	case AdEvent::ShowFailed:
		line << " failed to open full screen content with error : " << event.text;
		break;
	case AdEvent::Opened:
		line << " full screen content opened.";
		break;
	case AdEvent::Closed:
		line << " full screen content closed.";
		break;
	case AdEvent::Rewarded:
		line << " granted a reward: " << event.amount << " " << event.text;
		break;
	case AdEvent::Paid:
		line << " paid " << event.amount << " " << event.text << ".";
		break;
	case AdEvent::Impression:
		line << " recorded an impression.";
		break;
	case AdEvent::Clicked:
		line << " was clicked.";
		break;
	}
	// An ad that fails is nothing that the game did wrong, so it is no error.
	if (event.type == AdEvent::LoadFailed || event.type == AdEvent::ShowFailed)
		Log::Warning(line.str());
	else
		Log::Info(line.str());
}
