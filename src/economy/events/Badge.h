#pragma once

// The red dot on a button: something waits there, and perhaps how many.

#include "engine/core/Component.h"

class Text;

class Badge : public Component
{
public:
	Ref<Text> Count;

	// Hidden for none.
	void Show(int count);
	// Today's videos for something, while there is one to watch.
	void ShowVideosLeft(int left);
};
