#pragma once

// Advertisements, as far as a player gains something by them: a window offers a video while one is loaded, shows it,
// and gives what it promised if it was watched to its end.
//
//	co_await AdsFactory::current->ShowVideo();
//	if (AdsFactory::current->VideoAdWatched) ...

#include "engine/core/Component.h"

#include <string>

class AdsFactory : public Component
{
public:
	// None before the player has come far enough for advertisements.
	static inline AdsFactory* current = nullptr;

	static bool IsVideoLoaded();
	// Fetches one, if none is there.
	void RequestVideo();
	// Until it has closed; the next one is fetched by then. The game is silent meanwhile.
	Routine ShowVideo();
	bool VideoAdWatched = false;

	// The network's name for the place where the game shows videos.
	std::string VideoUnit;

	void Awake() override;
	void OnDestroy() override;

private:
	bool isPlaying = false;
};
