#pragma once

// What the player looks at: a window, or just its size when nothing is shown. The scene is painted in memory, and what
// has changed is copied into the window. No graphics card is needed, and none would be quicker.

#include "engine/draw/Painter.h"

#include <memory>
#include <string>

struct SDL_Window;

class Screen
{
public:
	// In pixels. Without a window it is that of a small phone, or what a test has chosen.
	static Vec2 Size();
	static void SetSize(int width, int height);
	// The same for the window, if there is one. A size that no display has is ignored.
	static void SetResolution(int width, int height);

	// Throws std::runtime_error, with a sentence for the player, if there is no display.
	Screen(const std::string& title, int width, int height);
	~Screen();

	// As large as the window is now.
	Painter& GetPainter();
	// Shows what the painter has drawn.
	void Present();
	// The next Present shows everything again, as after the window was hidden.
	void Refresh() { stale = true; }

private:
	struct Close
	{
		void operator()(SDL_Window* window) const;
	};
	std::unique_ptr<SDL_Window, Close> window;
	std::unique_ptr<Painter> painter;
	bool stale = true;
};
