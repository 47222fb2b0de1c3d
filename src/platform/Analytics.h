#pragma once

// What the game reports about how it is played, and how its performance monitoring starts. Nothing here can fail
// outwards. The stand-in keeps the latest events for tests and for the tester's panel; nothing leaves this machine.

#include <cstdint>
#include <deque>
#include <functional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

struct EventParameter
{
	std::string name;
	std::variant<std::string, std::int64_t> value;
	bool operator==(const EventParameter&) const = default;
};

class Analytics
{
public:
	virtual ~Analytics() = default;
	virtual void LogEvent(std::string_view name, const std::vector<EventParameter>& parameters) noexcept = 0;
	// Returns the service's start code; afterwards it names each of its uploads.
	virtual int StartMonitoring(std::function<void(std::string request)> uploaded) = 0;
};

class LocalAnalytics : public Analytics
{
public:
	struct Event
	{
		std::string name;
		std::vector<EventParameter> parameters;
		bool operator==(const Event&) const = default;
	};

	void LogEvent(std::string_view name, const std::vector<EventParameter>& parameters) noexcept override;
	int StartMonitoring(std::function<void(std::string)>) override { return 0; }

	std::deque<Event> events;
};
