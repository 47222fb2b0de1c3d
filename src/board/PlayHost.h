#pragma once

// The game around a level: the HUD, the windows, the lessons, the player's stocks. The board asks and tells; every
// answer here is the plain one, so a level plays from start to end with nobody around it. The real play scene has a
// component that derives from this; a test answers by policy.
//
// Windows are routines that end when the window has closed. What the player bought there has reached the board by then
// (MainGamePlay::AddMoves, GoldBuyMoveBomb ...): the board looks at itself, not at an answer.

#include "engine/core/Routine.h"
#include "level/Match.h"

#include <map>
#include <string>
#include <vector>

class CandyController;

// What the player brings into a level.
struct LevelStart
{
	int level = 1;
	int failures = 0;        // of this level in a row
	bool newest = false;     // the player's newest level: its lesson is given
	bool firstLevel = false; // hints come sooner
	bool twoLines = false;   // boosters for the start: two line pieces, three moves, an area bomb
	bool threeMoves = false;
	bool areaBomb = false;
	bool videoReward = false;
};

// How pieces fall, in cells and seconds; down is negative.
struct Fall
{
	float start = 0; // the speed on a board that has been at rest
	float gain = 0;  // a second
	float most = 0;
	float bounceTime = 0;
	float bounceHeight = 0; // after a landing at 30 cells a second
};

// What helps the player: the first four on a cell that is tapped, the others at once.
enum class Booster
{
	None,
	Lightening, // the hammer
	SilverBooster,
	GoldBooster,
	OrbBooster,
	Storm,
	FiveMoves,
};
inline const std::map<std::string, Booster> BoosterNames = {{"Lightening", Booster::Lightening},
    {"SilverBooster", Booster::SilverBooster}, {"GoldBooster", Booster::GoldBooster},
    {"OrbBooster", Booster::OrbBooster}, {"Storm", Booster::Storm}, {"FiveMoves", Booster::FiveMoves}};

// Something that the player gets for nothing, or for coins.
struct Gift
{
	const char* icon;
	PowerUpCode powerUp = PlainPiece; // what its piece becomes; moves have none
	bool horizontal = false;          // of a line piece
	Ref<CandyController> piece = {};
};

class PlayHost
{
public:
	virtual ~PlayHost() = default;

	virtual LevelStart LevelToStart(); // the level that was chosen last
	virtual Fall FallOfPieces() const; // as the settings say

	// ---- The start ----
	// The HUD slides in, with the goals known.
	virtual void SlideIn() {}
	virtual Routine ShowGoals() { co_return; }
	// These boosters for the start have found their pieces: now they are used up.
	virtual void TakeAlong(const LevelStart& /*found*/) {}
	// Icons fly to their pieces, or to the HUD where there is none; ends when the last one lands.
	virtual Routine ShowGifts(std::vector<Gift> /*gifts*/) { co_return; }

	// ---- Lessons ----
	// True if a lesson takes over; it sets the mode to Play when it is done.
	virtual bool StartLesson() { return false; }
	virtual bool AllowsSwap(CandyController& /*piece*/, CandyController& /*other*/) { return true; }
	virtual bool AllowsBooster(Booster /*booster*/) { return true; }
	virtual void LessonStepDone() {}

	// ---- Hints ----
	virtual void ShowHint(const Match& /*hint*/) {}
	virtual void HideHint() {}

	// ---- Boosters ----
	virtual Booster ActiveBooster() const { return Booster::None; }
	virtual void CancelBoosters() {}
	virtual void SpendBooster(Booster /*booster*/) {}

	// ---- Windows ----
	virtual Routine OfferMoves() { co_return; }      // out of moves
	virtual Routine OfferBombRescue() { co_return; } // bombs have run out
	virtual Routine ShowTimeOver() { co_return; }

	// ---- The end ----
	// The last goal is met; what follows is only the show.
	virtual void Won() {}
	virtual Routine LetPraiseEnd() { co_return; } // of the last cascade, which stands where the next words will
	virtual Routine ShowCleared() { co_return; }  // "well done", before the bonus show
	virtual void ShowQuickEnd(bool /*shown*/) {}
	virtual void SlideOut() {}
	virtual void OpenLevelEnd() {} // once; the mode tells a win from a loss
};
