#pragma once

// What the player looks at: an upright area in the middle of a window, or just its size when nothing is shown. The
// scene is painted in memory, and what has changed is copied into the window. No graphics card is needed.

#include "engine/draw/Painter.h"

#include <memory>
#include <string>

class Surround;
struct SDL_Surface;
struct SDL_Window;

class Screen
{
public:
	// Of the upright area, in pixels. Without a window it is that of a small phone, or what a test has chosen.
	static Vec2 Size();
	static void SetSize(int width, int height);
	// The same for the window, if there is one. A size that no display has is ignored.
	static void SetResolution(int width, int height);
	// The largest part of a window that has the shape of a phone or tablet, from 9:20 to 3:4.
	static Area UprightArea(int width, int height);
	// From a place in the window (0 to 1, from its top left) to pixels from the lower left corner of the area.
	static Vec2 FromWindow(Vec2 place);
	// The same for the mouse, whose places are counted in the window's own units.
	static Vec2 FromMouse(int x, int y);
	// Where the player writes, in such pixels: an input method shows there what it offers.
	static void WriteAt(const Box& place);
	// Whether anybody could see a window. To be asked before the first one opens.
	static bool HasDisplay();
	// Memory that the system hands out for the first time can cost more than all that is painted into it. So a game
	// that is watched takes a stock while it starts: returns at once, another thread fetches it, and the heap keeps it.
	static void TakeMemory();

	// Without a size the window is as large as fits the display comfortably. Throws std::runtime_error, with a sentence
	// for the player, if there is no display.
	Screen(const std::string& title, int width = 0, int height = 0);
	~Screen();

	void SetIcon(const Picture& icon);
	// At the start of a frame: the player may have changed the window's size, or the display's.
	void FollowWindow();
	Painter& GetPainter() { return *painter; }
	// Shows what the painter has drawn.
	void Present();
	// The next Present shows everything again, as after the window was hidden.
	void Refresh() { stale = true; }

private:
	void StayInSight();
	void PaintSurround(const SDL_Surface& surface) const;

	std::unique_ptr<SDL_Window, void (*)(SDL_Window*)> window;
	std::unique_ptr<Painter> painter;
	std::unique_ptr<Surround> surround;
	bool stale = true;
};
