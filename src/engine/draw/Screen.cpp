#include "engine/draw/Screen.h"

#include "engine/draw/Surround.h"

#include <algorithm>
#include <climits>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <SDL.h>
#include <stdexcept>
#include <string_view>
#include <thread>
#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace {

constexpr int LeastWidth = 270;
constexpr int LeastHeight = 480;
// Of the display's height: the rest is for the window's title and the desktop's own bars.
constexpr float Comfortable = 0.88f;

Vec2 size{540, 960};

// There is one at most.
struct
{
	SDL_Window* window = nullptr;
	// In pixels from its upper left corner: all of it, and where the game is shown.
	Area whole;
	Area game;
	// The room on all displays when the window last found its place there, and when to look again.
	SDL_Rect desk{};
	Uint64 nextLook = 0;
} opened;

bool HasGraphicsCard()
{
	std::error_code ignored;
	return std::filesystem::exists("/dev/dri/renderD128", ignored) || std::filesystem::exists("/dev/nvidia0", ignored);
}

// What all displays together have room for.
SDL_Rect Desk()
{
	SDL_Rect desk{}, room{};
	for (int display = 0; SDL_GetDisplayUsableBounds(display, &room) == 0; display++)
		SDL_UnionRect(&desk, &room, &desk);
	return desk;
}

SDL_Point FittingSize(const SDL_Rect& room)
{
	const int height =
	    std::max(static_cast<int>(static_cast<float>(std::min(room.h, room.w * 16 / 9)) * Comfortable), LeastHeight);
	return {height * 9 / 16, height};
}

void Copy(const Picture::Pixel* pixels, int rowLength, const SDL_Surface& surface, const SDL_Rect& to)
{
	SDL_ConvertPixels(to.w, to.h, SDL_PIXELFORMAT_ARGB8888, pixels, rowLength * 4, surface.format->format,
	    static_cast<char*>(surface.pixels) + to.y * surface.pitch + to.x * surface.format->BytesPerPixel,
	    surface.pitch);
}

} // namespace

void Screen::SetResolution(int width, int height)
{
	constexpr int least = 100, most = 8192;
	if (std::min(width, height) < least || std::max(width, height) > most)
		return;
	if (opened.window)
		SDL_SetWindowSize(opened.window, width, height);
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
	const Vec2 pixel = place * Vec2{static_cast<float>(opened.whole.right), static_cast<float>(opened.whole.bottom)};
	return {pixel.x - static_cast<float>(opened.game.left), static_cast<float>(opened.game.bottom) - pixel.y};
}

Vec2 Screen::FromMouse(int x, int y)
{
	int width = 1, height = 1;
	SDL_GetWindowSize(opened.window, &width, &height);
	return FromWindow(
	    {static_cast<float>(x) / static_cast<float>(width), static_cast<float>(y) / static_cast<float>(height)});
}

void Screen::WriteAt(const Box& place)
{
	if (!opened.window)
		return;
	// Windows count in their own units, from the top.
	int width = 0;
	SDL_GetWindowSize(opened.window, &width, nullptr);
	const auto units = [&](float pixels) {
		return static_cast<int>(pixels * static_cast<float>(width) / static_cast<float>(opened.whole.right));
	};
	const SDL_Rect rect{units(static_cast<float>(opened.game.left) + place.from.x),
	    units(static_cast<float>(opened.game.bottom) - place.to.y), units(place.Size().x), units(place.Size().y)};
	SDL_SetTextInputRect(&rect);
}

bool Screen::HasDisplay()
{
	// The desktop keeps its shadows, and may darken the display.
	SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
	SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
	// Wayland doesn't tell whether the window is seen, so X comes first. $SDL_VIDEODRIVER goes before that.
	SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,wayland");
	return SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
}

Screen::Screen(const std::string& title, int width, int height)
    : window(nullptr, SDL_DestroyWindow), surround(std::make_unique<Surround>())
{
	auto need = [](bool done) {
		if (!done)
			throw std::runtime_error(std::string("The game cannot open a window: ") + SDL_GetError());
	};
	if (!HasDisplay())
		throw std::runtime_error("There is no display here on which the game could open its window.");
	// By this name the desktop knows who keeps the display awake, and who makes the sound.
	SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());
	SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
	// While a button held the mouse, the end of a touch would never come.
	SDL_SetHint(SDL_HINT_MOUSE_AUTO_CAPTURE, "0");
	// Who comes back from another window means what they click.
	SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
	if (width <= 0 || height <= 0) {
		SDL_Rect display{};
		need(SDL_GetDisplayUsableBounds(0, &display) == 0);
		width = FittingSize(display).x;
		height = FittingSize(display).y;
	}
	window.reset(SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
	    SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI));
	need(window.get());
	SDL_SetWindowMinimumSize(window.get(), std::min(LeastWidth, width), std::min(LeastHeight, height));
	// Through OpenGL, frames are shown in step with the display. But it costs 25 times as much where the processor has
	// to play the graphics card. Other displays than X know no shorter way.
	SDL_SetHint(SDL_HINT_RENDER_VSYNC, "1");
	if (std::string_view(SDL_GetCurrentVideoDriver()) == "x11")
		SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, HasGraphicsCard() ? "1" : "0");
	need(SDL_GetWindowSurface(window.get()));
	TakeMemory();
	opened.window = window.get();
	opened.desk = Desk();
	FollowWindow();
}

void Screen::TakeMemory()
{
#ifdef __GLIBC__
	constexpr std::size_t stock = 48 << 20;
	// Nothing is given back when it is freed.
	mallopt(M_MMAP_MAX, 0);
	mallopt(M_TRIM_THRESHOLD, INT_MAX);
	std::thread([memory = std::malloc(stock)] {
		explicit_bzero(memory, stock);
		std::free(memory);
	}).detach();
#endif
}

Screen::~Screen()
{
	opened = {};
}

void Screen::SetIcon(const Picture& icon)
{
	SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Picture::Pixel*>(icon.Row(0)), icon.Width(),
	    icon.Height(), 32, icon.Width() * 4, SDL_PIXELFORMAT_ARGB8888);
	SDL_SetWindowIcon(window.get(), surface);
	SDL_FreeSurface(surface);
}

void Screen::StayInSight()
{
	// Nothing tells when a display becomes smaller.
	if (SDL_GetTicks64() < opened.nextLook)
		return;
	opened.nextLook = SDL_GetTicks64() + 1000;
	const SDL_Rect desk = Desk();
	SDL_Rect room{}, place{}, both{};
	SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window.get()), &room);
	if (SDL_RectEquals(&desk, &opened.desk) || SDL_RectEmpty(&room))
		return;
	opened.desk = desk;
	SDL_GetWindowPosition(window.get(), &place.x, &place.y);
	SDL_GetWindowSize(window.get(), &place.w, &place.h);
	SDL_UnionRect(&place, &room, &both);
	// The desktop itself sees to a maximized window.
	if (SDL_RectEquals(&both, &room) || SDL_GetWindowFlags(window.get()) & SDL_WINDOW_MAXIMIZED)
		return;
	const SDL_Point fitting = FittingSize(room);
	const int width = std::min(place.w, fitting.x), height = std::min(place.h, fitting.y);
	SDL_SetWindowSize(window.get(), width, height);
	SDL_SetWindowPosition(window.get(), room.x + (room.w - width) / 2, room.y + (room.h - height) / 2);
}

void Screen::FollowWindow()
{
	StayInSight();
	const SDL_Surface* surface = SDL_GetWindowSurface(window.get());
	const Area whole{0, 0, surface ? std::max(surface->w, 1) : 1, surface ? std::max(surface->h, 1) : 1};
	if (whole == opened.whole)
		return;
	opened.whole = whole;
	opened.game = UprightArea(whole.right, whole.bottom);
	painter = std::make_unique<Painter>(opened.game.Width(), opened.game.Height());
	painter->isLive = true;
	SetSize(painter->Width(), painter->Height());
	stale = true;
}

void Screen::Present()
{
	std::vector<Area> changes = painter->Finish();
	const Picture& frame = painter->Frame();
	const Area& game = opened.game;
	const SDL_Surface* surface = SDL_GetWindowSurface(window.get());
	// The window may have got another size meanwhile; the next frame has it too. And where the last display has gone,
	// SDL would crash on Wayland.
	if (!surface || Area{0, 0, surface->w, surface->h} != opened.whole || SDL_GetNumVideoDisplays() < 1) {
		stale = true;
		return;
	}
	if (stale)
		changes.assign(1, {0, 0, frame.Width(), frame.Height()});
	std::vector<SDL_Rect> parts;
	for (const Area& part : changes) {
		parts.push_back({game.left + part.left, game.top + part.top, part.Width(), part.Height()});
		Copy(frame.Row(part.top) + part.left, frame.Width(), *surface, parts.back());
	}
	if (game != opened.whole && (surround->Follow(frame) || stale)) {
		PaintSurround(*surface);
		parts.assign(1, {0, 0, surface->w, surface->h});
	}
	stale = false;
	if (!parts.empty())
		SDL_UpdateWindowSurfaceRects(window.get(), parts.data(), static_cast<int>(parts.size()));
}

void Screen::PaintSurround(const SDL_Surface& surface) const
{
	const Area& game = opened.game;
	const int width = surface.w;
	std::vector<Picture::Pixel> row(static_cast<std::size_t>(width));
	for (int y = 0; y < surface.h; y++) {
		surround->Paint(row.data(), y, width, game);
		if (y < game.top || y >= game.bottom) {
			Copy(row.data(), width, surface, {0, y, width, 1});
		} else {
			Copy(row.data(), width, surface, {0, y, game.left, 1});
			Copy(row.data() + game.right, width, surface, {game.right, y, width - game.right, 1});
		}
	}
}
