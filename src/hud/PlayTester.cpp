/*
 * Carries out the buttons of the testers: jumps between levels, hiding of pieces or blocks, and
 * emptying of boosters. The three jumps all go through GoTo, which checks the number and opens the
 * window of objectives. The two switches each keep their own flag and change what is drawn;
 * ShowJewel sets the mode of the board as well.
 */
#include "hud/PlayTester.h"

#include "app/windows/WindowController.h"
#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/save/GameUtil.h"
#include "data/settings/Paths.h"
#include "engine/core/Describe.h"
#include "engine/draw/Graphic.h"
#include "engine/ui/InputField.h"
#include "obstacles/blocks/Frog.h"
#include "pieces/PlayPoolFactory.h"

static const auto playTesterDescription = Describe<PlayTester>("PlayTester")
                                              .Field("LevelGoToText", &PlayTester::LevelGoToText)
                                              .Operation("QuickStart", &PlayTester::QuickStart)
                                              .Operation("QuickStartUp", &PlayTester::QuickStartUp)
                                              .Operation("QuickStartDown", &PlayTester::QuickStartDown)
                                              .Operation("ShowJewel", &PlayTester::ShowJewel)
                                              .Operation("ShowCrate", &PlayTester::ShowCrate)
                                              .Operation("CleanAllItemNum", &PlayTester::CleanAllItemNum);

static void GoTo(int level)
{
	// Outside this range nothing opens and CurrentLevel stays as it was.
	if (level < 1 || level > LevelFactory::LastLevel())
		return;
	LevelFactory::CurrentLevel = level;
	WindowController::Open(Paths::ObjectivesNew, "Canvas");
}

void PlayTester::QuickStart()
{
	// A result of 0 is below the first level, so GoTo ignores it.
	GoTo(GameUtil::StrToInteger(LevelGoToText->text, 0));
}

void PlayTester::QuickStartUp()
{
	// Up means the level before. At level 1 this asks for 0, which GoTo turns down.
	GoTo(LevelFactory::CurrentLevel - 1);
}

void PlayTester::QuickStartDown()
{
	GoTo(LevelFactory::CurrentLevel + 1);
}

// Only the pictures go: a piece that is switched off would leave the game.
void PlayTester::ShowJewel()
{
	jewelsHidden = !jewelsHidden;
	// Hiding the pieces also pauses the board, and showing them sets it playing.
	MainGamePlay::current->SetMode(jewelsHidden ? GameModes::Paused : GameModes::Play);
	PlayPoolFactory::current->ForEach(
	    [this](const CandyController& piece) { piece.Picture->SetActive(!jewelsHidden); });
}

void PlayTester::ShowCrate()
{
	blocksHidden = !blocksHidden;
	// The blocks stay active and in their cells; only their graphics are switched.
	MainGamePlay::current->Cells->ForEach<Frog>([this](const Frog* block) {
		block->object->ForEach<Graphic>([this](Graphic* graphic) { graphic->enabled = !blocksHidden; }, true);
	});
}

void PlayTester::CleanAllItemNum()
{
	DataBase& data = *DataBase::Instance();
	// Counts through the ids from Item1 to Item6, so it relies on their order. Item5 keeps its
	// stock.
	for (int item = ItemId::Item1; item <= ItemId::Item6; item++)
		if (item != ItemId::Item5)
			data.SaveStock(item, 0);
}
