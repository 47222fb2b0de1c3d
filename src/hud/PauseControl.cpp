#include "app/start/Transition.h"
#include "app/windows/WindowController.h"
#include "board/MainGamePlay.h"
#include "data/player/DataBase.h"
#include "data/reports/Reports.h"
#include "engine/core/Describe.h"

#include <optional>

namespace {

// The game stands still while this window is open. From here it goes on, or the player leaves for the map.
class PauseControl : public Component
{
public:
	void GameContinue();
	void GameQuit();

	void OnEnable() override;
	void OnDisable() override { Resume(); } // however the window closes

private:
	bool HoldsBoard() const;
	void Resume();
	std::optional<GameModes> oldMode; // none once the game has gone on
};

const auto pauseControlDescription = Describe<PauseControl>("PauseControl")
                                         .Operation("GameContinue", &PauseControl::GameContinue)
                                         .Operation("GameQuit", &PauseControl::GameQuit);

} // namespace

void PauseControl::OnEnable()
{
	MainGamePlay* board = MainGamePlay::current;
	if (!board)
		return;
	oldMode = board->GameMode;
	board->SetMode(GameModes::Paused);
}

// While the window closes, the level may have been won or left already, or stand still for another window.
bool PauseControl::HoldsBoard() const
{
	return oldMode && MainGamePlay::current && MainGamePlay::current->GameMode == GameModes::Paused;
}

void PauseControl::Resume()
{
	if (HoldsBoard())
		MainGamePlay::current->SetMode(*oldMode);
	oldMode.reset();
}

void PauseControl::GameContinue()
{
	if (MainGamePlay::current && !HoldsBoard())
		return;
	Resume();
	if (auto* window = Get<WindowController>())
		window->Close();
}

void PauseControl::GameQuit()
{
	MainGamePlay* board = MainGamePlay::current;
	// A window that is closing already would take the way out with it.
	if (DataBase::WaitLoading() || (board && !HoldsBoard()))
		return;
	LogEventStringWithLevel("GameQuit");
	if (board)
		board->SetMode(GameModes::Quit);
	Transition::LoadMap();
}
