#pragma once

// What the windows share that stand between the player and a lost level: a price in coins, often the same for a video
// (VideoOffer), and the way out. Whoever opened one waits until it has closed, and then looks at what has
// become of the board.

#include "engine/core/Component.h"

class RescueWindow : public Component
{
public:
	bool EnableSounds = true;

	// The player gives up, and the level is lost.
	void CloseWin();

	void Start() override;

protected:
	// Takes the coins, or shows where there are more.
	bool Pay(int price);
	// When levels play themselves.
	virtual void AutoLevel() { CloseWin(); }
	// The player has decided: no further tap counts.
	void Close();
	// The same, but it stands a moment longer, and shows what was paid.
	void FadeOut();
	bool isClosing = false;

private:
	void StopOffering();
};
