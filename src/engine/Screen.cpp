/*
 * Opens an SDL window and brings painted frames into it: GetPainter hands out a painter of the
 * output's present size, and Present copies the areas it changed into a streaming texture and
 * shows that. The size lies outside the class, so it can be asked for without a window; it is 540
 * by 960 until set.
 */
#include "engine/Screen.h"

#include <SDL.h>
#include <stdexcept>

namespace {

Vec2 size{540, 960};

}

struct Screen::Window
{
	SDL_Window* window = nullptr;
	SDL_Renderer* renderer = nullptr;
	SDL_Texture* texture = nullptr;

	// In the reverse order of making. A member is still null if the constructor threw before it
	// was made.
	~Window()
	{
		if (texture)
			SDL_DestroyTexture(texture);
		if (renderer)
			SDL_DestroyRenderer(renderer);
		if (window)
			SDL_DestroyWindow(window);
	}
};

Vec2 Screen::Size()
{
	return size;
}

void Screen::SetSize(int width, int height)
{
	size = {static_cast<float>(width), static_cast<float>(height)};
}

Screen::Screen(const std::string& title, int width, int height) : window(std::make_unique<Window>())
{
	auto need = [](bool done) {
		if (!done)
			throw std::runtime_error(std::string("The game cannot open a window: ") + SDL_GetError());
	};
	need(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0);
	window->window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
	    SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
	need(window->window);
	// SDL reads this hint when a texture is made, so it has to come before GetPainter makes the
	// first.
	SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
	window->renderer = SDL_CreateRenderer(window->window, -1, 0);
	need(window->renderer);
	SDL_DisableScreenSaver();
	// Present needs a painter and a texture, so the first ones are made here.
	GetPainter();
}

Screen::~Screen() = default;

Painter& Screen::GetPainter()
{
	int width = 0, height = 0;
	SDL_GetRendererOutputSize(window->renderer, &width, &height);
	width = std::max(width, 1);
	height = std::max(height, 1);
	if (!painter || painter->Width() != width || painter->Height() != height) {
		painter = std::make_unique<Painter>(width, height);
		if (window->texture)
			SDL_DestroyTexture(window->texture);
		window->texture =
		    SDL_CreateTexture(window->renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STREAMING, width, height);
		SDL_SetTextureBlendMode(window->texture, SDL_BLENDMODE_NONE);
		SetSize(width, height);
		// Makes the next Present show the frame even if the painter reports no change.
		stale = true;
	}
	return *painter;
}

void Screen::Present()
{
	const Picture& frame = painter->Frame();
	const auto& changes = painter->Finish();
	if (changes.empty() && !stale)
		return;
	for (const Area& area : changes) {
		SDL_Rect part{area.left, area.top, area.right - area.left, area.bottom - area.top};
		SDL_UpdateTexture(window->texture, &part, frame.Row(area.top) + area.left, frame.Width() * 4);
	}
	SDL_RenderCopy(window->renderer, window->texture, nullptr, nullptr);
	SDL_RenderPresent(window->renderer);
	stale = false;
}
