#include "obstacles/blocks/Mailbox.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "pieces/Effects.h"

namespace {

const auto mailboxDescription = Describe<Mailbox, Frog>("Mailbox");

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
