#pragma once

// A piece on the board. One class serves all kinds: plain pieces, line pieces and area bombs (the same object with a
// sign on it), and those that are objects of their own: colour bombs, butterflies, darts, time bombs, fruit, dirt, lily
// pads, gift boxes. Pieces come from the pools of PlayPoolFactory, which also steps them; showing one begins a new life
// for it, so a Ref to its last life reads as none.
//
// A piece belongs to a cell from the moment it starts to fall there. What only the eye needs is its PieceLook.

#include "level/Level.h"
#include "level/Match.h"
#include "level/PieceKind.h"
#include "pieces/PieceHit.h"
#include "pieces/PieceLook.h"
#include "pieces/Projectiles.h"

#include <string>
#include <string_view>
#include <vector>

class BombController;

class CandyController : public PieceLook
{
public:
	// ---- What it is ----
	PieceKind kind = PieceKind::Plain; // set by the pool, once
	// "blue" ... or "orb", "random", "lilipad", "banana"; change it with SetColor. It is the object's tag too.
	std::string color;
	PowerUpCode PowerUp = PlainPiece;
	bool Horizontal = true; // of a line piece: clears its row
	int LilipadHitPoints = 2;
	Projectiles::Pattern ButterflyLevel = Projectiles::HitOnly; // what its flight does where it lands
	Ref<CandyController> Rider;                                 // the special piece that gives it this power

	// ---- How it is ----
	bool IsActive = false;     // on the board; read only
	bool IsLanded = false;     // rests in its cell; who takes that away makes it land anew
	bool IsDestroyed = false;  // is going off, or reserved
	bool AllowMove = true;     // false while something holds it
	bool OrbShooting = false;  // a colour bomb has chosen it: lines and blasts pass over it
	bool IsFromTrophy = false; // its flight aims at no trophy, which would throw more of its kind for ever
	Vec3 velocity;             // of its fall; none while it rests

	int Column() const { return column; }
	int Row() const { return row; }
	// The only way to another cell.
	void SetCell(int newColumn, int newRow);
	// To a cell, and its object there at once.
	void PlaceAt(int newColumn, int newRow);
	void SetColor(std::string_view name);

	bool IsBomb() const { return kind == PieceKind::TimeBomb; }
	bool IsButterfly() const { return kind == PieceKind::Butterfly || IsCross(); }
	bool IsCross() const { return kind == PieceKind::Darts; }
	bool IsFruit() const { return kind == PieceKind::Fruit; }
	bool IsDirt() const { return kind == PieceKind::Dirt; }
	// Lily pads and gift boxes take several hits, and never match.
	bool IsLilipad() const { return kind == PieceKind::LilyPad || IsLilipadHard() || kind == PieceKind::GiftBox; }
	bool IsLilipadHard() const { return kind == PieceKind::HardLilyPad; }
	bool IsRandom() const { return kind == PieceKind::Random; }
	bool IsLaser() const { return kind == PieceKind::Laser; }
	bool IsLocked() const;    // can't be swapped, and does not fall
	bool IsReinforce() const; // lies under a top layer
	bool IsMatchable() const { return !IsFruit() && !IsDirt() && !IsLilipad() && !IsLaser(); }
	// It could become a special piece. Butterflies and random-colour pieces are among these.
	bool IsPlain() const { return PowerUp == PlainPiece && !IsBomb() && IsMatchable(); }
	// A gift can make this special piece of it now. Not a colour bomb under a chain, where nobody could swap it.
	bool CanBecome(PowerUpCode code) const
	{
		return IsActive && !IsDestroyed && IsPlain() && (code != ColourBomb || !IsLocked());
	}
	bool IsBare() const; // nothing but its colour
	// A bare piece that can be moved. It may be dealt anew, and gifts rather go to these.
	bool IsFree() const { return IsBare() && !IsLocked(); }
	bool IsLineOrAreaBomb() const { return PowerUp == LinePiece || PowerUp == AreaBomb; }

	bool FeelsHits() const override { return IsActive && !IsDestroyed && (!IsFruit() || IsLocked()); }

	// ---- What happens to it ----
	// For a swap. It does not fall until it is let go; then it rests in its cell.
	void HoldStill() { AllowMove = false; }
	void LetGo() { AllowMove = IsLanded = true; }
	// For what will take it soon: no hit reaches it any more, and nothing else chooses it.
	void Reserve() { IsDestroyed = true; }
	virtual void OnHit(const PieceHit& hit);
	virtual void AddShatterEffect();
	// Turns it into a special piece, or back into a plain one. Colour bombs, lasers and butterflies are objects of
	// their own and take its place, as a plain piece does with a bomb. Returns what stands there now.
	CandyController* SetPowerUp(PowerUpCode code, bool horizontal, bool addsEnergy = true);
	// Another piece takes its place. Nothing is shown or counted.
	void GiveWayTo(CandyController& piece);
	// The same kind of piece in another colour, and as quietly. Returns what stands there now.
	CandyController* Recolor(std::string_view name);
	// Lily pads and gift boxes.
	void SetHitPoints(int points);
	// 3 or 5 seconds; 0 = one of them by chance (offered).
	void AddTimeBonus(int seconds);
	// Off the board, with everything that its kind does then. energy: what the energy bar counts; collect: it counts
	// for the goals.
	void Destroy(PowerUpCode energy = PlainPiece, bool collect = true);
	// What it counts as among the goals of a level; empty for what no goal counts here.
	std::string_view GoalName() const;
	// A goal, a gun or a curtain still waits for its kind, of which no more may come.
	bool IsNeeded() const;
	// Asked by whatever takes pieces away without a hit.
	bool CanBeTaken() const { return !IsDestroyed && AllowMove && !IsNeeded(); }
	// A butterfly's flight to its target.
	void ButterFlyAtk();
	// Pieces hit since the last swap.
	static inline int ComboHitCounter = 0;
	void SetIsOrb() { OrbShooting = true; }
	void SetOrbShooting() { OrbShooting |= PowerUp == AreaBomb; }
	// No hit reaches it for a moment.
	void SetHitCoolDown(); // offered
	// Its turn after a counted move: bombs count down, random colours change.
	void TakeTurn();

	// ---- Falling ----
	// Once a frame while the board moves.
	void Step();
	Cell GetNextFallPosition() const;
	// Rests in its cell, and has nowhere to fall.
	bool IsJewelLanded() const;

	// ---- The board's lock: while any piece holds it, nothing falls ----
	void TakeLock();
	void ReleaseLock();

	// ---- Parts of its template ----
	// What a broken gift box leaves: cell codes, -1 for nothing, and from which number on of 0 to 99 each one comes.
	std::vector<int> GiftboxBreakList;
	std::vector<int> GiftboxBreakRandomList;
	Ref<BombController> BombPref;

	void OnEnable() override;
	void OnDisable() override;

protected:
	// Takes a hit: it counts as gone from now on, and what the hit sets off begins.
	void GoOff(const PieceHit& hit);

private:
	friend class PlayPoolFactory;
	void TakeHit(PieceHit hit);
	void HitWrap(const PieceHit& hit);
	// What a hit sets off, from its delay to the moment when the piece has gone.
	Routine HitEffect(PieceHit hit);
	// A random-colour piece draws a new colour once the board rests.
	Routine ChangeColor();
	// As GiveWayTo, but it is still there until Destroy.
	CandyController* ReplaceBy(CandyController& piece);
	CandyController* BecomeOther(PieceKind other);
	void ShowFace();
	void SetOutOrLand();
	void Fall();
	void Land();
	void LeaveBoard();

	int column = -1;
	int row = -1;
	bool holdsLock = false;
	bool isAddLaserEnergy = true; // the energy bar counts it when it goes
	int type = 0;                 // which template of its kind it came from
	int order = 0;                // its place in the registry, over all kinds
	int timeBonus = 0;            // seconds on its badge
	float safeUntil = 0;
	// Its picture stays as it is when it lands: it has not moved since it appeared, or since the board was locked.
	bool landsQuietly = false;
	// The answer of GetNextFallPosition, and the version of the level for which it holds.
	mutable unsigned fallVersion = 0;
	mutable Cell nextCell;
};

// It is there, and is not going off.
inline bool Stands(const CandyController* piece)
{
	return piece && piece->IsActive && !piece->IsDestroyed;
}
