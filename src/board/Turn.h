#pragma once

// One move: two pieces change places, and everything follows from that until the board rests. The swap belongs to the
// board, not to one of its pieces: whatever happens to them meanwhile, both are free again at its end.

#include "engine/core/Routine.h"
#include "level/Match.h"

class CandyController;
class MainGamePlay;

class Turn
{
public:
	// While one exists, matches are being played or a hammer falls, and the board cannot settle.
	class Playing
	{
	public:
		explicit Playing(Turn& turn) : turn(turn) { ++turn.playing; }
		~Playing() { --turn.playing; }
		Playing(const Playing&) = delete;

	private:
		Turn& turn;
	};

	explicit Turn(MainGamePlay& board) : board(board) {}

	void Swap(CandyController& piece, CandyController& other);

	// Once a frame, after the pieces have moved: if all have landed, the next match is played, or the board rests.
	void Settle();

	// The pieces were dealt anew, or a dropper has given a cell with all that is in it. If there is a match as soon as
	// all have landed, it is a dealt one.
	void AfterDeal() { newlyDealt = true; }
	bool IsPlaying() const { return playing > 0; }
	// Nothing has changed since the board came to rest.
	bool HasSettled() const;

private:
	using Piece = Ref<CandyController>;

	Routine SwapPieces(Piece piece, Piece other);
	Routine ChangePlaces(Piece piece, Piece other, bool pieceInFront);
	Routine SwapColourBomb(Piece piece, Piece other);
	Routine PairBlast(Piece piece, Piece other);
	Routine WideCross(Piece piece, Piece other);
	bool ButterflyPair(CandyController& piece, CandyController& other);

	Routine PlayMatches(Match match, Piece piece, Piece other);
	Routine SwellBomb(Match match);
	Routine Gather(Match match);
	static bool HitPieces(const Match& match, bool madeSpecial);
	void MakeSpecial(const Match& match, bool goesOff);
	void Begin();
	void CountQuietTime();
	void Rest();
	void PlayerHasMoved();
	void ValidSwipe();
	Routine FeedCrocodile();

	MainGamePlay& board;
	int playing = 0; // how many Playing there are
	bool hasBegun = false;
	bool newlyDealt = false;    // since all pieces last landed
	unsigned restedVersion = 0; // of the level, when the board last came to rest

	// How long pieces have not landed though nothing on the board changes.
	float quietTime = 0;
	unsigned quietVersion = 0; // of the level, when that was last counted
};
