#pragma once

// Leaves under a piece, one to three layers. Every hit of the cell takes one layer off; the last one counts for the
// goal.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

#include <string_view>

class IceCubeController : public Component
{
public:
	int column = -1;
	int row = -1;
	int HitLives = 1; // 1 leaves, 2 brown leaves, 3 a pile

	void SetLocation(int newColumn, int newRow)
	{
		column = newColumn;
		row = newRow;
	}
	void OnHit();
	void Awake() override { ShowLayers(); }

	// Of the item that lays so many layers on a cell; empty for none.
	static std::string_view NameOf(int layers);
	// Where figures are buried they lie under something else.
	static Sprite PictureOf(int layers);

private:
	void ShowLayers();
};
