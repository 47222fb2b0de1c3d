#pragma once

// The face of a live event, on the map or in its window: its name, the time that is left, and how many rewards wait.
// The map decides which icons are seen. A season's icon also watches for the moment in which the season runs out.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

#include <array>

class Badge;
class ClipPlayer;
class Image;
class LocalizedText;
class Text;

class ActFactory : public Component
{
public:
	int ActivityId = 0;
	// One icon for all the events that are just a gift: it stands for the first that is open, and counts them.
	bool ShowsGifts = false;
	// Each may be missing.
	Ref<Badge> RedDot;
	Ref<LocalizedText> ActivityNameText;
	Ref<LocalizedText> DescribeText;
	Ref<Text> TimeText;
	Ref<Image> CurIcon;
	std::array<Sprite, 2> CurIconRes; // hearts, butterflies

	// What a level has dropped for the event.
	Ref<Object> Action;
	Ref<ClipPlayer> Action2;
	Ref<Text> NumText;
	float Action2Time = 1;

	// Looks at the calendar, and shows or hides itself. An event that is open is made known to ActivityManager.
	void Refresh();
	void UpdateActInfo(int id);
	// For one of the two weekly events.
	void SetCurIcon(int id);

	void ActivityButtonClick();
	void PlayAction(); // offered

	void OnEnable() override { Run(CountDown()); }

private:
	void RefreshGifts();
	Routine CountDown();
	void UpdateTime();
};
