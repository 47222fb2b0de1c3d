#pragma once

// Plays a clip and calls back when it is over, whether or not the object that played it is still there by then.

#include "engine/core/Component.h"

class ClipPlayer;

class AniUtils : public Component
{
public:
	// Without a player the call comes at once, without such a clip in the next frame. A change of scene drops it.
	static void PlayAnim(ClipPlayer* anim, const std::string& name, std::function<void()> callBack); // offered
};
