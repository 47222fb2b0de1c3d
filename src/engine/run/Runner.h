#pragma once

// Runs the game: opens the window, hands its events to Input, steps the World at the frame rate, draws and shows it.
// Headless it executes the same frames as fast as it can. With a script every frame counts 1/60 s in a window too, so
// that both write the same log.

#include "engine/core/World.h"
#include "engine/run/Script.h"

#include <chrono>
#include <memory>
#include <string>

union SDL_Event;
class Screen;
class SceneView;

class Runner
{
public:
	struct Options
	{
		std::string title = "Glimmerway";
		std::string icon; // a sprite
		// Of the window; 0 for one that fits the display.
		int width = 540;
		int height = 960;
		bool headless = false;
		// Does not wait between frames, which count 1/60 s each.
		bool hurries = false;
		// A file that plays the game. It goes on after the script's end, unless that says `quit` or could not go on.
		std::string script;
		// Where the script's pictures go, as PNG files.
		std::string shots;
	};

	// Throws std::runtime_error, with a sentence for the player, if no window can be opened.
	explicit Runner(Options options);
	~Runner();

	// Until the game is left, or for so many frames. A headless game ends with its script.
	void Run(int frames = -1);
	void Frame();

	// Frames a second; 0 or less for as many as the display shows.
	static void SetFrameRate(int rate);
	// While something is recorded, each frame counts as one of so many a second, however long it takes. 0 ends that.
	static void SetCaptureRate(int rate);

	World world;
	Script script;

private:
	void OpenWindow();
	void TakeEvents();
	void Take(const SDL_Event& event);
	float SecondsSinceLast();
	void Hide(bool nowHidden);
	void SaveShots();
	void WaitForNextFrame();

	using Clock = std::chrono::steady_clock;
	Options options;
	std::unique_ptr<Screen> screen;
	std::unique_ptr<SceneView> view;
	std::vector<std::string> wantedShots;
	Clock::time_point lastFrame;
	Clock::time_point nextFrame;
	bool hidden = false;
	bool wasSilent = false;
};
