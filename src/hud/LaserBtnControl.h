#pragma once

// The sign at the end of the energy bar. It has a picture of its own for each of the first three levels, in which it
// grows, and one for all later ones.

#include "engine/core/Component.h"

#include <array>

class LaserBtnControl : public Component
{
public:
	std::array<Ref<Object>, 4> LaserList;
	// The opened levels at which the first three are shown.
	int OpenType1 = 1;
	int OpenType2 = 2;
	int OpenType3 = 3;

	void Start() override;
};
