#pragma once

// The red dot on a button: something waits there, and perhaps how many.

#include "engine/core/Component.h"

class Text;

class Badge : public Component
{
public:
	Ref<Text> Count;

	// With 0 it hides.
	void Show(int count);
	// Of the day's videos for something. Without one to watch it hides.
	void ShowVideosLeft(int left);
};
