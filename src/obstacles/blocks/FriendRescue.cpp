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
	if (const std::size_t shown = Stones.size() - static_cast<std::size_t>(HitPoints) - 1;
	    Hits && shown < HitSprites.size())
		Hits->sprite = HitSprites[shown];
}

void FriendRescue::OnHit(const BlockHit& /*hit*/)
{
	const auto stone = static_cast<std::size_t>(HitPoints);
	if (stone >= Stones.size() || !IsNewHit(GuardTime))
		return;
	++HitPoints;
	ShowRowsLeft();
	Effects::Sound(HitSound);
	if (Stones[stone]) {
		const float height = StonesTop - StoneHeight * static_cast<float>(stone);
		Effects::Show("BreakStone", object->WorldPosition() + Vec3(0.5f, height));
		Stones[stone]->SetActive(false);
	}
	if (stone + 1 < Stones.size())
		return;
	Effects::Move(Friend).JumpTo(Friend->position + Vec3(0, 0.4f), 0.6f, FarewellTime).And().FadeTo(0, FarewellTime);
	object->DestroyAfter(FarewellTime);
	FreeCells(column, row, 2, 3);
}
