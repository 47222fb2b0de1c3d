#pragma once

// What lies behind the board: the view of the level's land, where day and evening take turns every ten levels.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

#include <string>

class LoadBgController : public Component
{
public:
	// Offered: a PNG or JPEG from anywhere on the disk, which nothing shows by itself. Empty if the file is none.
	Sprite m_Tex;
	void LoadFromFile(const std::string& path);
	void ReadPNG(const std::string& path) { LoadFromFile(path); }

	void Awake() override;
};
