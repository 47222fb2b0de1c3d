#include "engine/draw/Screen.h"

#include "engine/core/Heap.h"
#include "engine/draw/Surround.h"
#include "engine/draw/TextBlock.h"

#include <algorithm>
#include <filesystem>
#include <SDL.h>
#include <stdexcept>
#include <string_view>

namespace {

constexpr int LeastWidth = 270;
constexpr int LeastHeight = 480;
// Of the display's height: the rest is for the window's title and the desktop's own bars.
constexpr float Comfortable = 0.88f;

Vec2 size{540, 960};
// Where that lies in the window.
Area area;
int windowWidth = 0;
int windowHeight = 0;
SDL_Window* openWindow = nullptr;

bool HasGraphicsCard()
{
	std::error_code ignored;
	return std::filesystem::exists("/dev/dri/renderD128", ignored) || std::filesystem::exists("/dev/nvidia0", ignored);
}

void Copy(const Picture::Pixel* pixels, int rowLength, const SDL_Surface& surface, const SDL_Rect& to)
{
	SDL_ConvertPixels(to.w, to.h, SDL_PIXELFORMAT_ARGB8888, pixels, rowLength * 4, surface.format->format,
	    static_cast<char*>(surface.pixels) + to.y * surface.pitch + to.x * surface.format->BytesPerPixel,
	    surface.pitch);
}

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

Area Screen::UprightArea(int width, int height)
{
	const int wide = std::clamp(height * 3 / 4, 1, width), high = std::clamp(width * 20 / 9, 1, height);
	const int left = (width - wide) / 2, top = (height - high) / 2;
	return {left, top, left + wide, top + high};
}

Vec2 Screen::FromWindow(Vec2 place)
{
	return {place.x * static_cast<float>(windowWidth) - static_cast<float>(area.left),
	    static_cast<float>(area.bottom) - place.y * static_cast<float>(windowHeight)};
}

Screen::Screen(const std::string& title, int width, int height) : surround(std::make_unique<Surround>())
{
	auto need = [](bool done) {
		if (!done)
			throw std::runtime_error(std::string("The game cannot open a window: ") + SDL_GetError());
	};
	need(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0);
	// While a button held the mouse, the end of a touch would never come.
	SDL_SetHint(SDL_HINT_MOUSE_AUTO_CAPTURE, "0");
	if (width <= 0 || height <= 0) {
		SDL_Rect display{};
		need(SDL_GetDisplayUsableBounds(0, &display) == 0);
		height = std::max(
		    static_cast<int>(static_cast<float>(std::min(display.h, display.w * 16 / 9)) * Comfortable), LeastHeight);
		width = height * 9 / 16;
	}
	window.reset(SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
	    SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI));
	need(window.get());
	openWindow = window.get();
	SDL_SetWindowMinimumSize(window.get(), std::min(LeastWidth, width), std::min(LeastHeight, height));
	// Through OpenGL, frames are shown in step with the display. But it costs 25 times as much where the processor has
	// to play the graphics card. Other displays than X know no shorter way.
	SDL_SetHint(SDL_HINT_RENDER_VSYNC, "1");
	if (std::string_view(SDL_GetCurrentVideoDriver()) == "x11")
		SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, HasGraphicsCard() ? "1" : "0");
	need(SDL_GetWindowSurface(window.get()));
	Heap::TakeStock();
	SDL_DisableScreenSaver();
	GetPainter();
}

Screen::~Screen() = default;

void Screen::SetIcon(const Picture& icon)
{
	SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Picture::Pixel*>(icon.Row(0)), icon.Width(),
	    icon.Height(), 32, icon.Width() * 4, SDL_PIXELFORMAT_ARGB8888);
	SDL_SetWindowIcon(window.get(), surface);
	SDL_FreeSurface(surface);
}

Painter& Screen::GetPainter()
{
	const SDL_Surface* surface = SDL_GetWindowSurface(window.get());
	const int width = surface ? std::max(surface->w, 1) : 1, height = surface ? std::max(surface->h, 1) : 1;
	if (!painter || width != windowWidth || height != windowHeight) {
		windowWidth = width;
		windowHeight = height;
		area = UprightArea(width, height);
		painter = std::make_unique<Painter>(area.Width(), area.Height());
		painter->isLive = true;
		SetSize(painter->Width(), painter->Height());
		stale = true;
	}
	return *painter;
}

void Screen::PaintSurround(const SDL_Surface& surface) const
{
	std::vector<Picture::Pixel> row(static_cast<std::size_t>(windowWidth));
	for (int y = 0; y < windowHeight; y++) {
		surround->Paint(row.data(), y, windowWidth, area);
		if (y < area.top || y >= area.bottom) {
			Copy(row.data(), windowWidth, surface, {0, y, windowWidth, 1});
		} else {
			Copy(row.data(), windowWidth, surface, {0, y, area.left, 1});
			Copy(row.data() + area.right, windowWidth, surface, {area.right, y, windowWidth - area.right, 1});
		}
	}
}

void Screen::Present()
{
	std::vector<Area> changes = painter->Finish();
	const Picture& frame = painter->Frame();
	const SDL_Surface* surface = SDL_GetWindowSurface(window.get());
	// The window may have got another size meanwhile; the next frame has it too.
	if (!surface || surface->w != windowWidth || surface->h != windowHeight)
		return;
	const Area whole{0, 0, windowWidth, windowHeight};
	if (stale)
		changes.assign(1, {0, 0, frame.Width(), frame.Height()});
	std::vector<SDL_Rect> parts;
	for (const Area& part : changes) {
		parts.push_back({area.left + part.left, area.top + part.top, part.Width(), part.Height()});
		Copy(frame.Row(part.top) + part.left, frame.Width(), *surface, parts.back());
	}
	if (area != whole && (surround->Follow(frame) || stale)) {
		PaintSurround(*surface);
		parts.assign(1, {0, 0, windowWidth, windowHeight});
	}
	stale = false;
	if (!parts.empty())
		SDL_UpdateWindowSurfaceRects(window.get(), parts.data(), static_cast<int>(parts.size()));
}

void Screen::ShowMessage(const std::string& title, const std::string& text, Lettering::Font font)
{
	if (SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr) == 0)
		return;
	// A bare display has no boxes; a small window of our own stands in, where anybody could see it.
	if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0 || std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen")
		return;
	constexpr int Width = 400;
	constexpr int Margin = 30;
	TextBlock words({.text = text, .size = 20, .font = font}, {Width - 2 * Margin, 0});
	const int height = static_cast<int>(words.Size().y) + 2 * Margin;
	Painter painter(Width, height);
	painter.Begin({1, 0.96f, 0.88f, 1});
	const TextBlock::Drawn& drawn = words.Draw(1);
	painter.Draw(drawn.picture.get(), {{1, 0}, {0, -1}, Vec2{Width, static_cast<float>(height)} * 0.5f}, drawn.box,
	    {.color = {0.42f, 0.29f, 0.17f, 1}});
	painter.Finish();
	const std::unique_ptr<SDL_Window, Close> box(
	    SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, Width, height, 0));
	SDL_Event event{};
	do {
		if (const SDL_Surface* surface = SDL_GetWindowSurface(box.get())) {
			Copy(painter.Frame().Row(0), Width, *surface, {0, 0, Width, height});
			SDL_UpdateWindowSurface(box.get());
		}
	} while (SDL_WaitEvent(&event) && event.type != SDL_QUIT && event.type != SDL_KEYDOWN &&
	    event.type != SDL_MOUSEBUTTONUP);
}
