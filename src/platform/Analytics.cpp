#include "platform/Analytics.h"

void LocalAnalytics::LogEvent(std::string_view name, const std::vector<EventParameter>& parameters) noexcept
{
	try {
		if (events.size() >= 1000)
			events.pop_front();
		events.push_back({std::string(name), parameters});
	} catch (...) {
		// An event that finds no room is not worth a player's game.
	}
}
