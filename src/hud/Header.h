#pragma once

// The frame of the play scene: goals, moves and score above the board, boosters below it, and the windows of a level.
// The board asks it for everything that is not on the board (PlayHost).

#include "board/GameModes.h"
#include "board/PlayHost.h"
#include "engine/core/Component.h"
#include "hud/LevelRecords.h"

#include <string>

class BoosterBar;
class Guidefinger;
class LocalizedText;
struct PlayEvent;

class Header : public Component, public PlayHost
{
public:
	static inline Ref<Header> current;

	void ShowPauseMenu();
	// The back key, while no window is open.
	void Back();
	// Ends the show after a won level.
	void QuickEndFun();
	// Words across the screen that go by themselves.
	void ShowMessage(const std::string& key);

	// Offered, for a button that gives lasers: it takes a chosen booster back, and a plain piece becomes one.
	void ShowLaserWin();
	void SetRandomJewelLaser();

	Ref<Object> TopView;
	Ref<Object> DownView;
	Ref<Object> MovesObj; // one of these two
	Ref<Object> TimeObj;
	Ref<LocalizedText> LevelNumber;
	Ref<Object> TargetObj;              // the goals, before a level begins
	Ref<Object> LevelClearedMessageObj; // these hide themselves
	Ref<Object> Message;
	Ref<LocalizedText> MessageText;
	Ref<Object> quickEnd;
	Ref<Object> Energy; // from the level on at which the companion helps
	Ref<Object> Tester; // in test builds
	Ref<Guidefinger> HintHandObj;

	LevelRecords records;

	// ---- What the board asks ----

	LevelStart LevelToStart() override { return start; }
	Fall FallOfPieces() const override;
	void SlideIn() override;
	Routine ShowGoals() override;
	void TakeAlong(const LevelStart& found) override;
	Routine ShowGifts(std::vector<Gift> gifts) override;
	bool StartLesson() override;
	bool AllowsSwap(CandyController& piece, CandyController& other) override;
	bool AllowsBooster(Booster booster) override;
	void LessonStepDone() override;
	void ShowHint(const Match& hint) override;
	void HideHint() override;
	Booster ActiveBooster() const override;
	void CancelBoosters() override;
	void SpendBooster(Booster booster) override;
	Routine OfferMoves() override;
	Routine OfferBombRescue() override;
	Routine ShowTimeOver() override;
	void Won() override;
	Routine LetPraiseEnd() override;
	Routine ShowCleared() override;
	void ShowQuickEnd(bool shown) override;
	void SlideOut() override;
	void OpenLevelEnd() override;

	void Awake() override;
	void Update() override;
	void OnApplicationPause(bool paused) override;
	void OnApplicationQuit() override { PlayShowToItsEnd(); }

private:
	void Hear(const PlayEvent& event);
	void NoteMode(GameModes mode);
	Routine WaitForWindow(const char* path, bool offersMoves);
	BoosterBar& Bar() const;

	// LevelBeginning.cpp
	static void BeginAnew();
	LevelStart BringAlong();
	LevelStart start;
	int givenByStreak = 0; // the first so many boosters for the start

	// Pausing.cpp
	Routine OpenPause();
	Running pausing;

	// RoomForBars.cpp: what the two bars have between the board and the edges of the screen, in units of the canvas.
	struct Room;
	Room RoomForBars() const;
	void LiftBoard();
	void Arrange();
	static void ShowBanner();
	float lifted = 0; // the board, in cells

	// KeptWin.cpp
	static void NoteWin();
	static void PlayShowToItsEnd();
};
