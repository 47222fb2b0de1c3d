#pragma once

// How often an advertisement follows a level. Each end of a level adds its part to DataBase::AdScore; once that has
// reached what is needed, one is shown on the way out, and it begins anew.

#include "engine/core/Component.h"

class AdPace : public Component
{
public:
	float ScoreNeed = 3;
	// What the player's newest level adds, and an older one.
	float FirstPass = 1;
	float FirstFial = 0.5f;
	float OldPass = 1;
	float OldFial = 0.5f;

	void Count(bool won) const;
	void ShowIfDue() const;
};
