#pragma once

// The winning streak as the player sees it: its button on the map, its medal, and the window that explains it.

#include "economy/events/BuffWiningManager.h"
#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

#include <array>

class Image;
class Text;

class BuffWining : public Component
{
public:
	Ref<Text> OpenTimeTxt;

	void Awake() override;

private:
	void Tick();
};

// Bronze, silver or gold while a streak runs. A golden one may count the wins from the third on.
class BuffWiningIcon : public Component
{
public:
	Ref<Object> BuffWiningObj;
	Ref<Image> BuffIcon;
	std::array<Sprite, BuffWiningManager::FullStreak> Res;
	Ref<Text> LevelTxt;
	// At a level's end: only if that level has raised the streak.
	bool OnlyWhenRaised = false;

	void Start() override;
};

class BuffWiningPopup : public Component
{
public:
	// Marks the streak that the player has.
	std::array<Ref<Object>, BuffWiningManager::FullStreak> CurLevel;

	void ClickBtn();

	void Awake() override;
};
