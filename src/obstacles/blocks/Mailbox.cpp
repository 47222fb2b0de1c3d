#include "obstacles/blocks/Mailbox.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "pieces/Effects.h"

namespace {

constexpr float GuardTime = 0.1f;

const auto description = Describe<Mailbox, Frog>("Mailbox");

} // namespace

void Mailbox::OnHit(const BlockHit& /*hit*/)
{
	IsButterflyAttack = false;
	if (!IsNewHit(GuardTime))
		return;
	MainGamePlay::current->Collect(object, "Mail");
	Effects::Animate(*object, "Hit");
	Effects::Sound(HitSound);
}
