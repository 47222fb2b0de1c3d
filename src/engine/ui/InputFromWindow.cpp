#include "engine/draw/Screen.h"
#include "engine/ui/Input.h"

#include <SDL.h>

void Input::Take(const SDL_Event& event)
{
	const auto place = [&] { return Screen::FromWindow({event.tfinger.x, event.tfinger.y}); };
	// Never below 0, as the mouse is.
	const auto finger = [&] { return static_cast<int>(event.tfinger.fingerId & 0x7fffffff); };
	switch (event.type) {
	case SDL_MOUSEBUTTONDOWN:
		if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
			Press(Screen::FromMouse(event.button.x, event.button.y), Mouse);
		break;
	case SDL_MOUSEMOTION:
		if (event.motion.which != SDL_TOUCH_MOUSEID && event.motion.state & SDL_BUTTON_LMASK)
			Move(Screen::FromMouse(event.motion.x, event.motion.y), Mouse);
		break;
	case SDL_MOUSEBUTTONUP:
		if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT) {
			SDL_CaptureMouse(SDL_FALSE);
			Release(Screen::FromMouse(event.button.x, event.button.y), Mouse);
		}
		break;
	case SDL_MOUSEWHEEL:
		Wheel(Screen::FromMouse(event.wheel.mouseX, event.wheel.mouseY), event.wheel.preciseY);
		break;
	case SDL_FINGERDOWN:
		// A thumb that holds the tablet beside the game is none.
		if (Box{{}, Screen::Size()}.Contains(place()))
			Press(place(), finger());
		break;
	case SDL_FINGERMOTION:
		Move(place(), finger());
		break;
	case SDL_FINGERUP:
		Release(place(), finger());
		break;
	case SDL_KEYDOWN:
		if (event.key.keysym.sym == SDLK_BACKSPACE)
			Type("\b");
		else if (event.key.repeat)
			break;
		else if (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK)
			Back();
		else if (event.key.keysym.sym == SDLK_RETURN || event.key.keysym.sym == SDLK_KP_ENTER)
			Type("\n");
		break;
	case SDL_TEXTINPUT:
		Type(event.text.text);
		break;
	case SDL_TEXTEDITING:
		Compose(event.edit.text);
		break;
	case SDL_TEXTEDITING_EXT: // a longer one
		Compose(event.editExt.text);
		SDL_free(event.editExt.text);
		break;
	case SDL_WINDOWEVENT:
		// Else the press that brings the window to the front would miss its release outside.
		if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED &&
		    SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK)
			SDL_CaptureMouse(SDL_TRUE);
		if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST || event.window.event == SDL_WINDOWEVENT_HIDDEN)
			Cancel();
		break;
	default:
		break;
	}
}
