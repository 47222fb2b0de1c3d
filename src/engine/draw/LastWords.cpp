/*
 * Paints a text into a picture of its own, then copies that into a plain window until a key, a
 * click, a quit or a failed wait ends the loop. The caller is held up until then.
 */
#include "engine/draw/LastWords.h"

#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"
#include "engine/draw/TextBlock.h"

#include <SDL.h>

void ShowLastWords(const std::string& title, const std::string& text, Lettering::Font font)
{
	if (!Screen::HasDisplay())
		return;
	// The library's own message box lacks the letters of many languages.
	constexpr int Width = 400;
	constexpr int Margin = 30;
	TextBlock words({.text = text, .fontSize = 20, .font = font}, {Width - 2 * Margin, 0});
	const int height = static_cast<int>(words.Size().y) + 2 * Margin;
	Painter painter(Width, height);
	painter.Begin({1, 0.96f, 0.88f, 1});
	const TextBlock::Drawn& drawn = words.Draw(1);
	// The text's units have y upwards and the frame's rows run downwards, hence the -1; the offset
	// puts the text's origin in the middle of the frame.
	painter.Draw(drawn.picture.get(), {{1, 0}, {0, -1}, painter.Frame().Size() * 0.5f}, drawn.box,
	    {.color = {0.42f, 0.29f, 0.17f, 1}});
	painter.Finish();

	SDL_Window* box = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, Width, height, 0);
	if (!box)
		return;
	SDL_Event event{};
	do {
		// Fetched and filled again after each event, since the window may have been covered or its
		// surface replaced meanwhile.
		if (const SDL_Surface* surface = SDL_GetWindowSurface(box)) {
			SDL_ConvertPixels(Width, height, SDL_PIXELFORMAT_ARGB8888, painter.Frame().Row(0),
			    Width * static_cast<int>(sizeof(Picture::Pixel)), surface->format->format, surface->pixels,
			    surface->pitch);
			SDL_UpdateWindowSurface(box);
		}
	} while (SDL_WaitEvent(&event) && event.type != SDL_QUIT && event.type != SDL_KEYDOWN &&
	    event.type != SDL_MOUSEBUTTONUP);
	SDL_DestroyWindow(box);
}
