#pragma once

#include "engine/core/Object.h"

// Shows or hides a part of the play screen softly, from however much of it is seen now. It grows out of this size, or
// shrinks to it.
void Fade(const Ref<Object>& part, bool shown, float size = 1);
