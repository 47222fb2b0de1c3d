#pragma once

// What is known of one sound, and its samples once it has been heard.

#include "engine/sound/Sound.h"

#include <cstdint>

struct Mix_Chunk;
typedef struct _Mix_Music Mix_Music; // NOLINT(bugprone-reserved-identifier)

struct Sound::Data
{
	std::string name;
	float seconds = 0;
	Mix_Chunk* chunk = nullptr;
	Mix_Music* music = nullptr;
	bool unreadable = false;
	// The frame in which it last began.
	std::uint64_t frame = ~0ULL;
};
