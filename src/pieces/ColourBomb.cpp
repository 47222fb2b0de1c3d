#include "pieces/ColourBomb.h"

#include "engine/core/Object.h"
#include "engine/core/Random.h"
#include "level/Level.h"
#include "obstacles/Block.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/Board.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>
#include <cstdlib>
#include <map>

namespace {

constexpr float AimTime = 0.4f;
constexpr float ChargeTime = 0.5f;
constexpr float PlainChargeTime = 0.1f; // longer by this if the struck pieces stay plain
constexpr float ReturnTime = 0.1f;
constexpr float RingTime = 0.05f;
constexpr float JewelForwardOrbShakeTime = 2; // two colour bombs
constexpr float BounceWaitTime = 0.2f;        // between specials that go off in turn

// ---- One colour ----

bool Rests(const CandyController* piece)
{
	return Stands(piece) && piece->IsLanded;
}

// Struck by lightning, a piece becomes what the bomb's partner is.
void Charge(CandyController& struck, const BombPartner& partner, bool spreadsLeaves)
{
	CandyController* piece = &struck;
	if (partner.powerUp > PlainPiece) {
		const Vec3 seen = piece->Picture->position;
		const bool horizontal = Random::Whole(0, 2, "direction") == 0;
		if (spreadsLeaves)
			Items::SpreadLeaves(piece->Column(), piece->Row());
		piece = piece->SetPowerUp(partner.powerUp, horizontal, false);
		// The partner stays where it has slid to.
		if (piece == partner.piece)
			piece->Picture->position = seen;
	} else if (partner.flies && !piece->IsButterfly()) {
		piece = piece->SetPowerUp(ButterflyMatch, false);
	} else {
		piece->SetJewelOrbShakeAni();
	}
	piece->SetIsOrb();
}

// Strikes all pieces of one colour. Those of a special partner become like it first, and go off one after the other.
Routine ShootColor(CandyController& bomb, PieceHit hit, BombPartner partner)
{
	MainGamePlay& board = Board();
	const Level& level = *board.level;
	const std::string target = partner.color.empty() ? level.GetRandomJewelColor() : partner.color;
	Effects::Show("colour-bomb", bomb.SeenAt());
	Effects::Sound("OrbGather");
	co_await Seconds(AimTime);

	Chosen chosen;
	for (int c = 0; c < level.Columns; c++)
		for (int r = 0; r < level.Rows; r++)
			if (CandyController* piece = level.GetJewel(c, r);
			    Rests(piece) && piece->color == target && !piece->IsReinforce())
				chosen.pieces.emplace_back(piece);
	Effects::Sound("OrbExplosion");
	for (const Ref<CandyController>& piece : chosen.pieces) {
		if (!Rests(piece))
			continue;
		Effects::ShowRay("lightning", bomb.SeenAt(), piece->SeenAt());
		co_await NextFrame();
		if (Rests(piece))
			Charge(*piece, partner, hit.spreadsLeaves);
	}
	if (partner.powerUp == PlainPiece)
		co_await Seconds(PlainChargeTime);
	Effects::Show("colour-bomb-charge", bomb.SeenAt());
	bomb.ShowCharge(ChargeTime);
	co_await Seconds(ChargeTime);

	bomb.AddShatterEffect();
	Effects::Sound("OrbBurst");
	bomb.HidePicture();
	// The partner goes back into its cell, where it will go off.
	if (Rests(partner.piece))
		partner.piece->ShowAt(partner.piece->object->position, ReturnTime);
	if (hit.hitsCell)
		board.OnHit(
		    bomb.Column(), bomb.Row(), {.jewel = &bomb, .neighbors = !hit.isEffect, .force = Force::ColourBomb});
	for (const Ref<CandyController>& piece : chosen.pieces) {
		if (!Rests(piece))
			continue;
		const bool flies = piece->IsButterfly();
		piece->OnHit({.by = &bomb, .spreadsLeaves = hit.spreadsLeaves, .playSound = false});
		if (partner.powerUp > PlainPiece)
			co_await Seconds(BounceWaitTime);
		else if (flies)
			co_await NextFrame();
	}
	bomb.Destroy(ColourBomb);
}

// ---- The whole board ----

// The second of two colour bombs: no hit sets it off on its own, as long as the first one lives.
class HeldBomb
{
public:
	explicit HeldBomb(Ref<CandyController> bomb) : bomb(bomb) { Hold(true); }
	~HeldBomb() { Hold(false); }
	HeldBomb(const HeldBomb&) = delete;

private:
	void Hold(bool held) const
	{
		if (bomb)
			bomb->IsDestroyed = held;
	}
	Ref<CandyController> bomb;
};

int StepsBetween(Cell one, Cell other)
{
	return std::abs(one.Column - other.Column) + std::abs(one.Row - other.Row);
}

// The cells of the board, by their distance from the nearer one of two.
std::map<int, std::vector<Cell>> RingsAround(Cell one, Cell other)
{
	const Level& level = TheLevel();
	std::map<int, std::vector<Cell>> rings;
	for (int c = 0; c < level.Columns; c++)
		for (int r = 0; r < level.Rows; r++)
			rings[std::min(StepsBetween({c, r}, one), StepsBetween({c, r}, other))].push_back({c, r});
	return rings;
}

// Two colour bombs: everything on the board is hit, in rings around their cells.
Routine ShootBoard(CandyController& bomb, PieceHit hit, Ref<CandyController> partner)
{
	MainGamePlay& board = Board();
	const Level& level = *board.level;
	const Cell cell = {bomb.Column(), bomb.Row()};
	const auto rings = RingsAround(cell, partner ? Cell{partner->Column(), partner->Row()} : cell);
	const HeldBomb held(partner);
	bomb.ShowGather();
	if (partner)
		partner->ShowGather();
	Effects::Sound("OrbGather");
	co_await Seconds(AimTime);
	Effects::Sound("OrbExplosion");
	Effects::ShowPair("pair-colour-bombs", bomb, partner ? *partner : bomb);
	Effects::Shake(JewelForwardOrbShakeTime, 100, 0.1f, 0.1f);
	co_await Seconds(JewelForwardOrbShakeTime);

	Effects::Sound("OrbBurst");
	Effects::KeepStill(static_cast<float>(level.Columns + level.Rows - 1) * RingTime);
	for (const auto& [distance, cells] : rings) {
		for (const auto& [c, r] : cells) {
			CandyController* piece = PlayPoolFactory::current->GetJewelAtLocation(c, r);
			if (FlyingMonster* monster = level.GetGhostAtLocation(c, r))
				monster->OnHit(Force::Special);
			else if (Block* block = level.GetBlockAtLocation(c, r))
				block->OnHit({.neighbor = true, .force = Force::Special, .everywhere = true});
			else if (piece && distance == 0) // one of the two, which has gone off already
				board.OnHit(c, r, {});
			else if (piece)
				piece->OnHit({.isEffect = true, .spreadsLeaves = hit.spreadsLeaves});
		}
		co_await Seconds(RingTime);
	}
	if (partner && partner->IsActive)
		partner->Destroy(ColourBomb);
	bomb.Destroy(ColourBomb);
}

} // namespace

BombPartner::BombPartner(const Ref<CandyController>& piece) : piece(piece)
{
	if (!piece)
		return;
	color = piece->color;
	powerUp = piece->PowerUp;
	flies = piece->IsButterfly();
}

Routine GoOffAsColourBomb(CandyController& bomb, const PieceHit& hit, const BombPartner& partner)
{
	return partner.powerUp == ColourBomb ? ShootBoard(bomb, hit, partner.piece) : ShootColor(bomb, hit, partner);
}

Chosen::Chosen()
{
	all.push_back(this);
}

Chosen::~Chosen()
{
	std::erase(all, this);
	for (const Ref<CandyController>& piece : pieces)
		if (piece)
			piece->OrbShooting = false;
}

bool Chosen::Has(const CandyController& piece)
{
	return std::ranges::any_of(all,
	    [&piece](const Chosen* chosen) { return std::ranges::find(chosen->pieces, &piece) != chosen->pieces.end(); });
}

void Chosen::Replace(const CandyController& piece, CandyController& by)
{
	for (Chosen* chosen : all)
		for (Ref<CandyController>& one : chosen->pieces)
			if (one == &piece) {
				by.OrbShooting = piece.OrbShooting;
				one = &by;
			}
}
