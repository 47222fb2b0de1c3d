#pragma once

// What the windows share that stand between the player and a lost level: a price in coins, sometimes the same for a
// video, and the way out. Whoever opened one waits until it has closed, and then looks at what has become of the board.

#include "data/Reports.h"
#include "engine/Component.h"

class Text;

class RescueWindow : public Component
{
public:
	Ref<Text> Coins;          // that the player has
	Ref<Object> WatchVideoAd; // only while there is a video

	void PlayVideoAdClick();
	// The level is lost.
	void CloseWin();

	void Start() override;
	void Update() override;

protected:
	RescueWindow(GameEvents videoAsked, GameEvents videoWatched) : videoAsked(videoAsked), videoWatched(videoWatched) {}

	// Takes the coins, or shows where there are more.
	bool Pay(int price);
	virtual bool OffersVideo() const { return true; }
	virtual void AdMobVideoBack() = 0;
	// When levels play themselves.
	virtual void AutoLevel() { CloseWin(); }
	// The player has decided: no further tap counts.
	void Close();
	bool isClosing = false;

private:
	Routine PlayVideoWaitBack();
	const GameEvents videoAsked;
	const GameEvents videoWatched;
	Running watching;
};
