#pragma once

// The settings in the running game: one object that is there in every scene, made from its template at the first
// request.

#include "data/settings/Keys.h"
#include "data/settings/Paths.h"
#include "data/settings/Settings.h"
#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

class BaseConfig : public Component, public Settings
{
public:
	// None while the game quits.
	static BaseConfig* Instance();

	std::vector<Sprite> ItemRes;    // by item number
	std::vector<Sprite> ItemBoxRes; // for rewards of two, three and more items

	// The picture of a goal; a name that is none gets that of "blue".
	Sprite GetTargetRes(std::string_view goal) const;

	void Awake() override;
	// Lets go of the pictures that only the last scene showed.
	void OnSceneLoaded(const std::string&) override { Sprite::ReleaseUnused(); }
	void OnApplicationPause(bool paused) override;
	void OnApplicationQuit() override;
};
