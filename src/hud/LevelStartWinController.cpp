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

static Sprite PictureOf(std::string_view gift)
{
	return Sprite(gift == "line"         ? "items/line"
	        : gift == "bomb"             ? "items/area-bomb"
	        : gift == "colour-bomb"      ? "items/pinwheel"
	        : gift.starts_with("moves-") ? "items/" + std::string(gift)
	                                     : std::string());
}

// No member of the window, which closes before the last booster has landed.
Routine LevelStartWinController::Show(std::vector<Gift> gifts)
{
	if (gifts.empty())
		co_return;
	const Ref<LevelStartWinController> window =
	    WindowController::Open<LevelStartWinController>(Paths::BeginItemWin, "Canvas");
	const float flight = window->BeginItemTime2;
	window->Present(gifts);
	co_await Seconds(window->WaitToFlyTime);
	if (window) {
		window->LetFly(gifts);
		window->Get<WindowController>()->Close();
	}
	co_await Seconds(flight);
}

void LevelStartWinController::Present(const std::vector<Gift>& gifts) const
{
	for (std::size_t i = 0; i < Items.size(); i++) {
		Items[i]->SetActive(i < gifts.size());
		if (i < gifts.size())
			Items[i]->Child("Picture")->Get<Image>()->sprite = PictureOf(gifts[i].icon);
	}
}

void LevelStartWinController::LetFly(const std::vector<Gift>& gifts) const
{
	if (!Flights::current || !Header::current)
		return;
	// From behind this window to right before it, whose dark ground takes a moment to go.
	Flights::current->object->SetSiblingIndex(object->SiblingIndex());
	for (std::size_t i = 0; i < std::min(Items.size(), gifts.size()); i++) {
		Flights::current->Fly({.picture = PictureOf(gifts[i].icon),
		    .from = Items[i]->WorldPosition(),
		    .size = {1.8f, 1.8f},
		    .to = gifts[i].piece ? gifts[i].piece->object : Header::current->MovesObj.Get(),
		    .seconds = BeginItemTime2});
		Items[i]->Child("Picture")->SetActive(false);
	}
}
