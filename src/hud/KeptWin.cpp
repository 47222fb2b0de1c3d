#include "app/windows/WindowController.h"
#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/player/UnrecordedWin.h"
#include "economy/events/weekly/WeeklyCollection.h"
#include "engine/core/World.h"
#include "hud/Header.h"
#include "level/Level.h"
#include "platform/Device.h"

// A level that is won stays won, whatever becomes of the game during the show that follows.

void Header::Won()
{
	NoteWin();
	WeeklyCollection::KeepPieces();
	// Before anybody sees that the level is won.
	Device::Get().preferences.Flush();
}

void Header::NoteWin()
{
	const MainGamePlay& board = *MainGamePlay::current;
	const Level& level = *board.level;
	UnrecordedWin{level.LevelNumber, board.Score, level.Score2Star, level.Score3Star, LevelFactory::MaxRandomLevel,
	    DataBase::Instance()->BuffWiningTemp}
	    .Save();
}

// Whoever closes or hides the game during the show gets what watching it gives. A hidden game may never come back.
void Header::PlayShowToItsEnd()
{
	const MainGamePlay* board = MainGamePlay::current;
	if (!board || !board->IsWon || board->IsOver())
		return;
	World::Current().PlayUnseen([board] {
		// Nobody else closes the shop, if the last goal was met behind it.
		if (WindowController* window = WindowController::Topmost())
			window->Close();
		return board->IsOver();
	});
	WeeklyCollection::KeepPieces();
	Device::Get().preferences.Flush();
}

void Header::OnApplicationPause(bool paused)
{
	if (paused)
		PlayShowToItsEnd();
}
