#pragma once

// The board of the play scene: it builds a level, takes the player's swipes, and carries every move from the swap
// through matches, hits, falling and refill until the board rests again and it is clear how the level goes on.
//
// How a move goes:
//	OnSwipe, SwipeJewels   may these two change places?
//	Swap                   they do; special pairs go off, a match is played, or they go back
//	PlayMatches            pieces gather, are hit, and at once the next match is looked for
//	every frame            pieces fall (PlayPoolFactory), new ones come in (Refill)
//	Settle                 all have landed: look for the next match; none = the board rests
//	Judge                  at rest, nothing under way: bombs? out of moves? no move left?
// Whatever meets the last goal wins the level in that frame.
//
// Who makes something fly or wait that can still change the board takes a Hold (holds.Take). Nobody has to ask for a
// verdict: the judge looks every frame, and thinks again only when something has changed.

#include "board/GameModes.h"
#include "board/Holds.h"
#include "board/PlayEvent.h"
#include "board/PlayHost.h"
#include "engine/core/Component.h"
#include "engine/core/Template.h"
#include "level/Force.h"
#include "level/Match.h"
#include "pieces/EventMoveController.h"

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Boosters;
class Camera;
class Dealing;
class Ending;
class Goals;
class Hints;
class Judge;
class Level;
struct LevelDesign;
class Refill;
class RopeController;
class SelfPlay;
class SugarMonster;
class Turn;

// What a hit of a cell reaches besides its piece.
struct CellHit
{
	CandyController* jewel = nullptr; // the piece that was cleared there, if that is the cause
	bool neighbors = false;           // a match: what stands in the four next cells is hit too
	Force force = Force::Match;
	bool spreadsLeaves = false;
	PowerUpCode becomes = PlainPiece; // the piece turns into this special one afterwards
};

class MainGamePlay : public Component
{
public:
	static inline Ref<MainGamePlay> current;

	MainGamePlay();
	~MainGamePlay() override;

	// ---- The level in play ----
	std::unique_ptr<Level> level;
	PlayHost* host; // never null
	Holds holds;
	std::vector<Ref<RopeController>> ropes;
	std::vector<Ref<SugarMonster>> chrocodiles;

	// What it leaves to others; there from StartGame on.
	std::unique_ptr<Refill> refill;
	std::unique_ptr<Turn> turn;
	std::unique_ptr<Judge> judge;
	std::unique_ptr<Dealing> dealing;
	std::unique_ptr<Goals> goals;
	std::unique_ptr<Boosters> boosters;
	std::unique_ptr<Hints> hints;
	std::unique_ptr<Ending> ending;

	GameModes GameMode = GameModes::Init; // change it with SetMode
	void SetMode(GameModes mode);
	// All pieces have landed, and no match is left. Turn finds that out, and OnJewelMove ends it. Something may still
	// fly: who must wait for that too asks IsAnythingUnderWay().
	bool IsLanded = false;
	bool IsAnythingUnderWay(); // pieces, a match, a hammer, or whatever has taken a hold
	// Pieces may fall and come in. Not while they are dealt anew, nor after the end: then obstacles that wait for a
	// resting board stay as they are, too.
	bool AllowMove = false;
	// For routines: until all have landed and may move again.
	auto AtRest() const
	{
		return Until([this] { return IsLanded && AllowMove; });
	}

	// ---- Starting and leaving ----
	// Builds the level at once and lets its intro run. The scene calls it by itself, with the level that the host
	// names.
	void StartGame(LevelDesign design, const LevelStart& start);

	// ---- Moves ----
	void OnSwipe(Actions action);
	void Touch(int column, int row, Actions action);
	// False if the swap is refused.
	bool SwipeJewels(CandyController* target, CandyController* destination);
	// These two neighbours may change places, whether that makes anything or not.
	bool IsMoveValid(const CandyController* target, const CandyController* destination) const;
	// Deals the pieces anew as if no move were left.
	void ForceReSpawn(); // offered
	// Something moves or was hit: the board is not at rest any more.
	void OnJewelMove();
	int ComboCount = 0;            // how often the board has come to rest in this move
	bool LastMoveVertical = false; // the last swap was between two columns: its line piece is horizontal
	bool LastSilverVertical = false;
	// The next line piece of those that take turns: true = horizontal.
	bool NextSilver() { return LastSilverVertical = !LastSilverVertical; }

	// ---- Falling: one speed for all pieces, in cells a second; it grows while the board moves ----
	Fall fall;
	float FallVelocity = fall.start;

	// ---- Hits ----
	void OnHit(int column, int row, const CellHit& hit);
	void HitAdd(int column, int row, bool spreadsLeaves); // a projectile's hit, piece and obstacle
	// After an obstacle or leaves have left a cell: a buried figure may be free now.
	void CheckPenguin(int column, int row);
	void PenguinCollect(int column, int row, int width, int height);
	void OnPuzzleResolve();
	bool CanFireMove(int column, int row) const; // a plain piece stands beside the cell
	bool IsCurtain(int column, int row) const;
	bool IsChrocodile(int column, int row) const;

	// What happened in this move, for each kind of fire (FireKind); cleared when the next one is counted.
	struct FireTurn
	{
		bool hasSpread = false;
		bool wasLit = false; // by a machine
		bool wasPutOut = false;
	};
	std::array<FireTurn, 3> fires;

	// ---- The numbers of the level ----
	int MovesLeft = 0;
	float SecondsLeft = 0;
	int Score = 0;
	int UseStepNum = 0;
	bool IsTimed() const;
	// What acts by the clock, and not after a move, asks this first. Clocks stop half a second after the board has come
	// to rest, until the player moves: nobody loses by thinking.
	bool DoClocksRun() const;
	// The goals have been shown, and what was brought along has landed.
	bool HasBegun() const { return introOver; }
	void OnMove(); // one is used; outside the bonus show the obstacles take their turn
	void SetMoves(int moves);
	void AddMoves(int moves);
	void AddTime(float seconds);
	// visible: shown at `place` in this colour, with 10 more for each rest of the board, 10 to 100 in all.
	void AddScore(int points, bool visible, Vec3 place = {}, std::string_view color = {});

	// ---- Test runs ----
	bool testMode = false;  // the board plays by itself
	bool testPass = false;  // sweeps the whole board instead of swapping
	float testDelay = 0.1f; // seconds before each move

	// ---- The end ----
	// All goals have been met. Nothing takes that back, and only the show follows.
	bool IsWon = false;
	// For testers.
	void LevelWin();
	void LevelLose();
	// Plays the rest of the show unseen.
	void QuickEnd();
	bool IsOver() const; // but for the window with the result
	// Bombs at zero: the judge offers a rescue; without one they go off.
	std::vector<Ref<CandyController>> BombsRunOut() const;

	// ---- Listening ----
	void Listen(std::function<void(const PlayEvent&)> listener) { listeners.push_back(std::move(listener)); }
	void Tell(const PlayEvent& event) const
	{
		for (const auto& listener : listeners)
			listener(event);
	}
	// What is under way, in words; null if nothing is. It looks at each piece, and at the intro.
	const char* WhyNotAtRest();

	static constexpr float togetherWaitTime = 0.1f; // seconds, before pieces slide together

	// ---- Templates of what a level can hold ----
	std::array<Template, 2> TeleporterPrefabs; // entrance, exit
	Template ChrocodilePrefab, RopePrefab, DropperPrefab, ArrowPrefab, TilePrefab, RimPrefab;
	std::vector<std::string> LeaveSprite; // under blocks: three strengths, then the same where figures are buried
	Ref<Object> Cells;                    // the parent of tiles and obstacles
	Ref<Camera> GameCamera;

	void Awake() override;
	void Start() override;
	void Update() override;
	// Once a frame, after the pieces have moved.
	void AfterPieces();

private:
	void MakeEasier(const LevelStart& start);
	Routine PlayIntro(LevelStart start);
	void TakeTurns();
	bool IsDecided() const;
	void FitCamera();
	void FitCameraSize();

	std::unique_ptr<SelfPlay> selfPlay;
	std::vector<std::function<void(const PlayEvent&)>> listeners;
	bool introOver = false;
};
