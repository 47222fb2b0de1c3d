#pragma once

// The player's coins in the corner of a window. It counts up when a reward has arrived, and drops at once when coins
// are spent.

#include "engine/core/Component.h"

class ClipPlayer;
class Text;

class CoinCounter : public Component
{
public:
	Ref<Text> CoinText;
	Ref<ClipPlayer> GoldGetAni;

	void Awake() override;

private:
	void Show(int coins);
	Routine updateCoin();

	int shown = 0;
};
