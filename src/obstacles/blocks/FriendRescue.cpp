/*
 * Takes one row of stones away per hit that the guard time lets through, and keeps the counter
 * picture in step. rowsTaken is both the count and the index of the next row; when it reaches the
 * end, the friend leaves and the cells are freed.
 */
#include "obstacles/blocks/FriendRescue.h"

#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "pieces/Effects.h"

namespace {

constexpr float FarewellTime = 0.8f;
// Ten rows on three cells.
constexpr float StonesTop = 2.35f;
constexpr float StoneHeight = 0.3f;

const auto friendRescueDescription = Describe<FriendRescue, Block>("FriendRescue")
                                         .Field("Stones", &FriendRescue::Stones)
                                         .Field("Friend", &FriendRescue::Friend)
                                         .Field("Hits", &FriendRescue::Hits)
                                         .Field("HitSprites", &FriendRescue::HitSprites)
                                         .Field("HitSound", &FriendRescue::HitSound);

} // namespace

void FriendRescue::ShowRowsLeft()
{
	// With no rows left the last picture stays, as entry left - 1 would not exist.
	const std::size_t left = Stones.size() - rowsTaken;
	if (left > 0)
		Hits->sprite = HitSprites.at(left - 1);
}

void FriendRescue::React(const BlockHit& /*hit*/)
{
	if (rowsTaken == Stones.size() || !NoteHit(GuardTime))
		return;
	// Row 0 breaks at 2.35, row 9 at 2.35 - 2.7 = -0.35.
	const float height = StonesTop - StoneHeight * static_cast<float>(rowsTaken);
	Effects::Sound(HitSound);
	Effects::Show("BreakStone", object->WorldPosition() + Vec3(0.5f, height));
	Stones[rowsTaken]->SetActive(false);
	++rowsTaken;
	ShowRowsLeft();
	if (rowsTaken < Stones.size())
		return;
	Effects::Move(Friend).JumpTo(Friend->position + Vec3(0, 0.4f), 0.6f, FarewellTime).And().FadeTo(0, FarewellTime);
	// The object stays for the farewell, but its cells are free at once.
	object->DestroyAfter(FarewellTime);
	FreeCells();
}
