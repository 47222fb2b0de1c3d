#pragma once

// The window that stands still with the game: go on, or leave for the map.

#include "board/GameModes.h"
#include "engine/core/Component.h"

class PauseControl : public Component
{
public:
	void GameContinue();
	void GameQuit();

	void OnEnable() override;
	void OnDisable() override;

private:
	void Resume() const;
	Routine Leave();
	GameModes oldModes = GameModes::Play;
};
