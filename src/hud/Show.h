#pragma once

// The parts of the play screen that its templates may leave out are shown and hidden with this.

#include "engine/core/Object.h"

inline void Show(const Ref<Object>& part, bool shown)
{
	if (part)
		part->SetActive(shown);
}

// Softly, from however much of it is seen now. It grows out of this size, or shrinks to it.
void Fade(const Ref<Object>& part, bool shown, float size = 1);
