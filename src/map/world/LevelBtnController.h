#pragma once

// One level on the map: its number, whether it is open, the stars won there. A tap asks for its start window.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

#include <array>

class Image;
class LevelUpGiftController;
class Text;

class LevelBtnController : public Component
{
public:
	enum Status
	{
		Locked,
		Current,
		Opened
	};
	int level = 0;
	Status status = Locked;

	// Numbers without a level hide the button.
	void Init(int newLevel);
	// Only its looks; what it is stays.
	void ShowAs(Status looks);
	// Towards the middle of the page: 1 for the right, -1 for the left.
	float FreeSide() const { return object->position.x < 0 ? 1 : -1; }
	void LevelClick();

	// By status; hard levels have their own.
	std::array<Sprite, 3> Backgrounds;
	std::array<Sprite, 3> HardBackgrounds;
	std::array<Color, 3> Edges; // of the number
	Color HardEdge;
	Ref<Image> LevelBtn;
	Ref<Text> LevelText;
	Ref<Object> OpenedLevel; // holds the stars
	std::array<Ref<Image>, 3> Stars;
	Sprite Won;
	Sprite Missing;
	Ref<Object> Glow; // around the current level
	Ref<LevelUpGiftController> Gift;

private:
	void ShowStars();
};
