#pragma once

// The window before a level: what it asks for, the stars that the player has there, and who comes along. It opens on
// the map, and in the play scene for the next level or for another try. LevelFactory::CurrentLevel is the one it shows;
// whoever has won the last level of all gets an earlier one by chance. The window chooses it as it opens, and keeps it
// in LevelFactory::MaxRandomLevel until it is closed or opens again.

#include "engine/core/Component.h"

#include <array>

class ClipPlayer;
class Button;
class CollectController;
class Level;
class LocalizedText;

class LevelInterfaceController : public Component
{
public:
	Ref<LocalizedText> LevelNumberText;
	std::array<Ref<Object>, 3> Stars;
	// Three named goals, fruit, puzzle.
	std::array<Ref<CollectController>, 5> TargetList;
	Ref<Object> GuideHand; // for new players
	Ref<Button> StartBtn;

	Ref<Object> Company;       // from the level on at which companions help
	Ref<Object> StartBoosters; // from the level on that unlocks the first of them

	// Opens the shop of one booster.
	void ShopPropButtonClick(int boosterId);
	void PlayGameClick();
	// For a video, two special pieces come along.
	void PlayWithExtras();
	// Back to the map, if the window stands in the play scene.
	void CloseWithFun();

	void Awake() override;
	void Start() override;

private:
	// Hides a part of the window, which gets shorter by it.
	void LeaveOut(Object& part) const;
	void ShowGoals(const Level& level);
	void ShowStars();
};

// Called by a clip of that window: once it stands, its button asks to be pressed.
class LevelInterfaceEffectController : public Component
{
public:
	Ref<ClipPlayer> buttonAni;
	void PlayNext();
};
