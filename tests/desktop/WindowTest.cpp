// The game in a real window on displays of several sizes, with a real pointer.

#include "board/MainGamePlay.h"
#include "engine/draw/Screen.h"
#include "engine/run/Runner.h"
#include "engine/ui/Input.h"
#include "platform/Device.h"

#include <csignal>
#include <gtest/gtest.h>
#include <SDL.h>
#include <sys/wait.h>

namespace {

// A display that nobody sees; windows open on it as long as it lives.
class Display
{
public:
	explicit Display(const std::string& size)
	{
		int ends[2];
		EXPECT_EQ(pipe(ends), 0);
		server = fork();
		if (server == 0) {
			execlp("Xvfb", "Xvfb", "-displayfd", std::to_string(ends[1]).c_str(), "-screen", "0",
			    (size + "x24").c_str(), "-nolisten", "tcp", "-noreset", nullptr);
			_exit(1);
		}
		close(ends[1]);
		std::string name = ":";
		for (char digit = 0; read(ends[0], &digit, 1) == 1 && digit != '\n';)
			name += digit;
		close(ends[0]);
		setenv("DISPLAY", name.c_str(), 1);
	}
	~Display()
	{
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
		return test();
	}
	// What the display does takes real time, and frames here take none.
	void Xdotool(const std::string& words)
	{
		ASSERT_EQ(std::system(("xdotool " + words).c_str()), 0) << words;
		SDL_Delay(30);
		Frames(3);
	}
	static SDL_Rect Frame()
	{
		SDL_Rect frame{};
		SDL_Window* window = nullptr;
		for (Uint32 id = 1; !window; id++)
			window = SDL_GetWindowFromID(id);
		SDL_GetWindowSize(window, &frame.w, &frame.h);
		return frame;
	}
	// The game stands in the middle of its window.
	void PointAt(Vec2 cell)
	{
		const SDL_Rect frame = Frame();
		const Vec2 away = Input::ToPixel(cell) - Screen::Size() * 0.5f;
		Xdotool("search --name Glimmerway mousemove --window %1 " + std::to_string(frame.w / 2 + int(away.x)) + " " +
		    std::to_string(frame.h / 2 - int(away.y)));
	}

	Display display{GetParam().display};
	TestDevice device;
	Runner runner{{.width = 0, .height = 0, .hurries = true}};
};

TEST_P(Window, FitsTheDisplayAndASlowDragWinsTheFirstLesson)
{
	EXPECT_LT(Frame().h, GetParam().height);
	EXPECT_GT(Frame().h, GetParam().height * 3 / 4);
	runner.world.LoadScene("PlayNew");
	ASSERT_TRUE(Until([] { return Object::Find("Finger/Hand"); }));
	if (*GetParam().resize) {
		const Vec2 before = Screen::Size();
		Xdotool(std::string("search --name Glimmerway windowmove %1 0 0 windowsize --sync %1 ") + GetParam().resize);
		ASSERT_TRUE(Until([&] { return Screen::Size() != before; }));
		EXPECT_LE(Screen::Size().x / Screen::Size().y, 0.75f);
		EXPECT_GE(Screen::Size().x / Screen::Size().y, 0.45f);
	}
	EXPECT_GT(Input::ToPixel({-0.5f, 0}).x, 0) << "the board is cut off";

	const int moves = MainGamePlay::current->MovesLeft;
	PointAt({5, 3});
	Xdotool("mousedown 1");
	Frames(120);
	PointAt({4.8f, 3});
	Frames(30);
	EXPECT_EQ(MainGamePlay::current->MovesLeft, moves);
	PointAt({4.45f, 3});
	Xdotool("mouseup 1");
	EXPECT_TRUE(Until([] { return !Object::Find("LeadFactory(Clone)"); }));
	EXPECT_EQ(MainGamePlay::current->MovesLeft, moves - 1);
}

INSTANTIATE_TEST_SUITE_P(Desks, Window,
    testing::Values(Desk{"1366x768", 768, ""}, Desk{"1366x768", 768, "1300 700"}, Desk{"1920x1080", 1080, "300 1000"}));

} // namespace
