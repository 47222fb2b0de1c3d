#pragma once

// The window of the river of gifts. Its list cannot be moved by hand: it floats on by one whenever a tier has been
// taken.

#include "engine/core/Component.h"

class Text;

class EndlessControl : public Component
{
public:
	Ref<Text> TimeText;

	void Awake() override;

private:
	void UpdateTimeText() const;
};

class EndlessList : public Component
{
public:
	// Nothing has been taken since the window opened: its tiers simply stand there.
	bool IsFirst = true;

	// A tier has been taken: the next two show it, wherever they are in the list.
	void UnlockNext() const;
	// It has left its place.
	void ProgressAdd();

	void Start() override;

private:
	void Show();

	int event = 0; // whose river it is: with the other half of the week comes another
};
