#pragma once

// The game's settings, put together from records of two kinds: tuning and saved state. In the running game this is
// BaseConfig::Instance(). What one screen hands to the next is in Session.
//
// A new feature adds nothing here. It gets a record of its own beside its window, with `Load()`, `Save()` and its rules
// as functions of that state and the date. Such a record is loaded where it is used and not kept, so it cannot outlive
// a wipe or a restored save. What is only a number is `Stored`.

#include "data/player/DoubleBuff.h"
#include "data/player/Lives.h"
#include "data/settings/Tuning.h"

class Settings : public Tuning, public Lives, public DoubleBuff
{
public:
	// Reads what the preferences hold of all this.
	void InitPlayerPrefs();

	// A companion's skill.
	static int SkillIconChange(int id) { return id % 10; }
	static int SkillInfoChange(int id) { return SkillIconChange(id); } // offered
};
