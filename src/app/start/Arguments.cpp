/*
 * Turns the words of the command line into an Arguments, or throws a sentence about the first
 * thing that is wrong. Read goes through the words once, from left to right, and only fills in
 * fields; what depends on several options together is settled after the loop, so their order does
 * not matter there. Nothing is carried out here: --set, --date and --level are merely kept for
 * whoever starts the game.
 */
#include "app/start/Arguments.h"

#include "engine/core/Number.h"
#include "platform/Device.h"

#include <stdexcept>

// A raw string ends at the first closing bracket followed by a double quote, so the text may hold
// either one, but not the two in that order.
static constexpr const char* Help =
    R"(Glimmerway, a match-three puzzle game. It needs no options; these are for tests and tools:

  --home folder      where the player's state is kept; a game that plays by itself keeps none without it
  --scene Splash     the template under Scenes/ to begin with
  --level 3          straight into that level
  --size 540x960     of the window
  --script file      plays the game by itself (see src/engine/run/Script.h)
  --date 2024-12-24  sets the calendar of a game that plays by itself; a time of day may follow
  --set key=value    stores a whole number or a text before such a game starts, as in opened_level=200;
                     digits between double quotes are a text
  --shots folder     where the script's pictures go
  --headless         without a window and as fast as it can
  --hurry            the same in a window
  --frames 600       ends after so many
  --seed 7           the same chance every time
  --version, --help

Without a display the game can be watched by pictures. A script has a step a line: `wait 300`, `tap 270 335`,
`wait 300`, `shot lesson` and `quit` agree to the first question and show what comes then.
  ./play --headless --script steps.txt --shots pictures

The copies of players who have signed in lie beside the home folder, in <folder>-cloud. Homes that are started with the
same GLIMMERWAY_CLOUD=<folder> share theirs.
)";

static DateTime Date(const std::string& text)
{
	if (const std::optional<DateTime> date = DateTime::ParseAny(text))
		return *date;
	throw std::runtime_error(text + " is not a date");
}

// "540x960"
static void SetSize(Runner::Options& runner, const std::string& size)
{
	// For "540x960" the cross is at 3, which leaves "540" before it and "960" from 4 on.
	const std::size_t cross = size.find('x');
	runner.width = NumberOf(size.substr(0, cross));
	runner.height = NumberOf(cross == size.npos ? "" : size.substr(cross + 1));
	// Zero is refused here because Read uses 0 by 0 for a window that fits the display.
	if (runner.width < 1 || runner.height < 1)
		throw std::runtime_error("A window of " + size + " cannot be seen");
}

Arguments Arguments::Read(int count, char** words)
{
	Arguments arguments;
	// Kept until all words are read, because the size without this option depends on --script and
	// --headless, which may come later.
	std::string size;
	for (int i = 1; i < count; i++) {
		const std::string option = words[i];
		const auto value = [&]() -> std::string {
			// Moves the loop's own counter on, so that the value is not taken for an option in the
			// next round.
			if (++i >= count)
				throw std::runtime_error(option + " wants something behind it");
			return words[i];
		};
		if (option == "--home") {
			arguments.home = value();
		} else if (option == "--scene") {
			arguments.scene = value();
		} else if (option == "--level") {
			// A --scene that comes after this replaces the scene, but the level stays set.
			arguments.scene = "PlayNew";
			arguments.level = NumberOf(value());
		} else if (option == "--size") {
			size = value();
		} else if (option == "--script") {
			arguments.runner.script = value();
		} else if (option == "--shots") {
			arguments.runner.shots = value();
		} else if (option == "--headless") {
			arguments.runner.headless = true;
		} else if (option == "--hurry") {
			arguments.runner.hurries = true;
		} else if (option == "--frames") {
			arguments.frames = NumberOf(value());
		} else if (option == "--seed") {
			arguments.seed = NumberOf<std::uint64_t>(value());
		} else if (option == "--date") {
			arguments.date = Date(value());
		} else if (option == "--set") {
			arguments.values.push_back(value());
		} else if (option == "--help") {
			// Reading goes on, so a wrong option further on still throws, and of --help and
			// --version the later one is answered.
			arguments.answer = Help;
		} else if (option == "--version") {
			arguments.answer = "Glimmerway " + Device::Get().version + "\n";
		} else {
			throw std::runtime_error("There is no option " + option + "; --help lists them");
		}
	}
	// Scripts count in the pixels of a small phone; a player gets what fits the display.
	if (!size.empty())
		SetSize(arguments.runner, size);
	else if (!arguments.PlaysByItself())
		arguments.runner.width = arguments.runner.height = 0;

	// Only --script and --headless count as playing by itself; --hurry alone does not.
	if ((arguments.date || !arguments.values.empty()) && !arguments.PlaysByItself())
		throw std::runtime_error("--date and --set are for a game that plays by itself: add --script or --headless");
	// Frames begin at -1, which means no limit, so even --frames 0 counts as an end.
	const bool ends = !arguments.runner.script.empty() || arguments.frames >= 0 || !arguments.answer.empty();
	if (arguments.runner.headless && !ends)
		throw std::runtime_error("Nobody would see this game: add --script or --frames to --headless");
	return arguments;
}
