// Starts the game in its first scene. Options are for tests and tools:
//
//	--home folder       where the player's state is kept; a game that plays by itself keeps none without it
//	--scene Splash      the template under Scenes/ to begin with
//	--level 3           straight into that level
//	--size 540x960      of the window
//	--script file       plays the game by itself (see engine/run/Script.h)
//	--shots folder      where the script's pictures go
//	--headless          without a window and as fast as it can
//	--hurry             the same in a window
//	--frames 600        ends after so many
//	--seed 7            the same chance every time

#include "catalogue/LevelFactory.h"
#include "engine/core/Random.h"
#include "engine/run/Runner.h"
#include "platform/Device.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <memory>
#include <random>
#include <stdexcept>
#include <string>

namespace {

struct Arguments
{
	Runner::Options runner;
	std::string home;
	std::string scene = "Splash";
	int frames = -1;
	std::uint64_t seed = std::random_device()();
};

template <class T>
T Number(std::string_view text)
{
	T number{};
	const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
	if (error != std::errc() || end != text.data() + text.size())
		throw std::runtime_error("\"" + std::string(text) + "\" is not a number");
	return number;
}

Arguments Read(int count, char** words)
{
	Arguments arguments;
	for (int i = 1; i < count; i++) {
		const std::string word = words[i];
		const auto value = [&]() -> std::string {
			if (++i >= count)
				throw std::runtime_error(word + " wants something behind it");
			return words[i];
		};
		if (word == "--home") {
			arguments.home = value();
		} else if (word == "--scene") {
			arguments.scene = value();
		} else if (word == "--level") {
			arguments.scene = "PlayNew";
			LevelFactory::CurrentLevel = Number<int>(value());
		} else if (word == "--size") {
			const std::string size = value();
			const auto cross = std::min(size.find('x'), size.size());
			arguments.runner.width = Number<int>(size.substr(0, cross));
			arguments.runner.height = Number<int>(size.substr(std::min(cross + 1, size.size())));
			if (arguments.runner.width < 1 || arguments.runner.height < 1)
				throw std::runtime_error("A window of " + size + " cannot be seen");
		} else if (word == "--script") {
			arguments.runner.script = value();
		} else if (word == "--shots") {
			arguments.runner.shots = value();
		} else if (word == "--headless") {
			arguments.runner.headless = true;
		} else if (word == "--hurry") {
			arguments.runner.hurries = true;
		} else if (word == "--frames") {
			arguments.frames = Number<int>(value());
		} else if (word == "--seed") {
			arguments.seed = Number<std::uint64_t>(value());
		} else {
			throw std::runtime_error("There is no option " + word);
		}
	}
	return arguments;
}

std::unique_ptr<Device> Home(const Arguments& arguments)
{
	const bool playsByItself = arguments.runner.headless || !arguments.runner.script.empty();
	if (!arguments.home.empty() || playsByItself)
		return std::make_unique<Device>(arguments.home);
	return Device::OfThisMachine();
}

} // namespace

int main(int count, char** words)
{
	try {
		const Arguments arguments = Read(count, words);
		Random::Seed(arguments.seed);
		Device::Use(Home(arguments));
		bool failed = false;
		{
			Runner runner(arguments.runner);
			runner.world.At(World::Phase::Input, [] { Device::Get().Frame(); });
			runner.world.LoadScene(arguments.scene);
			runner.Run(arguments.frames);
			// Left in whatever way, the game ends in good order.
			runner.world.Quit();
			failed = runner.script.HasFailed();
		}
		Device::Get().preferences.Flush();
		return failed ? 1 : 0;
	} catch (const std::exception& error) {
		std::fprintf(stderr, "%s\n", error.what());
		return 1;
	}
}
