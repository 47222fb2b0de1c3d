/*
 * Plays out hits on an obstacle with lives. React drops what Accepts refuses; TakeHit offers the
 * rest to the chain on top, then to Feel, and ends in LoseLife or Break. DestroyThis clears the
 * cells by the kind of obstacle. Derived classes replace React, Feel or Break and reuse the other
 * steps. A chain is a Frog too, linked through Child and Parent, so it runs through the same path.
 */
#include "obstacles/blocks/Frog.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "level/CellCode.h"
#include "level/Level.h"
#include "obstacles/CollectItemController.h"
#include "obstacles/fixtures/IceCubeController.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"

#include <algorithm>

namespace {

// On a large obstacle that falls apart when it breaks.
class ChocolateCandyBig : public Component
{
public:
	std::string Replacement; // what each of its cells gets; empty = nothing
};

const auto chocolateCandyBigDescription =
    Describe<ChocolateCandyBig>("ChocolateCandyBig").Field("Replacement", &ChocolateCandyBig::Replacement);
const auto frogDescription = Describe<Frog, Block>("Frog")
                                 .Field("HitLives", &Frog::HitLives)
                                 .Field("LeavesLevel", &Frog::LeavesLevel)
                                 .Field("AllowNeighborHit", &Frog::AllowNeighborHit)
                                 .Field("ColorSensitive", &Frog::ColorSensitive)
                                 .Field("IsReinforce", &Frog::IsReinforce)
                                 .Field("IsBigWindmill", &Frog::IsBigWindmill)
                                 .Field("IsDynamic", &Frog::IsDynamic)
                                 .Field("HitSprites", &Frog::HitSprites)
                                 .Field("HitDynamic", &Frog::HitDynamic)
                                 .Field("Picture", &Frog::spriteRenderer)
                                 .Field("LeavesPic", &Frog::LeavesPic)
                                 .Field("HitEffect", &Frog::HitEffect)
                                 .Field("BreakEffect", &Frog::BreakEffect)
                                 .Field("HitSound", &Frog::HitSound)
                                 .Field("CrackSound", &Frog::CrackSound)
                                 .Field("ChainPrefab", &Frog::ChainPrefab)
                                 .Field("ChainLockPrefab", &Frog::ChainLockPrefab)
                                 .Field("Child", &Frog::Child)
                                 .Field("Parent", &Frog::Parent)
                                 .MayLack("Picture", "Child", "Parent");

} // namespace

void Frog::Awake()
{
	if (!spriteRenderer)
		spriteRenderer = Get<SpriteRenderer>();
	// This may write through spriteRenderer, so the fallback has to be found first.
	ShowLives();
}

// Special pieces always reach a painted crate in their own cell; else it opens for its colour only.
bool Frog::Accepts(const BlockHit& hit) const
{
	// Tested first, so that a curtain shields a reinforcement even from hits that reach
	// everywhere.
	if (IsReinforce && MainGamePlay::current->IsCurtain(column, row))
		return false;
	if (hit.everywhere)
		return true;
	if (ColorSensitive) {
		if (!hit.neighbor && hit.force != Force::Match)
			return true;
		// A hit without a piece has no colour to compare, so it fails here.
		if (!hit.jewel || hit.jewel->color != object->tag)
			return false;
	}
	return !hit.neighbor || AllowNeighborHit;
}

bool Frog::GiveToChain(const BlockHit& hit)
{
	if (!Child)
		return false;
	// The chain saves the piece under it, which rests again. A piece that matches beside it may still be falling.
	if (hit.jewel && !hit.neighbor)
		hit.jewel->IsLanded = true;
	// The chain judges the hit by itself. Even if it refuses it, the answer is true, and the
	// obstacle below is spared.
	Child->OnHit(hit);
	return true;
}

void Frog::React(const BlockHit& hit)
{
	// One that is broken stays until the end of the frame, and takes no more hits.
	if (!object->IsDying() && Accepts(hit))
		TakeHit(hit);
}

void Frog::TakeHit(const BlockHit& hit)
{
	// A piercing hit passes the chain and takes all lives at once. With IsBigWindmill it is an
	// ordinary hit: the chain stops it, and it costs one life.
	const bool pierces = hit.force == Force::Piercing && !IsBigWindmill;
	if (!pierces && GiveToChain(hit))
		return;
	if (!Feel(hit))
		return;
	// With 3 lives, two hits go to LoseLife and the third breaks it while HitLives is still 1.
	if (pierces || HitLives < 2) {
		Break();
	} else {
		LoseLife();
		Effects::Move(object).Shake(0.25f, 5, {0.05f, 0.03f});
	}
}

void Frog::LoseLife()
{
	--HitLives;
	ShowLives();
	Effects::Show(HitEffect, object->WorldPosition());
	Effects::Sound(HitSound);
}

void Frog::ShowLives()
{
	// Two lives show entry 1. Objects are all switched, so a count without an entry hides every
	// one; a picture without an entry leaves the old one standing.
	const int shown = HitLives - 1;
	if (IsDynamic) {
		for (int i = 0; i < static_cast<int>(HitDynamic.size()); i++)
			if (Object* life = HitDynamic[static_cast<std::size_t>(i)])
				life->SetActive(i == shown);
	} else if (shown >= 0 && shown < static_cast<int>(HitSprites.size())) {
		spriteRenderer->sprite = HitSprites[static_cast<std::size_t>(shown)];
	}
}

void Frog::SetLives(int lives, int leaves)
{
	HitLives = lives;
	ShowLives();
	LeavesLevel = leaves;
	// Only the picture depends on Effects::Shown. LeavesLevel is set either way, so what is left
	// behind is the same when nothing is drawn.
	if (leaves >= 1 && leaves <= 3 && LeavesPic && Effects::Shown)
		if (auto* below = LeavesPic.Make<SpriteRenderer>({}, object))
			below->sprite = IceCubeController::PictureOf(leaves);
}

// A reinforcement frees only the top layer: what else stands in the cell stays.
void Frog::Lift()
{
	MainGamePlay& board = *MainGamePlay::current;
	// The top layer is emptied first. The cell's own code turns plain only where no block is left
	// and pieces can lie, or it would no longer tell what stands there.
	board.level->SetBlockMapTopLocation(nullptr, column, row);
	board.level->SetTopMapCodeAtLocation(0, column, row);
	if (!board.level->GetBlockAtLocation(column, row) && board.level->HoldsPieces(column, row))
		board.level->SetLevelMapCodeAtLocation(PlainPieceCode, column, row);
	board.CheckPenguin(column, row);
}

void Frog::ShowBreak(bool withBits)
{
	if (withBits)
		Effects::Show(BreakEffect, object->WorldPosition());
	Effects::Sound(CrackSound);
}

void Frog::DestroyThis()
{
	// A second call in the same frame would count for the goal and free the cells twice.
	if (object->IsDying())
		return;
	ShowBreak();
	CollectItemController::MarkBroken(*object);
	object->Destroy();
	// The order decides: a reinforcement clears its layer only, a boulder leaves its Replacement,
	// and a chain, known by its Parent, frees nothing because the obstacle under it still stands.
	// Others leave what LeavesLevel names.
	if (IsReinforce)
		Lift();
	else if (const auto* boulder = Get<ChocolateCandyBig>())
		FreeCells(boulder->Replacement);
	else if (!Parent)
		FreeCells(IceCubeController::NameOf(LeavesLevel));
}

void Frog::AddChain()
{
	Lay(ChainPrefab);
}

void Frog::AddChainLock()
{
	Lay(ChainLockPrefab);
}

void Frog::Lock(int lock)
{
	if (lock == 1)
		AddChain();
	else if (lock == 2)
		AddChainLock();
}

// A chain lock carries its lock as a layer of its own: that one takes the first hit.
void Frog::Lay(const Template& layer)
{
	if (!TakesChain())
		return;
	Child = layer.Make<Frog>({}, object);
	// Walks down through a chain and the lock it carries. Each gets the tag and the flags of the
	// obstacle, so that they open for the same hits. They are copied once: set colour and flags
	// before laying a chain.
	for (Frog* chain = Child; chain; chain = chain->Child) {
		chain->object->tag = object->tag;
		// For the inner lock this is the chain, not the obstacle.
		chain->Parent = chain->object->Parent();
		chain->AllowNeighborHit = AllowNeighborHit;
		chain->ColorSensitive = ColorSensitive;
		chain->SetLocation(column, row);
	}
}
