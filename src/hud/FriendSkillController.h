#pragma once

// The companion beside the energy bar: it stands there, jumps when it is touched, and acts when the bar is full.

#include "engine/core/Component.h"

class Figure;

class FriendSkillController : public Component
{
public:
	// companion: 0 to 3, whose voice it has; dress: the number of its figure, which can be another one.
	void Show(int companion, int dress);
	void FriendClick();
	void FriendSkill();
	// Between its two dresses.
	void ChangeSkin();

private:
	Ref<Figure> figure;
	int voice = 0;
};
