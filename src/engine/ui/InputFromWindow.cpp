#include "engine/draw/Screen.h"
#include "engine/ui/Input.h"

#include <memory>
#include <SDL.h>

// SDL has missed that the button was let go while the window was away, and so it tells of no next press either.
static bool missesPress = false;

// A key is down together with Ctrl. Then a Latin letter writes nothing, but a Russian one would.
static bool isCommand = false;

static bool IsButtonDown(Uint32 buttons)
{
	return buttons & SDL_BUTTON_LMASK;
}

// What was copied elsewhere, as one line.
static std::string Copied()
{
	const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
	std::string line = text ? text.get() : "";
	std::erase_if(line, [](unsigned char byte) { return byte < ' ' || byte == Input::RemoveMarked; });
	return line;
}

static void TakeKey(const SDL_KeyboardEvent& event)
{
	const SDL_Keysym& key = event.keysym;
	// Of the Latin letters on it, where it writes others.
	const int letter = key.sym < 0x80 ? key.sym : 'a' + key.scancode - SDL_SCANCODE_A;
	const bool control = key.mod & KMOD_CTRL;
	if (key.sym == SDLK_BACKSPACE)
		Input::Type("\b");
	else if (event.repeat)
		return;
	else if (key.sym == SDLK_ESCAPE || key.sym == SDLK_AC_BACK)
		Input::Back();
	else if (key.sym == SDLK_RETURN || key.sym == SDLK_KP_ENTER)
		Input::Type("\n");
	else if (key.sym == SDLK_DELETE)
		Input::Type({Input::RemoveMarked});
	else if (control && letter == 'a')
		Input::Type({Input::MarkAll});
	else if (control && letter == 'c')
		Input::Type({Input::CopyMarked});
	else if (control && letter == 'x')
		Input::Type({Input::CopyMarked, Input::RemoveMarked});
	else if ((control && letter == 'v') || (key.mod & KMOD_SHIFT && key.sym == SDLK_INSERT))
		Input::Type(Copied());
}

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
		if (event.motion.which != SDL_TOUCH_MOUSEID && IsButtonDown(event.motion.state)) {
			const Vec2 place = Screen::FromMouse(event.motion.x, event.motion.y);
			if (missesPress && IsButtonDown(SDL_GetGlobalMouseState(nullptr, nullptr))) {
				missesPress = false;
				Press(place, Mouse);
			}
			Move(place, Mouse);
		}
		break;
	case SDL_MOUSEBUTTONUP:
		if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT) {
			SDL_CaptureMouse(SDL_FALSE);
			const Vec2 place = Screen::FromMouse(event.button.x, event.button.y);
			if (std::exchange(missesPress, false))
				Press(place, Mouse);
			Release(place, Mouse);
		}
		break;
	case SDL_MOUSEWHEEL:
		Wheel(Screen::FromMouse(event.wheel.mouseX, event.wheel.mouseY), event.wheel.preciseY);
		break;
	case SDL_FINGERDOWN:
		// A thumb that holds the tablet beside the game touches nothing.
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
		isCommand = event.key.keysym.mod & KMOD_CTRL;
		TakeKey(event.key);
		break;
	case SDL_KEYUP:
		isCommand = false;
		break;
	case SDL_TEXTINPUT:
		if (!isCommand)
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
		if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
			const bool isDown = IsButtonDown(SDL_GetGlobalMouseState(nullptr, nullptr));
			missesPress = !isDown && IsButtonDown(SDL_GetMouseState(nullptr, nullptr));
			// Else the press that brings the window to the front would miss its release outside.
			if (isDown)
				SDL_CaptureMouse(SDL_TRUE);
		}
		if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST || event.window.event == SDL_WINDOWEVENT_HIDDEN)
			Cancel();
		break;
	default:
		break;
	}
}
