#pragma once

// The effect of two special pieces that were swapped: it shows both of them.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

class TwoCandyBlastController : public Component
{
public:
	// At first they stand half a unit to the left and to the right of the object.
	Ref<Object> Bomb1Obj, Bomb2Obj;

	void Init(const Sprite& first, const Sprite& second);
};
