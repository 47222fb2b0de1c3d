/*
 * Collects one letter for the goals at each hit that the guard time lets through. React replaces
 * the one of Frog entirely, so lives, colour and chain play no part.
 */
#include "obstacles/blocks/Mailbox.h"

#include "board/Goals.h"
#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "level/Level.h"
#include "pieces/Effects.h"

namespace {

constexpr std::string_view Letter = "Mail";

const auto mailboxDescription = Describe<Mailbox, Frog>("Mailbox");

} // namespace

void Mailbox::React(const BlockHit& /*hit*/)
{
	if (!NoteHit(GuardTime))
		return;
	MainGamePlay::current->goals->Collect(object, Letter);
	Effects::Animate(*object, "Hit");
	Effects::Sound(HitSound);
}

bool Mailbox::FeelsHits() const
{
	return MainGamePlay::current->level->IsWaitedFor(Letter);
}
