#pragma once

// Leads from one scene to the next: the loading screen comes up, the scene changes behind it, and it goes again when
// the new scene is ready to be seen. While it is up, windows stay shut and no button starts another change.

#include "engine/core/Notice.h"

#include <string>

class LoadLoadingBgController;

// For the map, once it is seen: the player has come there for want of a life.
inline Notice<> LivesWanted;

class Transition : public Component
{
public:
	// It never refuses: whoever has a button for it looks first whether a change is under way (DataBase::WaitLoading).
	// To a player who lacks a life the map then offers some.
	static void LoadLevel(const std::string& scene, bool lacksLife = false);
	// Back to the map where the player has left it.
	static void LoadMap(bool lacksLife = false) { LoadLevel("LevelMap", lacksLife); }
	// Advertising begins behind the first loading screen of a player who has come far enough for it. False if it has
	// begun before, or is still to come.
	static bool StartAds();

	// For as long as one of these lives, a change goes no further than its loading screen: nobody would see the scene.
	class Hold
	{
	public:
		Hold() { ++holds; }
		~Hold() { --holds; }
		Hold(const Hold&) = delete;
	};

private:
	Routine RunFade(std::string scene, bool lacksLife);
	static Routine WaitLoadingMapOk();
	void ShowLoading();
	Routine HideLoading();

	static inline int holds = 0;
	Ref<LoadLoadingBgController> loadingImage;
};

// For a screen that leads to one scene.
class SceneJumpController : public Component
{
public:
	std::string scene;

	void PerformTransition() const { Transition::LoadLevel(scene); }
	void SetMapName(const std::string& name) { scene = name; }
};

// The loading screen: one of ten pictures, and a word.
class LoadLoadingBgController : public Component
{
public:
	Ref<Object> LoadingBg;   // fades
	Ref<Object> LoadingIcon; // holds the picture

	void InFade();
	// Hidden at the end.
	void OutFade();
	void ShowPicture(int number);

	void Awake() override;
};
