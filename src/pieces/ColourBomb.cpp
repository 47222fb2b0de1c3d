#include "engine/core/Object.h"
#include "engine/core/Random.h"
#include "level/Level.h"
#include "obstacles/Block.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/Board.h"
#include "pieces/CandyController.h"
#include "pieces/Chosen.h"
#include "pieces/Effects.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>
#include <cstdlib>

namespace {

constexpr float AimTime = 0.4f;
constexpr float ChargeTime = 0.5f;
constexpr float PlainChargeTime = 0.1f; // more, if no piece becomes a special one
constexpr float ReturnTime = 0.1f;
constexpr float RingTime = 0.05f;

std::vector<Chosen*>& AllChosen()
{
	static std::vector<Chosen*> all;
	return all;
}

// The second of two colour bombs: no hit sets it off on its own, as long as the first one lives.
class Partner
{
public:
	explicit Partner(Ref<CandyController> bomb) : bomb(bomb) { Hold(true); }
	~Partner() { Hold(false); }
	Partner(const Partner&) = delete;

private:
	void Hold(bool held) const
	{
		if (bomb)
			bomb->IsDestroyed = held;
	}
	Ref<CandyController> bomb;
};

} // namespace

Chosen::Chosen()
{
	AllChosen().push_back(this);
}

Chosen::~Chosen()
{
	std::erase(AllChosen(), this);
	for (const Ref<CandyController>& piece : pieces)
		if (piece)
			piece->OrbShooting = false;
}

void Chosen::Replace(const CandyController& piece, CandyController& by)
{
	for (Chosen* chosen : AllChosen())
		for (Ref<CandyController>& one : chosen->pieces)
			if (one == &piece) {
				by.OrbShooting = piece.OrbShooting;
				one = &by;
			}
}

// Strikes all pieces of one colour. Those of a special partner become like it first, and go off one after the other.
Routine CandyController::ShootColor(PieceHit hit, bool hitsCell, std::string target, int powerUp, bool asButterflies)
{
	MainGamePlay& board = Board();
	const Level& level = *board.level;
	if (target.empty())
		target = level.GetRandomJewelColor();
	Effects::Show("colour-bomb", SeenAt());
	Effects::Sound("OrbGather");
	co_await Seconds(AimTime);

	Chosen chosen;
	for (int c = 0; c < level.Columns; c++)
		for (int r = 0; r < level.Rows; r++)
			if (CandyController* piece = level.GetJewel(c, r);
			    piece && piece->IsLanded && piece->color == target && !piece->IsReinforce())
				chosen.pieces.emplace_back(piece);
	Effects::Sound("OrbExplosion");

	const auto stands = [](const CandyController* piece) {
		return piece && piece->IsActive && piece->IsLanded && !piece->IsDestroyed;
	};
	for (const Ref<CandyController>& one : chosen.pieces) {
		if (!stands(one))
			continue;
		Effects::ShowRay("lightning", SeenAt(), one->SeenAt());
		co_await NextFrame();
		CandyController* piece = one;
		if (!stands(piece))
			continue;
		if (powerUp > PlainPiece) {
			const Vec3 seen = piece->Picture->position;
			piece = piece->SetPowerUp(powerUp, Random::Whole(0, 2, "direction") == 0, false, hit.spreadsLeaves);
			// The partner stays where it has slid to.
			if (piece == hit.by)
				piece->Picture->position = seen;
		} else if (asButterflies && !piece->IsButterfly())
			piece = piece->SetPowerUp(ButterflyMatch, false);
		piece->SetIsOrb();
	}
	if (powerUp == PlainPiece)
		co_await Seconds(PlainChargeTime);
	co_await Seconds(ChargeTime);

	AddShatterEffect();
	Effects::Sound("OrbBurst");
	HidePicture();
	// The partner goes back into its cell, where it will go off.
	if (CandyController* partner = hit.by; stands(partner))
		partner->ShowAt(partner->object->position, ReturnTime);
	if (hitsCell)
		board.OnHit(column, row, {.jewel = this, .neighbors = !hit.isEffect, .force = Force::ColourBomb});
	for (CandyController* piece : chosen.pieces) {
		if (!stands(piece))
			continue;
		const bool flies = piece->IsButterfly();
		piece->OnHit({.by = this, .spreadsLeaves = hit.spreadsLeaves, .playSound = false});
		if (powerUp > PlainPiece)
			co_await Seconds(board.BounceWaitTime);
		else if (flies)
			co_await NextFrame();
	}
	Destroy(ColourBomb, true, hit.comesBackAs, hit.comesBackHorizontal);
}

// Two colour bombs: everything on the board is hit, in rings around their cells.
Routine CandyController::ShootBoard(PieceHit hit, Ref<CandyController> partner)
{
	MainGamePlay& board = Board();
	const Level& level = *board.level;
	const Cell centres[] = {{column, row}, partner ? Cell{partner->column, partner->row} : Cell{column, row}};
	const Partner held(partner);
	ShowGather();
	if (partner)
		partner->ShowGather();
	Effects::Sound("OrbGather");
	co_await Seconds(AimTime);
	Effects::Sound("OrbExplosion");
	Effects::ShowPair("pair-colour-bombs", *this, partner ? *partner : *this);
	Effects::Shake(board.JewelForwardOrbShakeTime, 100, 0.1f, 0.1f);
	co_await Seconds(board.JewelForwardOrbShakeTime);

	Effects::Sound("OrbBurst");
	const int rings = level.Columns + level.Rows - 1;
	Effects::KeepStill(static_cast<float>(rings) * RingTime);
	const auto ringOf = [&centres](int c, int r) {
		const auto steps = [&](const Cell& cell) { return std::abs(c - cell.Column) + std::abs(r - cell.Row); };
		return std::min(steps(centres[0]), steps(centres[1]));
	};
	for (int ring = 0; ring < rings; ring++) {
		bool isOnBoard = false;
		for (int c = 0; c < level.Columns; c++) {
			for (int r = 0; r < level.Rows; r++) {
				if (ringOf(c, r) != ring)
					continue;
				isOnBoard = true;
				if (FlyingMonster* monster = level.GetGhostAtLocation(c, r))
					monster->OnHit(Force::Special);
				else if (Block* block = level.GetBlockAtLocation(c, r))
					block->OnHit({.neighbor = true, .force = Force::Special, .everywhere = true});
				else if (CandyController* piece = PlayPoolFactory::current->GetJewelAtLocation(c, r);
				         piece && ring == 0)
					board.OnHit(c, r, {});
				else if (piece)
					piece->OnHit({.isEffect = true, .spreadsLeaves = hit.spreadsLeaves});
			}
		}
		if (!isOnBoard)
			break;
		co_await Seconds(RingTime);
	}
	if (partner && partner->IsActive)
		partner->Destroy(ColourBomb);
	Destroy(ColourBomb, true, hit.comesBackAs, hit.comesBackHorizontal);
}
