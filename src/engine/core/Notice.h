#pragma once

// How a low layer tells the layers above it that something has happened, without knowing who they are.
//
//	inline Notice<int> LevelWon;                              // where it happens: LevelWon.Announce(12);
//	LevelWon.Listen(this, [this](int level) { ... });         // in Awake of whoever cares
//
// A listener is told only while it is shown, and is forgotten when it has been removed.

#include "engine/core/Component.h"

#include <functional>
#include <vector>

template <class... Values>
class Notice
{
public:
	void Listen(Component* owner, std::function<void(Values...)> call)
	{
		std::erase_if(listeners, [](const Listener& listener) { return !listener.owner; });
		listeners.push_back({owner, std::move(call)});
	}

	void Announce(Values... values) const
	{
		// A listener may make another one.
		for (const Listener& listener : std::vector(listeners))
			if (listener.owner && listener.owner->IsShown())
				listener.call(values...);
	}

private:
	struct Listener
	{
		Ref<Component> owner;
		std::function<void(Values...)> call;
	};
	std::vector<Listener> listeners;
};
