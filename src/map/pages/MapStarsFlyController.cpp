/*
 * Plays the clip that fits the number of stars won, then sends that many stars one after the other
 * to the map's star counter. PlayAni has to come before StarsFlyToBtn, because it sets the
 * StarLevel that the flight loops over. The counter goes up as each star lands, not when it sets
 * off.
 */
#include "map/pages/MapStarsFlyController.h"

#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "map/world/MapController.h"

#include <algorithm>

static const auto mapStarsFlyControllerDescription =
    Describe<MapStarsFlyController>("MapStarsFlyController")
        .Field("Stars", &MapStarsFlyController::Stars)
        .Field("StarFlyTime", &MapStarsFlyController::StarFlyTime)
        .Field("StarFlyWaitTime", &MapStarsFlyController::StarFlyWaitTime)
        .Field("ShowAni", &MapStarsFlyController::starShowAni)
        .Operation("PlayAni", &MapStarsFlyController::PlayAni)
        .Operation("StarsFlyToBtn", &MapStarsFlyController::StarsFlyToBtn);

void MapStarsFlyController::PlayAni(int starLev)
{
	StarLevel = std::clamp(starLev, 0, 3);
	// One and two stars have a clip of their own; 3, like 0 or a number out of range, plays the
	// plain one.
	starShowAni->Play(starLev == 1 || starLev == 2 ? "LevelStarsEffect" + std::to_string(starLev) : "LevelStarsEffect");
}

Routine MapStarsFlyController::StarsFlyToBtn()
{
	MapController& map = *MapController::instance;
	for (std::size_t i = 0; i < static_cast<std::size_t>(StarLevel); i++) {
		// A single star is the one in the middle.
		ClipPlayer& star = *Stars[StarLevel == 1 ? 1 : i];
		star.Play("LevelStarsFly");
		co_await Tween(star.object).MoveToWorld(map.StarObj->WorldPosition(), StarFlyTime[i]).Ease(Ease::InBack);
		star.object->SetActive(false);
		map.AddStarNum();
		co_await Seconds(StarFlyWaitTime[i]);
	}
	// With StarLevel 0 the loop is skipped and this comes at once.
	object->Destroy();
}
