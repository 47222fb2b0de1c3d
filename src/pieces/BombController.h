#pragma once

// The time bomb on a piece: a number that falls by one after every move. At zero the board offers a rescue; without one the
// bomb goes off and the level is lost. A bomb under a reinforcement stands still.

#include "engine/Component.h"

#include <string>
#include <string_view>
#include <vector>

class BombController : public Component
{
public:
	int explosionDelay = 0; // moves left; starts anew with every life of the piece

	bool HasRunOut() const { return explosionDelay <= 0; }
	void CountDown();
	void SetColor(std::string_view color);
	void ShowExplosion();

	std::vector<std::string> BombSprites; // in the order of Colors::Pictures
	Ref<Object> Sparkle;
	Ref<Object> TimeText;

	void OnEnable() override;
};
