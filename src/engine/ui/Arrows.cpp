/*
 * Subtracts the held states of opposite keys, so both held together give 0.
 */
#include "engine/ui/Arrows.h"

#include <SDL_keyboard.h>

Vec2 Input::Arrows()
{
	const Uint8* held = SDL_GetKeyboardState(nullptr);
	return {static_cast<float>(held[SDL_SCANCODE_RIGHT] - held[SDL_SCANCODE_LEFT]),
	    static_cast<float>(held[SDL_SCANCODE_UP] - held[SDL_SCANCODE_DOWN])};
}
