// The game in a real window on displays of several sizes, with a real pointer.

#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Layout.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Text.h"
#include "engine/run/Runner.h"
#include "engine/ui/Button.h"
#include "engine/ui/Input.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollArea.h"
#include "platform/Device.h"

#include <csignal>
#include <fstream>
#include <gtest/gtest.h>
#include <SDL.h>
#include <sys/prctl.h>
#include <sys/wait.h>

// The leak sanitizer's hook for what it should ignore. Declared here so that its text can be
// handed to the game's own process.
extern "C" const char* __lsan_default_suppressions();

namespace {

// A display that nobody sees; windows open on it as long as it lives.
class Display
{
public:
	explicit Display(const std::string& size)
	{
		int ends[2];
		// The server chooses a free display number and writes it into the pipe when it is ready,
		// so reading it also waits for the start.
		EXPECT_EQ(pipe(ends), 0);
		server = fork();
		if (server == 0) {
			prctl(PR_SET_PDEATHSIG, SIGTERM); // nobody waits for the display of a test that crashed
			execlp("Xvfb", "Xvfb", "-displayfd", std::to_string(ends[1]).c_str(), "-screen", "0",
			    (size + "x24").c_str(), "-nolisten", "tcp", "-noreset", nullptr);
			_exit(1);
		}
		// With this end left open, a server that failed to start would leave the read below
		// waiting for ever.
		close(ends[1]);
		std::string name = ":";
		for (char digit = 0; read(ends[0], &digit, 1) == 1 && digit != '\n';)
			name += digit;
		close(ends[0]);
		setenv("DISPLAY", name.c_str(), 1);
	}
	~Display()
	{
		// SDL lets go of the display before the server dies, since Xlib ends a program whose
		// connection breaks.
		SDL_Quit();
		kill(server, SIGTERM);
		waitpid(server, nullptr, 0);
	}

private:
	pid_t server;
};

struct Desk
{
	const char* display;
	int height;
	// Width and height as xdotool takes them; empty for a window that keeps its size.
	const char* resize; // in the middle of the lesson
};

void PrintTo(const Desk& desk, std::ostream* out)
{
	*out << desk.display << " " << desk.resize;
}

class Window : public testing::TestWithParam<Desk>
{
protected:
	void Frames(int count) { runner.Run(count); }
	template <class Test>
	bool Until(Test&& test)
	{
		for (int frame = 0; frame < 900 && !test(); frame++)
			runner.Frame();
		// Asks once more after the last frame, so a test has to give the same answer twice in a
		// row.
		return test();
	}
	// What the display does takes real time, and frames here take none.
	void Xdotool(const std::string& words)
	{
		ASSERT_EQ(std::system(("xdotool " + words).c_str()), 0) << words;
		// Gives the display time to send its events, and the frames then take them in.
		SDL_Delay(30);
		Frames(3);
	}
	static SDL_Rect Frame()
	{
		SDL_Rect frame{};
		SDL_Window* window = nullptr;
		// Takes the window with the lowest number and does not return before there is one.
		for (Uint32 id = 1; !window; id++)
			window = SDL_GetWindowFromID(id);
		SDL_GetWindowSize(window, &frame.w, &frame.h);
		return frame;
	}
	// The game stands in the middle of its window.
	void PointAt(Vec2 cell)
	{
		const SDL_Rect frame = Frame();
		// Measured from the middle, so bars around the game do not matter. Pixels count upwards
		// and the window downwards: 50 right and 30 up in a window of 400x600 is the point 250,
		// 270.
		const Vec2 away = Input::ToPixel(cell) - Screen::Size() * 0.5f;
		Xdotool("search --name Glimmerway mousemove --window %1 " + std::to_string(frame.w / 2 + int(away.x)) + " " +
		    std::to_string(frame.h / 2 - int(away.y)));
	}
	static Object* MakeCanvas()
	{
		Object::Make("Camera")->Add<Camera>();
		Object* canvas = Object::Make("Canvas");
		canvas->Add<Canvas>();
		return canvas;
	}
	static Object* MakeField(Object* parent, Vec2 size)
	{
		Object* field = Object::Make("Field", parent);
		field->Add<Layout>()->size = size;
		field->Add<Image>();
		return field;
	}

	// Declared first, because the runner needs a display to open its window on, and destroyed
	// last.
	Display display{GetParam().display};
	TestDevice device;
	Runner runner{{.width = 0, .height = 0, .hurries = true}};
};

TEST_P(Window, FitsTheDisplayAndASlowDragWinsTheFirstLesson)
{
	// On a display 768 high, the window has to be between 577 and 767 high.
	EXPECT_LT(Frame().h, GetParam().height);
	EXPECT_GT(Frame().h, GetParam().height * 3 / 4);
	LevelFactory::CurrentLevel = 1;
	runner.world.LoadScene("PlayNew");
	ASSERT_TRUE(Until([] { return Object::Find("Finger/Hand"); }));
	if (*GetParam().resize) {
		// Waits for the size to change, as the game learns of it only some frames after the
		// display.
		const Vec2 before = Screen::Size();
		Xdotool(std::string("search --name Glimmerway windowmove %1 0 0 windowsize --sync %1 ") + GetParam().resize);
		ASSERT_TRUE(Until([&] { return Screen::Size() != before; }));
		// A window of 1300x700 would be 1.86 times as wide as high, and 300x1000 only 0.3. The
		// game keeps within these limits and leaves the rest of the window empty.
		EXPECT_LE(Screen::Size().x / Screen::Size().y, 0.75f);
		EXPECT_GE(Screen::Size().x / Screen::Size().y, 0.45f);
	}
	EXPECT_GT(Input::ToPixel({-0.5f, 0}).x, 0) << "the board is cut off";

	const int moves = MainGamePlay::current->MovesLeft;
	PointAt({5, 3});
	Xdotool("mousedown 1");
	// Held for 120 frames and then moved by a fifth of a cell, which must not count as a move yet.
	// At 4.45 it is more than half a cell, and one move is spent.
	Frames(120);
	PointAt({4.8f, 3});
	Frames(30);
	EXPECT_EQ(MainGamePlay::current->MovesLeft, moves);
	PointAt({4.45f, 3});
	Xdotool("mouseup 1");
	EXPECT_TRUE(Until([] { return !Object::Find("LeadFactory(Clone)"); }));
	EXPECT_EQ(MainGamePlay::current->MovesLeft, moves - 1);
}

class Keyboard : public Window
{
protected:
	// The window and its runner belong to the base class, so they are there before the field is
	// made.
	Keyboard()
	{
		Object* line = MakeField(MakeCanvas(), {600, 100});
		field = line->Add<InputField>();
		field->label = Object::Make("Label", line)->Add<Text>();
	}
	InputField* field;
};

TEST_P(Keyboard, WritesANameAndGoesBack)
{
	Frames(3);
	PointAt({0, 0});
	Xdotool("search --name Glimmerway windowfocus --sync %1");
	Xdotool("click 1");
	ASSERT_TRUE(Until([&] { return field->IsEditing(); }));
	// Typed and corrected to "Mira", then cut, which leaves it on the clipboard. The next keys put
	// it behind an "o" twice, once by each shortcut.
	Xdotool("key M i r x BackSpace a ctrl+a ctrl+x");
	EXPECT_EQ(field->text, "");
	Xdotool("key o ctrl+v shift+Insert Return");
	EXPECT_TRUE(Until([&] { return !field->IsEditing(); }));
	EXPECT_EQ(field->text, "oMiraMira");
	// Not through Xdotool(), whose three frames could pass over the one in which the key is new.
	// Until() looks before each frame.
	ASSERT_EQ(std::system("xdotool key Escape sleep 0.05"), 0);
	EXPECT_TRUE(Until(Input::BackPressed));
}

class Mouse : public Window
{};

// As an icon lies above the map.
TEST_P(Mouse, MovesAListThroughAButtonAboveItAndOutOfTheWindow)
{
	Object* canvas = MakeCanvas();
	auto* list = MakeField(canvas, {1000, 1000})->Add<ScrollArea>();
	list->content = MakeField(list->object, {1000, 9000});
	// Begins away from both ends, so the list can move either way.
	list->SetOffset({0, 4000});
	int taps = 0;
	// Made after the list, so it lies above it in the middle, where the pointer goes.
	MakeField(canvas, {200, 200})->Add<Button>()->OnClick.Listen([&taps](const Argument&) { taps++; });
	Frames(20);

	PointAt({0, 0});
	// Button 5 is the wheel turned down, which raises the offset.
	Xdotool("click 5");
	Frames(20);
	const float wheeled = list->Offset().y;
	EXPECT_GT(wheeled, 4000);

	// Pressed on the button, but moving up 120 pixels turns it into a drag of the list.
	Xdotool("mousedown 1");
	Xdotool("mousemove_relative -- 0 -20");
	Xdotool("mousemove_relative -- 0 -100");
	EXPECT_GT(list->Offset().y, wheeled + 200);
	// Outside the window, at half the height of the display, about where the drag began. The list
	// has to follow the pointer even there, and so come back.
	Xdotool("mousemove 1 300");
	Frames(30);
	Xdotool("mouseup 1");
	Frames(30);
	EXPECT_NEAR(list->Offset().y, wheeled, 100) << "the pointer left it as high as it took it";
	EXPECT_EQ(taps, 0);

	// Who comes back from another window by a click means that click.
	SDL_Window* other = SDL_CreateWindow("Letters", 0, 0, 50, 50, 0);
	Xdotool("search --name Letters windowfocus --sync %1");
	PointAt({1, 0}); // a hand needs more than one step, and so does the newest SDL
	PointAt({0, 0});
	// Focus and click go out in one call, with no frame between them.
	Xdotool("search --name Glimmerway windowfocus %1 click 1");
	EXPECT_EQ(taps, 1);
	SDL_DestroyWindow(other);
}

TEST_P(Mouse, MayBeLetGoWhileTheGameIsAway)
{
	int taps = 0;
	MakeField(MakeCanvas(), {200, 200})->Add<Button>()->OnClick.Listen([&taps](const Argument&) { taps++; });
	Frames(20);
	PointAt({0, 0});
	Xdotool("search --name Glimmerway windowfocus --sync %1 mousedown 1");
	// The button is let go while the window is hidden, so the game may get no word of it. The
	// press must neither stay held nor count as a tap: only the click at the end does.
	Xdotool("search --name Glimmerway windowunmap --sync %1 mouseup 1 windowmap --sync %1 windowfocus --sync %1");
	Frames(20);
	Xdotool("click 1");
	EXPECT_EQ(taps, 1);
}

TEST_P(Keyboard, KeepsWhatAnInputMethodComposes)
{
	field->BeginEdit();
	const auto compose = [this](const char* text) {
		Input::Compose(text);
		Frames(2);
	};
	compose("ni");
	// Takes the place of "ni" and is not added to it. Until it is confirmed, only the label shows
	// it and the text stays empty.
	compose("你");
	EXPECT_EQ(field->text, "");
	EXPECT_TRUE(field->label->text.starts_with("你")) << field->label->text;
	// Ending the edit keeps what was still being composed.
	field->EndEdit();
	EXPECT_EQ(field->text, "你");
	EXPECT_EQ(field->label->text, "你");
	field->BeginEdit();
	compose("hao");
	// The line break comes before the word it confirms. The edit must not end until the word is
	// in, and "hao" must not be left behind.
	Input::Type("\n");
	Input::Type("好");
	compose("");
	EXPECT_FALSE(field->IsEditing());
	EXPECT_EQ(field->text, "你好") << "confirmed by the key that ends the line";
}

class Hands : public Window
{
protected:
	static void Touch(Uint32 what, int finger, Vec2 place)
	{
		// Places are parts of the window, from 0 to 1. The event waits in SDL's queue until the
		// next frame.
		SDL_Event event{.tfinger = {.type = what, .fingerId = finger, .x = place.x, .y = place.y}};
		SDL_PushEvent(&event);
	}
};

TEST_P(Hands, MayHoldTheTabletWhileAFingerTaps)
{
	// Made much wider than the game, so there is room beside it for a thumb.
	Xdotool(std::string("search --name Glimmerway windowmove %1 0 0 windowsize --sync %1 ") + GetParam().resize);
	int taps = 0;
	MakeField(MakeCanvas(), {600, 100})->Add<Button>()->OnClick.Listen([&taps](const Argument&) { taps++; });
	const auto tap = [this] {
		Frames(20);
		// Down and up arrive in the same frame, and that still has to be a tap.
		Touch(SDL_FINGERDOWN, 2, {0.5f, 0.5f});
		Touch(SDL_FINGERUP, 2, {0.5f, 0.5f});
		Frames(5);
	};
	// 26 pixels from the left edge, outside the game. It stays down to the end and must not be
	// counted as a touch.
	Touch(SDL_FINGERDOWN, 1, {0.02f, 0.5f});
	tap();
	EXPECT_EQ(taps, 1) << "beside the game";
	EXPECT_EQ(Input::Count(), 0);
	// On the game but below the button, and held as well, so the next tap is the second touch
	// there.
	Touch(SDL_FINGERDOWN, 3, {0.5f, 0.9f});
	tap();
	EXPECT_EQ(taps, 2) << "on it";

	// A captured mouse would keep the thumb's end from the game. Only the first click, which brings it to the front,
	// is.
	PointAt({0, 0});
	Xdotool("click 1");
	Xdotool("mousedown 1");
	// Without a window under the pointer there would be no flags to look at.
	ASSERT_TRUE(SDL_GetMouseFocus());
	EXPECT_FALSE(SDL_GetWindowFlags(SDL_GetMouseFocus()) & SDL_WINDOW_MOUSE_CAPTURE);
	Xdotool("mouseup 1");
	// Two taps by finger, one by click, and one by the press just let go.
	EXPECT_EQ(taps, 4);
}

// Each kind of test gets only the displays it needs. Hands has to have a size to change to, as its
// test always resizes.
INSTANTIATE_TEST_SUITE_P(Desks, Hands, testing::Values(Desk{"1366x768", 768, "1300 700"}));
INSTANTIATE_TEST_SUITE_P(Desks, Mouse, testing::Values(Desk{"800x600", 600, ""}));
INSTANTIATE_TEST_SUITE_P(Desks, Keyboard, testing::Values(Desk{"800x600", 600, ""}));
INSTANTIATE_TEST_SUITE_P(Desks, Window,
    testing::Values(Desk{"1366x768", 768, ""}, Desk{"1366x768", 768, "1300 700"}, Desk{"1920x1080", 1080, "300 1000"}));

std::filesystem::path ProgramFile()
{
	return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "glimmerway";
}

// The game is a program of its own, so its leak checker has to be told as well what is not ours. It ends after three
// minutes: what has not come by then never will.
void PrepareGame(const std::filesystem::path& home)
{
	// An alarm outlasts exec, so it still ends the game that takes this process's place.
	alarm(180);
	std::filesystem::create_directories(home);
	// Written to a file because the game's program cannot call this function. The variable below
	// has to be set before exec, which passes it on.
	std::ofstream(home / "not-our-leaks") << __lsan_default_suppressions();
	setenv("LSAN_OPTIONS", ("suppressions=" + (home / "not-our-leaks").string()).c_str(), 1);
}

// On a busy machine anything takes its time, so this waits as long as the game lives.
template <class Test>
bool ComesWhileItLives(pid_t game, Test&& test)
{
	while (!test()) {
		// Gives 0 while the game runs. Once it has ended, this also collects it, and there is
		// nothing left to wait for.
		if (waitpid(game, nullptr, WNOHANG) != 0)
			return false;
		SDL_Delay(30);
	}
	return true;
}

bool HasWindow()
{
	// xdotool fails when it finds no such window.
	return std::system("xdotool search --name Glimmerway") == 0;
}

TEST(Program, CanBeClosedAsSoonAsItsWindowAppears)
{
	const Display display("800x600");
	const auto home = std::filesystem::temp_directory_path() / ("closed-" + std::to_string(getpid()));
	const pid_t game = fork();
	if (game == 0) {
		PrepareGame(home);
		execl(ProgramFile().c_str(), "glimmerway", "--home", home.c_str(), "--size", "270x480", nullptr);
		_exit(127);
	}
	ASSERT_TRUE(ComesWhileItLives(game, HasWindow));
	int status = -1;
	kill(game, SIGTERM);
	waitpid(game, &status, 0);
	// The whole status and not just the exit code: 0 means that the game took SIGTERM as a wish to
	// close and was not killed by it.
	EXPECT_EQ(status, 0);
	std::filesystem::remove_all(home);
}

// No option but its size: the player's own folder, language and browser.
TEST(Program, IsAtHomeOnItsMachine)
{
	namespace fs = std::filesystem;
	const Display display("800x600");
	const fs::path home = fs::temp_directory_path() / ("at-home-" + std::to_string(getpid()));
	fs::create_directories(home / "bin");
	// Stands in for the browser and writes down the address it is given. ~ is the test's folder,
	// as HOME is changed below.
	std::ofstream(home / "bin/xdg-open") << "#!/bin/sh\necho \"$1\" >~/opened\n";
	fs::permissions(home / "bin/xdg-open", fs::perms::owner_all);

	const pid_t game = fork();
	if (game == 0) {
		// These would come before HOME and LANG and lead to the tester's own folders and language.
		for (const char* name : {"GLIMMERWAY_DATA", "GLIMMERWAY_CLOUD", "XDG_DATA_HOME", "LC_ALL", "LC_MESSAGES"})
			unsetenv(name);
		PrepareGame(home);
		setenv("HOME", home.c_str(), 1);
		setenv("LANG", "pl_PL.UTF-8", 1);
		// Put in front, so this xdg-open is found before the machine's own.
		setenv("PATH", ((home / "bin").string() + ":" + std::getenv("PATH")).c_str(), 1);
		Device::OfThisMachine()->links->Open("https://example.com/privacy");
		wait(nullptr); // until the browser has it
		execl(ProgramFile().c_str(), "glimmerway", "--size", "270x480", nullptr);
		_exit(127);
	}
	const fs::path store = home / ".local/share/glimmerway/preferences.db";
	// The window may appear before the language is stored, so both are waited for before the game
	// is closed.
	ASSERT_TRUE(ComesWhileItLives(game, [&] { return HasWindow() && !StoreFile::Glance(store, "Language").empty(); }));
	int status = -1;
	kill(game, SIGTERM);
	waitpid(game, &status, 0);
	EXPECT_EQ(status, 0);
	std::string address;
	std::ifstream(home / "opened") >> address;
	EXPECT_TRUE(address.ends_with("/privacy")) << "the browser was asked for \"" << address << '"';
	// Chosen from LANG alone, as no option and no earlier store names a language.
	EXPECT_EQ(Preferences(store).GetText("Language"), "Polish");
	fs::remove_all(home);
}

} // namespace
