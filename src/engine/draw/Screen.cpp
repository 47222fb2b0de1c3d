#include "engine/draw/Screen.h"

#include <SDL.h>
#include <stdexcept>
#include <string_view>
#include <utility>

namespace {

Vec2 size{540, 960};
SDL_Window* openWindow = nullptr;

} // namespace

void Screen::Close::operator()(SDL_Window* open) const
{
	openWindow = nullptr;
	SDL_DestroyWindow(open);
}

void Screen::SetResolution(int width, int height)
{
	constexpr int least = 100, most = 8192;
	if (std::min(width, height) < least || std::max(width, height) > most)
		return;
	if (openWindow)
		SDL_SetWindowSize(openWindow, width, height);
	else
		SetSize(width, height);
}

Vec2 Screen::Size()
{
	return size;
}

void Screen::SetSize(int width, int height)
{
	size = {static_cast<float>(width), static_cast<float>(height)};
}

Screen::Screen(const std::string& title, int width, int height)
{
	auto need = [](bool done) {
		if (!done)
			throw std::runtime_error(std::string("The game cannot open a window: ") + SDL_GetError());
	};
	need(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0);
	window.reset(SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
	    SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI));
	need(window.get());
	openWindow = window.get();
	// SDL would go through OpenGL, which costs 25 times as much where the processor has to play the graphics card.
	// Other displays than X know no shorter way.
	if (std::string_view(SDL_GetCurrentVideoDriver()) == "x11")
		SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
	need(SDL_GetWindowSurface(window.get()));
	SDL_DisableScreenSaver();
	GetPainter();
}

Screen::~Screen() = default;

Painter& Screen::GetPainter()
{
	const SDL_Surface* surface = SDL_GetWindowSurface(window.get());
	const int width = surface ? std::max(surface->w, 1) : 1, height = surface ? std::max(surface->h, 1) : 1;
	if (!painter || painter->Width() != width || painter->Height() != height) {
		painter = std::make_unique<Painter>(width, height);
		SetSize(width, height);
		stale = true;
	}
	return *painter;
}

void Screen::Present()
{
	const std::vector<Area>& changes = painter->Finish();
	const Picture& frame = painter->Frame();
	const SDL_Surface* surface = SDL_GetWindowSurface(window.get());
	// The window may have got another size meanwhile; the next frame has it too.
	if (!surface || surface->w != frame.Width() || surface->h != frame.Height())
		return;
	std::vector<SDL_Rect> parts;
	for (const Area& area : changes)
		parts.push_back({area.left, area.top, area.right - area.left, area.bottom - area.top});
	if (std::exchange(stale, false))
		parts.assign(1, {0, 0, frame.Width(), frame.Height()});
	if (parts.empty())
		return;
	for (const SDL_Rect& part : parts)
		SDL_ConvertPixels(part.w, part.h, SDL_PIXELFORMAT_ARGB8888, frame.Row(part.y) + part.x, frame.Width() * 4,
		    surface->format->format,
		    static_cast<char*>(surface->pixels) + part.y * surface->pitch + part.x * surface->format->BytesPerPixel,
		    surface->pitch);
	SDL_UpdateWindowSurfaceRects(window.get(), parts.data(), static_cast<int>(parts.size()));
}
