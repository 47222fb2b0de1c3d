/*
 * Frees one gem for each accepted hit and opens the cage at the last.
 */
#include "obstacles/blocks/CageBox.h"

#include "board/Goals.h"
#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "pieces/Effects.h"

namespace {

const auto cageBoxDescription = Describe<CageBox, Frog>("CageBox").Field("Gems", &CageBox::GemList);

} // namespace

void CageBox::React(const BlockHit& /*hit*/)
{
	if (HitLives < 1 || !NoteHit(GuardTime))
		return;
	--HitLives;
	ShowLives();
	// The life is taken off first: with four lives the first hit frees entry 3, the last entry 0.
	// A missing gem is skipped, though the hit still counts.
	if (const auto place = static_cast<std::size_t>(HitLives); place < GemList.size() && GemList[place]) {
		MainGamePlay::current->goals->Collect(GemList[place], "CageBox");
		GemList[place]->SetActive(false);
	}
	Effects::Sound(HitSound);
	if (HitLives > 0) {
		Effects::Animate(*object, "Hit");
		return;
	}
	ShowBreak(!Effects::Sparing);
	object->Destroy();
	FreeCells();
}
