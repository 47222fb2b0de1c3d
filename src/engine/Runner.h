#pragma once

// Runs the game: opens the window, hands its events to Input, steps the World at the frame rate, draws and shows it.
// Headless it executes the same frames, 1/60 s each, as fast as it can. With a script every frame counts 1/60 s in a
// window too, so that both tell the same log.

#include "engine/Script.h"
#include "engine/World.h"

#include <memory>
#include <string>

class Screen;
class SceneView;

class Runner
{
public:
	struct Options
	{
		std::string title = "Glimmerway";
		int width = 540;
		int height = 960;
		bool headless = false;
		// One that plays the game; the game goes on after its end unless it says `quit`.
		std::string script;
		// Where the script's shots go, as PNG files.
		std::string shots;
	};

	// Throws std::runtime_error, with a sentence for the player, if no window can be opened.
	explicit Runner(Options options);
	~Runner();

	// Until the player or the game quits, or for so many frames.
	void Run(int frames = -1);
	void Frame();
	// Of what is shown now.
	bool SaveShot(const std::string& path);

	// Frames a second; 0 or less for as many as the screen shows.
	static void SetFrameRate(int rate);
	static int FrameRate();

	World world;
	Script script;

private:
	void TakeEvents();
	void Draw();
	void WaitForFrame();

	Options options;
	std::unique_ptr<Screen> screen;
	std::unique_ptr<SceneView> view;
	std::uint64_t lastFrame = 0;
	bool hidden = false;
};
