#pragma once

// The window that stands still with the game: go on, or leave for the map.

#include "board/GameModes.h"
#include "engine/core/Component.h"

#include <optional>

class PauseControl : public Component
{
public:
	void GameContinue();
	void GameQuit();

	void OnEnable() override;
	void OnDisable() override;

private:
	bool HoldsBoard() const;
	void Resume();
	std::optional<GameModes> oldModes; // none once the game has gone on
};
