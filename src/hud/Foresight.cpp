#include "hud/Foresight.h"

#include "engine/core/Crew.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/sound/Audio.h"
#include "platform/Device.h"

#include <algorithm>
#include <csignal>
#include <fcntl.h>
#include <poll.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

// Only the thread that makes the copy goes on in it. If another one held a lock just then, nobody opens it there, and
// the copy ends by itself.
constexpr unsigned LongestPlay = 10; // real seconds
constexpr useconds_t HeadStart = 20'000;

[[noreturn]] void PlayAhead(int answer, const std::function<bool()>& isOver, const std::function<std::string()>& tell)
{
	alarm(LongestPlay);
	// A killed game asks no more, and as long as its copy lived its folder would be locked for the next start.
	prctl(PR_SET_PDEATHSIG, SIGKILL);
	// The original fetches much memory anew in its next frame, and both at once would take longer.
	usleep(HeadStart);
	Log::PrintLess();
	// What belongs to the player, and what makes sounds, is the original's.
	Audio::Abandon();
	Crew::Abandon();
	[[maybe_unused]] const Device* original = Device::Use(std::make_unique<Device>()).release();
	World::Current().PlayUnseen(isOver);
	const std::string text = tell();
	const bool isTold = write(answer, text.data(), text.size()) == std::ssize(text);
	_exit(isTold ? 0 : 1);
}

} // namespace

void Foresight::Begin(const std::function<bool()>& isOver, const std::function<std::string()>& tell)
{
	End();
	int ends[2];
	if (pipe2(ends, O_CLOEXEC) != 0)
		return;
	copy = fork();
	if (copy == 0)
		PlayAhead(ends[1], isOver, tell);
	close(ends[1]);
	answer = ends[0];
}

std::string Foresight::Take(int patience)
{
	pollfd end = {.fd = answer, .events = POLLIN};
	if (!IsOpen() || poll(&end, 1, patience) <= 0)
		return {};
	// So short a text comes in one piece.
	char text[128];
	const ssize_t length = read(answer, text, sizeof text);
	close(std::exchange(answer, -1));
	return {text, static_cast<std::size_t>(std::max<ssize_t>(length, 0))};
}

void Foresight::End()
{
	if (IsOpen())
		close(std::exchange(answer, -1));
	if (copy > 0) {
		kill(copy, SIGKILL);
		waitpid(std::exchange(copy, 0), nullptr, 0);
	}
}
