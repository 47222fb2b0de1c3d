// What every test program begins with.

#include "engine/core/Log.h"
#include "Errors.h"

#include <cstdlib>
#include <gmock/gmock.h>

namespace {

std::vector<std::string> errors;
int errorsTaken = 0;

class ErrorWatch : public testing::EmptyTestEventListener
{
	void OnTestStart(const testing::TestInfo&) override
	{
		TakeErrors();
		Log::Listen([](char severity, const std::string& text) {
			if (severity == 'E')
				errors.push_back(text);
		});
	}

	// The log's own count also knows of errors that came while a test listened in place of this.
	void OnTestEnd(const testing::TestInfo&) override
	{
		if (Log::ErrorCount() != errorsTaken)
			ADD_FAILURE() << "errors in the log: " << testing::PrintToString(errors);
		Log::Listen({});
	}
};

} // namespace

std::vector<std::string> TakeErrors()
{
	errorsTaken = Log::ErrorCount();
	return std::exchange(errors, {});
}

// What the leak checker finds in every test that opens a window, though it is not ours: the desktop's message bus keeps
// its connection for good, and SDL 3 the list of displays.
extern "C" const char* __lsan_default_suppressions()
{
	return "leak:libdbus\nleak:libSDL3";
}

int main(int count, char** words)
{
	// A player's own cloud is no place for the games of Ann and Bob.
	unsetenv("GLIMMERWAY_CLOUD");
	// Nobody hears what tests play, with or without a sound device.
	setenv("SDL_AUDIODRIVER", "dummy", 1);
	testing::InitGoogleMock(&count, words);
	testing::UnitTest::GetInstance()->listeners().Append(new ErrorWatch);
	return RUN_ALL_TESTS();
}
