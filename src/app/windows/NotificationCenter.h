#pragma once

// Lets parts of a screen that do not know each other talk by a word. Each word has one listener, the first that asks
// for it, until somebody removes it.

#include <any>
#include <functional>
#include <map>
#include <string>

struct Notification
{
	std::any param;
};

class NotificationCenter
{
public:
	using OnNotification = std::function<void(const Notification&)>;

	static NotificationCenter& Get()
	{
		static NotificationCenter center;
		return center;
	}

	void AddEventListener(const std::string& key, const OnNotification& listener)
	{
		eventListeners.try_emplace(key, listener);
	}
	void RemoveEventListener(const std::string& key) { eventListeners.erase(key); }
	// The listener runs before this returns.
	void DispatchEvent(const std::string& key, std::any param = {}) const
	{
		const auto found = eventListeners.find(key);
		if (found == eventListeners.end())
			return;
		// It may remove itself.
		const OnNotification listener = found->second;
		listener({std::move(param)});
	}

private:
	std::map<std::string, OnNotification> eventListeners;
};
