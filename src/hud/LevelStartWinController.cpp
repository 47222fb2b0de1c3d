/*
 * Presents the boosters given to a level, then sends a picture of each one to its piece or to the
 * counter of the moves. Show runs the whole course as a coroutine: it opens the window, fills it
 * through Present, waits, calls LetFly and closes the window. It ends only after the flight time
 * has passed too.
 */
#include "hud/LevelStartWinController.h"

#include "app/windows/WindowController.h"
#include "data/settings/Paths.h"
#include "engine/draw/Image.h"
#include "hud/Flights.h"
#include "hud/Header.h"
#include "pieces/CandyController.h"

static const auto levelStartWinControllerDescription =
    Describe<LevelStartWinController>("LevelStartWinController")
        .Field("WaitToFlyTime", &LevelStartWinController::WaitToFlyTime)
        .Field("FlyTime", &LevelStartWinController::BeginItemTime2)
        .Field("Items", &LevelStartWinController::Items);

// What becomes a special piece looks like that one from the start.
static Sprite PictureOf(const Gift& gift)
{
	const std::string icon = gift.icon;
	if (!gift.piece)
		return Sprite("items/" + icon);
	// With color "red" and icon "x" this gives "pieces/red-x"; the colour bomb has one picture for
	// all colours.
	return Sprite("pieces/" + (icon == "colour-bomb" ? icon : gift.piece->color + "-" + icon));
}

// Static, since the window closes before the last booster has landed.
Routine LevelStartWinController::Show(std::vector<Gift> gifts)
{
	if (gifts.empty())
		co_return;
	const Ref<LevelStartWinController> window =
	    WindowController::Open<LevelStartWinController>(Paths::BeginItemWin, "Canvas");
	// Copied now, because the window may be gone when this time is waited for.
	const float flight = window->BeginItemTime2;
	window->Present(gifts);
	co_await Seconds(window->WaitToFlyTime);
	// The window may have gone during the wait. Then nothing flies, but the flight time still
	// passes.
	if (window) {
		window->LetFly(gifts);
		window->Get<WindowController>()->Close();
	}
	co_await Seconds(flight);
}

void LevelStartWinController::Present(const std::vector<Gift>& gifts) const
{
	// With three slots and two gifts the third slot is hidden; gifts beyond the last slot are not
	// shown.
	for (std::size_t i = 0; i < Items.size(); i++) {
		Items[i]->SetActive(i < gifts.size());
		if (i < gifts.size())
			Items[i]->Child("Picture")->Get<Image>()->sprite = PictureOf(gifts[i]);
	}
}

void LevelStartWinController::LetFly(const std::vector<Gift>& gifts) const
{
	// They fly right before this window, whose dark ground takes a moment to go.
	Flights::current->object->SetSiblingIndex(object->SiblingIndex());
	for (std::size_t i = 0; i < std::min(Items.size(), gifts.size()); i++) {
		Object* picture = Items[i]->Child("Picture");
		Flights::current->Fly({.picture = picture->Get<Image>()->sprite,
		    .from = Items[i]->WorldPosition(),
		    .size = {1.8f, 1.8f},
		    .to = gifts[i].piece ? gifts[i].piece->object : Header::current->MovesObj.Get(),
		    .seconds = BeginItemTime2,
		    .fades = !gifts[i].piece});
		// From here on the flight shows the picture, so the slot must not show it as well.
		picture->SetActive(false);
	}
}
