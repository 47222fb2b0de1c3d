#pragma once

// Gives every cell of a site its code, in the order in which a person would draw: gaps, large things and fruit first,
// then the walls as one or two large figures with their strong parts inside, then the leaves, and last the accents.

#include "layout/Drawing.h"

#include <optional>

struct Style
{
	const Symmetry& symmetry;
	const Symmetry& inlays; // of the parts within a figure
	const Taste& taste;
	float ease = 0; // above 0 the board is to be easier than it comes, below harder
};

// None if the things do not go in, or once cost and taste have passed `limit`.
std::optional<Drawing> Compose(const Brief& brief, const Site& site, const Style& style, float limit, Chance& chance);
