/*
 * Lets a crocodile eat the piece on its cell. HasJewel tells whether a bite is possible, and
 * OnMove starts the routine that waits for the board to rest, shrinks the piece and switches it
 * off. The piece is looked up after the wait and tested again after the shrinking.
 */
#include "obstacles/SugarMonster.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "level/Level.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"

namespace {

constexpr float BiteTime = 0.1f;
constexpr float SwallowTime = 0.3f;

const auto description =
    Describe<SugarMonster>("SugarMonster").Field("Open", &SugarMonster::Open).Field("Shut", &SugarMonster::Shut);

} // namespace

bool SugarMonster::HasJewel() const
{
	const MainGamePlay& board = *MainGamePlay::current;
	const CandyController* piece = board.level->GetJewel(Column, Row);
	return piece && piece->IsLanded && piece->AllowMove && !piece->IsDirt && !piece->IsNeeded() &&
	    board.GameMode == GameModes::Play;
}

void SugarMonster::OnMove()
{
	Run(Eat());
}

Routine SugarMonster::Eat()
{
	MainGamePlay& board = *MainGamePlay::current;
	const Hold hold = board.holds.Take("a crocodile", 5);
	co_await Until([&board] { return board.IsLanded; });
	const Ref<CandyController> piece = board.level->GetJewel(Column, Row);
	if (!piece || piece->IsDirt || piece->IsDestroyed || piece->IsNeeded())
		co_return;
	piece->StopBounce();
	// Both flags keep the piece out of other hands: HasJewel wants them set, and a portal entrance
	// passes on nothing whose AllowMove is false.
	piece->IsLanded = false;
	piece->AllowMove = false;
	board.OnJewelMove();
	co_await Seconds(BiteTime);
	if (piece)
		piece->ShowShrink(SwallowTime);
	co_await Seconds(SwallowTime);

	// Something else may have hit it meanwhile.
	if (!piece || !piece->IsActive)
		co_return;
	if (Open && Shut) {
		Open->SetActive(false);
		Shut->SetActive(true);
		After(0.5f, [this] {
			Open->SetActive(true);
			Shut->SetActive(false);
		});
	}
	Effects::Sound("Eat");
	if (piece->IsFruit)
		++board.level->BananaLeft;
	// The piece is switched off, not destroyed, so its AllowMove is put back first.
	piece->AllowMove = true;
	piece->object->SetActive(false);
	board.OnJewelMove();
}
