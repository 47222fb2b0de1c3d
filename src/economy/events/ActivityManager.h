#pragma once

// Knows which events have been open in this run of the game: those of its start, and those that the map has found
// since. It is there in every scene.

#include "engine/core/Component.h"

#include <vector>

class ActivityManager : public Component
{
public:
	// Made by the start screen or at the first request; it then looks through the whole calendar. None while the game
	// quits.
	static ActivityManager* Instance();

	void AddActivity(int id);
	const std::vector<int>& GetActivityOpenList() const { return ActivityOpenList; }

	void Awake() override;

private:
	std::vector<int> ActivityOpenList;
};
