// Prints the time from the start of the program to the first picture of the start scene in a window.

#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/Screen.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <string>
#include <sys/wait.h>
#include <unistd.h>

namespace {

// The steady clock is the machine's own and not the process's, so a time taken before the exec can
// be compared in the new process. One tick counts as a nanosecond here.
long long Now()
{
	return std::chrono::steady_clock::now().time_since_epoch().count();
}

int ShowFirstPicture(long long started)
{
	World world;
	Screen screen("Glimmerway", 540, 960);
	world.LoadScene("Splash");
	world.Frame();
	SceneView().Draw(screen.GetPainter());
	screen.Present();
	std::printf("first_picture_s %.3f\n", static_cast<double>(Now() - started) / 1e9);
	// A scene without any root objects turns into exit code 1, which the parent passes on.
	return world.Roots().empty();
}

} // namespace

int main(int count, char** arguments)
{
	if (count == 3 && std::string(arguments[1]) == "--started")
		return ShowFirstPicture(std::atoll(arguments[2]));
	if (!std::getenv("DISPLAY"))
		setenv("SDL_VIDEODRIVER", "dummy", 0);
	const pid_t child = fork();
	if (child == 0) {
		execl("/proc/self/exe", arguments[0], "--started", std::to_string(Now()).c_str(), nullptr);
		// Reached only if execl fails; status 1 then tells the parent.
		_exit(1);
	}
	int status = 1;
	waitpid(child, &status, 0);
	return status != 0;
}
