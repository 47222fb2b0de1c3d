/*
 * Fills a window of two cards with two saved games and reports which one was tapped. Ask stores
 * the callback before it fills the cards. Choose and OnDisable each empty that callback before
 * they call it, so it runs once at most, whichever of them comes first.
 */
#include "app/account/GameChoice.h"

#include "app/windows/WindowController.h"
#include "data/save/SavedGame.h"
#include "data/settings/Paths.h"
#include "data/text/LocalizedText.h"
#include "engine/draw/Text.h"

#include <utility>

static const auto gameChoiceDescription = Describe<GameChoice>("GameChoice")
                                              .Field("Names", &GameChoice::Names)
                                              .Field("Levels", &GameChoice::Levels)
                                              .Field("Coins", &GameChoice::Coins)
                                              .Operation("Choose", &GameChoice::Choose);

void GameChoice::Ask(const Card& device, const Card& theirs, Answer answer)
{
	auto* choice = WindowController::Open<GameChoice>(Paths::GameChoice, "CanvasH");
	choice->answer = std::move(answer);
	choice->Show(0, device);
	choice->Show(1, theirs);
}

void GameChoice::Show(std::size_t place, const Card& card) const
{
	// A card without a game shows the level and coins of a default SavedGame.
	const SavedGame fresh;
	const SavedGame& game = card.game ? *card.game : fresh;
	Names[place]->text = card.name;
	Levels[place]->Fill({std::to_string(game.Level())});
	Coins[place]->text = std::to_string(game.Coins());
}

void GameChoice::Choose(int card)
{
	// Card 0 is the device's, so a tap on it gives true. Since the answer is emptied here,
	// OnDisable has nothing left to report.
	if (answer)
		std::exchange(answer, {})(card == 0);
	Get<WindowController>()->Close();
}

void GameChoice::OnDisable()
{
	if (answer)
		std::exchange(answer, {})(std::nullopt);
}
