/*
 * Frees a buried figure and sends it to its counter. CollectCheck looks over the rectangle and,
 * once it is clear, starts FlyAway and reports the cells to the board; FlyAway then plays out over
 * several frames and destroys the object.
 */
#include "obstacles/DinosaurController.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "level/Level.h"
#include "pieces/Effects.h"

namespace {

constexpr float WakeTime = 0.4f;
// Whoever shows the counter takes the picture there in this time.
constexpr float FlightTime = 1.5f;
constexpr int OverAll = 45;

const auto description = Describe<DinosaurController>("DinosaurController")
                             .Field("Width", &DinosaurController::penguinWidth)
                             .Field("Height", &DinosaurController::penguinHeight)
                             .Field("Picture", &DinosaurController::penguinPic)
                             .Field("Signs", &DinosaurController::signs);

} // namespace

void DinosaurController::CollectCheck()
{
	MainGamePlay& board = *MainGamePlay::current;
	if (free)
		return;
	for (int c = column; c < column + penguinWidth; c++)
		for (int r = row; r < row + penguinHeight; r++)
			if (board.level->GetBlockAtLocation(c, r) || board.level->GetLeavesAtLocation(c, r))
				return;
	// Set before the flight starts and never reset, so further checks during the flight do
	// nothing.
	free = true;
	Run(FlyAway());
	board.PenguinCollect(column, row, penguinWidth, penguinHeight);
}

Routine DinosaurController::FlyAway()
{
	MainGamePlay& board = *MainGamePlay::current;
	// Kept by the routine across both waits, 1.9 seconds together; the time asked for, 0.4 + 1.5 +
	// 1 = 2.9, leaves a second to spare.
	const Hold hold = board.holds.Take("a figure", WakeTime + FlightTime + 1);
	for (const Ref<Object>& sign : signs)
		sign->SetActive(false);
	if (Effects::Shown && penguinPic) {
		if (auto* picture = penguinPic->Get<SpriteRenderer>())
			picture->order = OverAll;
		Tween(penguinPic).ScaleTo(1.15f, 0.25f).Ease(Ease::OutBack).ScaleTo(1, 0.15f);
	}
	Effects::Sound("Figure");
	co_await Seconds(WakeTime);
	board.Collect(penguinPic ? penguinPic.Get() : object, "Penguin");
	// The object must last until the flight is over, as it may itself be what flies.
	co_await Seconds(FlightTime);
	object->Destroy();
}
