#pragma once

// How a movement gathers and loses speed. `In` starts slowly, `Out` ends slowly; Back goes a little too far and
// Elastic swings.

#include "engine/core/Describe.h"

enum class Ease : std::uint8_t
{
	Linear,
	// Ease.cpp counts on the order: each kind in its three forms.
	InSine,
	OutSine,
	InOutSine,
	InQuad,
	OutQuad,
	InOutQuad,
	InCubic,
	OutCubic,
	InOutCubic,
	InQuint,
	OutQuint,
	InOutQuint,
	InBack,
	OutBack,
	InOutBack,
	InElastic,
	OutElastic,
	InOutElastic,
	// Stays where it was until the time is over.
	Hold,
};

// The way covered after a part of the time; both run from 0 to 1.
float Eased(Ease ease, float part);

const std::map<std::string, Ease>& NamesOf(Ease);
