#pragma once

// The time bomb on a piece: a number that falls by one after every move. At zero the board offers a rescue; without one
// the bomb goes off and the level is lost. A bomb under a reinforcement stands still.

#include "engine/core/Component.h"

class Text;

class BombController : public Component
{
public:
	bool HasRunOut() const { return explosionDelay <= 0; }
	void CountDown();

	Ref<Object> Sparkle;
	Ref<Text> TimeText;

	void OnEnable() override;

private:
	void ShowNumber();
	int explosionDelay = 0; // moves left; starts anew with every life of the piece
};
