#pragma once

// A talking head: its mouth moves for as long as it mumbles.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"
#include "engine/sound/Sound.h"

#include <vector>

class ExplorerHead : public Component
{
public:
	// From the closed mouth to the widest.
	std::vector<Sprite> TalkSprites;
	std::vector<Sound> Mumbles;

	void Mumble(int index);
	void Idle();

	void OnEnable() override { Idle(); }

private:
	Routine Talk(float seconds);
};
