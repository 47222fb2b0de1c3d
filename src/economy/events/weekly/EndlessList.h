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
	// A tier that was taken has left its place.
	static constexpr const char* Move = "ENDLESS_MOVE";

	// Nothing has been taken since the window opened: its tiers simply stand there.
	bool IsFirst = true;

	void OnEnable() override;
	void Start() override;
	void OnDisable() override;

private:
	void Show();
	void ProgressAdd();

	int event = 0; // whose river it is: with the other half of the week comes another
};
