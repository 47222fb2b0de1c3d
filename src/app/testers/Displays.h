#pragma once

// What a tester wants to see while playing. Both write into the Text beside them.

#include "engine/core/Component.h"

// The last lines of the log.
class ScreenLog : public Component
{
public:
	int Lines = 12;

	void Update() override;
};

// Frames a second, and the longest of them. It stays through every change of scene.
class FrameCounter : public Component
{
public:
	static void Show(bool shown);
	static bool IsOn();

	void Update() override;

private:
	int frames = 0;
	float seconds = 0;
	float longest = 0;
};
