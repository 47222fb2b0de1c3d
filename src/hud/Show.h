#pragma once

// The parts of the play screen that its templates may leave out are shown and hidden with this.

#include "engine/core/Object.h"

inline void Show(const Ref<Object>& part, bool shown)
{
	if (part)
		part->SetActive(shown);
}
