#pragma once

// Spares a small screen the largest pictures: there, these images get a copy of half the width and height, one a frame,
// and the full picture is let go at the next change of scene.

#include "engine/core/Component.h"

#include <vector>

class Image;

class ResourceManager : public Component
{
public:
	static constexpr float SmallScreen = 700; // lower than so many pixels

	std::vector<Ref<Image>> ReplacementTextures;

	void Start() override;

private:
	Routine Replace();
};
