#pragma once

// The companion beside the energy bar: it stands there, jumps when it is touched, and acts when the bar is full.

#include "engine/core/Component.h"

class Figure;

class FriendSkillController : public Component
{
public:
	void Show(int companion);
	void FriendClick() { Act("jump", "FriendClick"); }
	void FriendSkill() { Act("skill", "FriendSkill"); }
	// Puts on its party hat, or takes it off.
	void ChangeSkin();

private:
	void Act(const char* clip, const std::string& sound);
	Ref<Figure> figure;
	int voice = 0;
};
