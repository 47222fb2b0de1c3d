/*
 * Moves pieces from an entrance to its exit. The exit does the work: on each update it asks its
 * target for a waiting piece and takes it if its own cell is empty. The entrance keeps the list of
 * pieces that have passed, which holds for one score only.
 */
#include "obstacles/Transmit.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Text.h"
#include "level/Level.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"

#include <algorithm>
#include <utility>

namespace {

// A piece drops out of the exit from just above it.
constexpr float DropHeight = 0.9f;

const auto description = Describe<Transmit>("Transmit")
                             .Field("IsDown", &Transmit::IsDown)
                             .Field("Slot", &Transmit::Slot)
                             .Field("Letter", &Transmit::Letter)
                             .Field("PairColors", &Transmit::PairColors);

} // namespace

// Gives nothing for an exit, nor for a piece that is locked, destroyed, unable to move or already
// passed at this score.
CandyController* Transmit::GetJewel() const
{
	CandyController* piece = IsDown ? MainGamePlay::current->level->GetJewel(Column, Row) : nullptr;
	return piece && piece->AllowMove && !piece->IsDestroyed && !piece->IsLocked() && !HasPassed(*piece) ? piece
	                                                                                                    : nullptr;
}

// A list from another score counts as empty, even before Update has cleared it.
bool Transmit::HasPassed(const CandyController& piece) const
{
	return passedAtScore == MainGamePlay::current->Score &&
	    std::find(passed.begin(), passed.end(), &piece) != passed.end();
}

bool Transmit::CanTeleport() const
{
	const MainGamePlay& board = *MainGamePlay::current;
	const bool playing = board.GameMode == GameModes::Play || board.GameMode == GameModes::Hint ||
	    board.GameMode == GameModes::LevelCleared || board.GameMode == GameModes::ShowTime;
	return !IsDown && playing && target && board.level->IsCellEmpty(Column, Row) && target->GetJewel();
}

void Transmit::Start()
{
	if (!Slot || !Letter || PairColors.empty())
		return;
	// Each hundred of the codes holds four pairs.
	constexpr std::size_t letters = 26;
	// Codes 101 and 102 give pair 0 and the letter A, 103 and 104 give B, and 201 starts at pair 4
	// with E. Colours and letters wrap round separately when the pairs outnumber them.
	const auto pair = static_cast<std::size_t>(std::max(Code / 100 - 1, 0) * 4 + (Code % 100 - 1) / 2);
	Slot->color = PairColors[pair % PairColors.size()];
	Letter->text = std::string(1, static_cast<char>('A' + pair % letters));
}

void Transmit::Update()
{
	if (IsDown || !target)
		return;
	MainGamePlay& board = *MainGamePlay::current;
	if (board.GameMode == GameModes::Init || board.GameMode == GameModes::Spawn ||
	    board.GameMode == GameModes::Paused || board.GameMode == GameModes::MissionFailed || !board.AllowMove)
		return;
	CandyController* piece = target->GetJewel();
	if (!piece || !board.level->IsCellEmpty(Column, Row))
		return;
	// Stores the current score and clears the list if the old one differed. This must come before
	// the piece is added, or its own entry would be lost.
	if (std::exchange(target->passedAtScore, board.Score) != board.Score)
		target->passed.clear();
	target->passed.emplace_back(piece);
	board.OnJewelMove();
	piece->StopBounce();
	piece->PlaceAt(Column, Row);
	// PlaceAt comes first, as the height is added to the position it sets. Being no longer landed,
	// the piece then drops into the cell.
	piece->object->position.y += DropHeight;
	piece->IsLanded = false;
	Effects::Show("Portal", object->WorldPosition());
}
