/*
 * Draws the button of one level and opens that level's start window on a tap. Init comes first: it
 * decides whether the level exists and whether it is locked, opened or current, and the drawing
 * and the tap rely on that. The same button serves on the map and in lists inside windows, and
 * LevelClick tells the two apart by looking for a window above it. A list can call Init again with
 * another level, so what is shown is set afresh each time.
 */
#include "map/world/LevelBtnController.h"

#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "economy/events/weekly/WeeklyCollection.h"
#include "engine/core/Describe.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "map/world/LevelUpGiftController.h"
#include "map/world/MapController.h"

static const auto levelBtnControllerDescription = Describe<LevelBtnController>("LevelBtnController")
                                                      .Field("Backgrounds", &LevelBtnController::Backgrounds)
                                                      .Field("HardBackgrounds", &LevelBtnController::HardBackgrounds)
                                                      .Field("Edges", &LevelBtnController::Edges)
                                                      .Field("HardEdge", &LevelBtnController::HardEdge)
                                                      .Field("LevelBtn", &LevelBtnController::LevelBtn)
                                                      .Field("LevelText", &LevelBtnController::LevelText)
                                                      .Field("OpenedLevel", &LevelBtnController::OpenedLevel)
                                                      .Field("Stars", &LevelBtnController::Stars)
                                                      .Field("Won", &LevelBtnController::Won)
                                                      .Field("Missing", &LevelBtnController::Missing)
                                                      .Field("Glow", &LevelBtnController::Glow)
                                                      .Field("Gift", &LevelBtnController::Gift)
                                                      .Operation("LevelClick", &LevelBtnController::LevelClick);

void LevelBtnController::Init(int newLevel)
{
	level = newLevel;
	// A number outside 1 to maxLevel, such as the 0 for an empty place in a row, hides the button.
	// The return below keeps such a number from reaching LevelFactory.
	const bool exists = level >= 1 && level <= BaseConfig::Instance()->maxLevel;
	object->SetActive(exists);
	if (!exists)
		return;
	const DataBase& data = *DataBase::Instance();
	// With openedLevel at 12, level 12 is Current, 11 is Opened and 13 is Locked. ShowStars reads
	// this status, so it has to be set first.
	status = level == data.openedLevel ? Current : level < data.openedLevel ? Opened : Locked;
	ShowAs(status);
	ShowStars();
	Gift->SetLevelId(level, FreeSide());
}

void LevelBtnController::ShowAs(Status looks)
{
	const bool hard = LevelFactory::GetLevel(level).DifficultyLevelGrade > 0;
	// The status is the index into the pictures, so both lists must follow the order of Status.
	// The same holds for Edges, while hard levels have one edge colour for all.
	LevelBtn->sprite = (hard ? HardBackgrounds : Backgrounds)[looks];
	LevelText->text = std::to_string(level);
	LevelText->edgeColor = hard ? HardEdge : Edges[looks];
	Glow->SetActive(looks == Current);
	// The usual size is set too, or a button that was the current level's would stay large when it
	// is used for another.
	const float size = looks == Current ? 1.2f : 1;
	object->scale = {size, size};
}

// The last level of all has stars and is still the current one.
void LevelBtnController::ShowStars()
{
	const int stars = status == Locked ? 0 : DataBase::Instance()->GetLevelStar(level);
	// Without a star the whole group is hidden, though its pictures are still set below.
	OpenedLevel->SetActive(stars > 0);
	// Filled from the first on: 2 stars give Won, Won, Missing.
	for (int i = 0; i < 3; i++)
		Stars[static_cast<std::size_t>(i)]->sprite = i < stars ? Won : Missing;
}

void LevelBtnController::LevelClick()
{
	// Nothing happens for a locked level, or while DataBase is loading or the weekly collection is
	// pending. The test stands before the click sound, so such a tap is silent.
	if (status == Locked || DataBase::WaitLoading() || WeeklyCollection::IsPending())
		return;
	MusicFactory::Current()->ButtonClickAudio();
	const BaseConfig& config = *BaseConfig::Instance();
	MapController& map = *MapController::instance;
	// A pointer turned into a bool: true if the button stands in a window, false on the map
	// itself.
	const bool isListed = object->GetInParents<WindowController>();
	// In a list, a player with no lives left and no infinite ones is sent to the lives. For a
	// button on the map this test is not made here.
	if (isListed && config.LivesLeft() <= 0 && !config.IsInfinite()) {
		// The window that opens is that of the level chosen last, and it waits until the list has gone.
		while (WindowController* window = WindowController::Topmost())
			window->Close();
		// Uses the map fetched before the loop and nothing of the button, whose own window has
		// just been closed. CurrentLevel keeps its old value on this way out.
		return map.LifeButtonClick();
	}
	// Set before either window opens, as neither call is told the level.
	LevelFactory::CurrentLevel = level;
	if (isListed)
		map.ShowStartWindow();
	else
		map.ObjectivesButtonClick();
}
