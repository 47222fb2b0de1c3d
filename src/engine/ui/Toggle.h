#pragma once

// A switch, or one of several choices of which one is on. Setting it from code tells its listeners too, if that changes
// it.

#include "engine/ui/Widget.h"

class ToggleGroup;

class Toggle : public Widget
{
public:
	bool isOn = false;
	// Shown while it is on.
	Ref<Object> mark;
	// Turning it on turns the others of the group off.
	Ref<ToggleGroup> group;
	// Gets the new state.
	Signal OnChange;

	void Set(bool on);
	void SetQuietly(bool on);

	bool TakesTaps() const override { return true; }
	void OnTap() override { Set(!isOn); }
	void OnEnable() override { SetQuietly(isOn); }
};

// Its toggles stand below it.
class ToggleGroup : public Component
{
public:
	// Whether the one that is on can be turned off, too.
	bool mayBeNone = false;

	// The one that is on, also while it is hidden.
	Toggle* Current() const;
};
