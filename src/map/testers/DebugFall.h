#pragma once

// The last page of the testers' panel: how pieces fall, from the next level on and until the game is left.

#include "engine/core/Component.h"

#include <vector>

class InputField;

class DebugFall : public Component
{
public:
	std::vector<Ref<InputField>> DropFields;

	void OnClick_SetDrop(int field);
	void OnClick_DropContinuityToggle(bool on);

	void Start() override;
};
