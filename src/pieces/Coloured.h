#pragma once

// Dresses an effect in the colour of the piece that it belongs to.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

#include <string>
#include <string_view>
#include <vector>

class Coloured : public Component
{
public:
	// The children whose pictures take the piece's own colour, its light and its dark.
	std::vector<Ref<Object>> Body, Light, Dark;
	// These show the piece itself: "pieces/*-bomb", with its colour in place of the star, or what it looks like now.
	std::vector<Ref<Object>> Faces;
	std::string Face;

	// What has no colour, such as a lily pad, is white and gold.
	void Wear(std::string_view color);
	void ShowFaces(const Sprite& face);
};
