#pragma once

// The start of the game. A bar fills while everything that is there in every scene comes into being. Who has never
// played goes straight into the first level; everybody else finds the button that leads to the map.

#include "engine/core/Component.h"

#include <string>

class Image;
class SceneJumpController;
class Text;

class Splash : public Component
{
public:
	Ref<Object> ShowLoginObj; // the panel with the button
	Ref<SceneJumpController> SplashScene;
	Ref<Text> VersionText;
	Ref<Object> BgMusic;
	Ref<Object> LogObj; // for testers
	bool IsFirstPlay = false;

	// Once in the life of the program.
	void GameInit();
	// The bar is full.
	void ShowLogin();
	void OnClickLeve(bool PlayBtnMusic);
	void ShowQuitWin();

	void Start() override;

private:
	void InitUMP();
	void PlayFirstLevel();
	Routine OnClickLeveWait(bool PlayBtnMusic);
};

class LoadWaiting : public Component
{
public:
	Ref<Image> loadbar;
	Ref<Splash> Login;

	void Start() override;

private:
	Routine Load();
};
