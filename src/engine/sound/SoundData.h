#pragma once

// What is known of one sound, and its samples once it has been heard.

#include "engine/sound/Sound.h"

#include <SDL_mixer.h>

struct Sound::Data
{
	std::string name;
	float seconds = 0;
	Mix_Chunk* chunk = nullptr;
	Mix_Music* music = nullptr;
	bool unreadable = false;
};
