#pragma once

// The player's coins in the corner of a window. It counts up when a reward has arrived, and drops at once when coins
// are spent.

#include "engine/core/Component.h"

class ClipPlayer;
class Text;

// Shows one number a frame, in so many equal whole steps and never beyond `to`: a fall is seen at once. What the
// division leaves over is for the caller to show afterwards.
Routine CountUp(Ref<Text> label, int from, int to, int steps);

class CoinCounter : public Component
{
public:
	Ref<Text> CoinText;
	Ref<ClipPlayer> GoldGetAni;
	// If not 0, it runs evenly for so many seconds in place of its ten steps.
	float CountTime = 0;

	void Awake() override;

private:
	int Shown() const;
	void Show(int coins) const;
	Routine updateCoin();
};

// On a screen's own counter: it steps out of sight while coins fly to that of a window, so they are seen once.
class CounterGivesWay : public Component
{
public:
	void Update() override;
};
