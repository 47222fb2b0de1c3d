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
	static void LoadLevel(const std::string& scene, const std::string& openWindow = {});
	// Back to the map where the player has left it.
	static void LoadMap(const std::string& openWindow = {});

	// For as long as one of these lives, a change goes no further than its loading screen: nobody would see the scene.
	class Hold
	{
	public:
		Hold() { ++holds; }
		~Hold() { --holds; }
		Hold(const Hold&) = delete;
	};

private:
	Routine RunFade(std::string scene, std::string openWindow);
	static Routine WaitLoadingMapOk();
	void ShowLoading();
	Routine HideLoading();

	static inline int holds = 0;
	Ref<LoadLoadingBgController> loadingImage;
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
