/*
 * Drives the program frame by frame: a frame takes the window's events, steps the world by a
 * chosen length of time, saves the pictures asked for in that step, and sleeps until the next is
 * due. Drawing is not called from the frame itself: it hangs in the world's Draw phase, and only
 * if a window was opened. The screen pointer thus doubles as the sign that there is a window, and
 * the hidden flag decides whether events are waited for or merely polled.
 */
#include "engine/run/Runner.h"

#include "engine/core/Log.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/Screen.h"
#include "engine/sound/Audio.h"
#include "engine/ui/Input.h"

#include <filesystem>
#include <SDL.h>
#include <thread>
#include <utility>

namespace {

int frameRate = 60;
int captureRate = 0;

// SDL gives a refresh rate of 0 when it does not know it. That and a failed query both become 60,
// so the result can be divided by.
int DisplayRate()
{
	SDL_DisplayMode mode;
	return SDL_GetCurrentDisplayMode(0, &mode) == 0 && mode.refresh_rate > 0 ? mode.refresh_rate : 60;
}

} // namespace

void Runner::SetFrameRate(int rate)
{
	frameRate = rate;
}

void Runner::SetCaptureRate(int rate)
{
	captureRate = rate;
}

Runner::Runner(Options wanted) : options(std::move(wanted))
{
	if (options.headless) {
		const Area area = Screen::UprightArea(options.width, options.height);
		Screen::SetSize(area.Width(), area.Height());
	} else {
		OpenWindow();
		Audio::Enable(true);
	}
	if (!options.script.empty()) {
		script = Script::FromFile(options.script);
		script.Play();
	}
	// Must come after the script is assigned, which replaces its steps and the taker stored with
	// them. Names are only collected here; SaveShots takes the pictures after the world's step.
	script.OnShot([this](const std::string& name) { wantedShots.push_back(name); });
	lastFrame = nextFrame = Clock::now();
}

void Runner::OpenWindow()
{
	screen = std::make_unique<Screen>(options.title, options.width, options.height);
	if (const Picture* icon = Sprite(options.icon).Pixels())
		screen->SetIcon(*icon);
	view = std::make_unique<SceneView>();
	world.At(World::Phase::Draw, [this] {
		view->Draw(screen->GetPainter());
		screen->Present();
	});
}

Runner::~Runner()
{
	Audio::Enable(false);
}

void Runner::Run(int frames)
{
	for (int i = 0; i != frames && !world.HasQuit(); i++) {
		Frame();
		// Without a script this holds at once, so a headless run with no limit then ends after a
		// single frame.
		if (frames < 0 && options.headless && script.IsOver())
			world.Quit();
	}
}

void Runner::Frame()
{
	if (screen) {
		TakeEvents();
		// The window was closed between two frames.
		if (world.HasQuit())
			return;
		// The game learns of a new size before its step, so that it never draws for the old one.
		screen->FollowWindow();
	}
	world.Frame(SecondsSinceLast());
	SaveShots();
	if (script.HasFailed())
		world.Quit();
	if (screen && !options.hurries)
		WaitForNextFrame();
}

float Runner::SecondsSinceLast()
{
	if (captureRate > 0)
		return 1 / static_cast<float>(captureRate);
	// Only a window that neither hurries nor plays a script is measured by the clock; elsewhere
	// equal steps keep one run like the next.
	if (!screen || options.hurries || !options.script.empty())
		return World::UsualFrame;
	const Clock::time_point before = lastFrame;
	lastFrame = Clock::now();
	return std::chrono::duration<float>(lastFrame - before).count();
}

void Runner::TakeEvents()
{
	// While the window is hidden the wait blocks, so the loop goes on until an event shows it
	// again or quits. Polling then empties the queue.
	SDL_Event event;
	// A game that nobody sees stands still, unless it plays by itself.
	while (!world.HasQuit() && (hidden && options.script.empty() ? SDL_WaitEvent(&event) : SDL_PollEvent(&event))) {
		// While a script plays, whoever sits there only watches.
		if (script.IsOver())
			Input::Take(event);
		Take(event);
	}
}

void Runner::Take(const SDL_Event& event)
{
	// Other events have no window part, so its field is read only for window events. NONE matches
	// no case below.
	const int change = event.type == SDL_WINDOWEVENT ? int{event.window.event} : int{SDL_WINDOWEVENT_NONE};
	// Wayland tells only which window is in use, not whether the others are seen.
	const bool onWayland = std::string_view(SDL_GetCurrentVideoDriver()) == "wayland";
	if (event.type == SDL_QUIT)
		world.Quit();
	else if (event.type == SDL_APP_DIDENTERBACKGROUND || change == SDL_WINDOWEVENT_HIDDEN ||
	    change == SDL_WINDOWEVENT_MINIMIZED || (onWayland && change == SDL_WINDOWEVENT_FOCUS_LOST))
		Hide(true);
	else if (event.type == SDL_APP_WILLENTERFOREGROUND || change == SDL_WINDOWEVENT_SHOWN ||
	    change == SDL_WINDOWEVENT_RESTORED || (onWayland && change == SDL_WINDOWEVENT_FOCUS_GAINED))
		Hide(false);
	else if (change == SDL_WINDOWEVENT_EXPOSED)
		screen->Refresh();

	// The display goes dark only where nobody plays.
	if (change == SDL_WINDOWEVENT_FOCUS_GAINED)
		SDL_DisableScreenSaver();
	else if (change == SDL_WINDOWEVENT_FOCUS_LOST)
		SDL_EnableScreenSaver();
}

void Runner::Hide(bool nowHidden)
{
	// Several events may report the same change. A second Hide(true) would take the pause made
	// here for the game's own, and the sound would never come back.
	if (hidden == nowHidden)
		return;
	hidden = nowHidden;
	if (hidden)
		wasSilent = Audio::IsPaused();
	Audio::Pause(hidden || wasSilent);
	world.Pause(hidden);
	screen->Refresh();
	// Otherwise the first frame after the return would count all the hidden time in its step.
	lastFrame = nextFrame = Clock::now();
}

void Runner::SaveShots()
{
	for (const std::string& name : std::exchange(wantedShots, {})) {
		if (options.shots.empty())
			continue;
		std::filesystem::create_directories(options.shots);
		const std::string path = options.shots + "/" + name + ".png";
		if (!SceneView::Take().SavePng(path))
			Log::Error("The picture " + path + " cannot be written");
	}
}

void Runner::WaitForNextFrame()
{
	const int rate = frameRate > 0 ? frameRate : DisplayRate();
	// Counted from the last due time, not from now, so a sleep that ends a little late shortens
	// the next one instead of adding up. At 60 a second a frame is 16666666 ns.
	nextFrame += std::chrono::nanoseconds(1000000000 / rate);
	const Clock::time_point now = Clock::now();
	// After a slow frame the next ones are not hurried.
	if (nextFrame < now)
		nextFrame = now;
	else
		std::this_thread::sleep_until(nextFrame);
}
