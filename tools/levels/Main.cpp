// The level workshop: plays levels to rate them, and draws them. README.md says how to work with it.

#include "catalogue/LevelFactory.h"
#include "engine/core/Log.h"
#include "play/Verdict.h"
#include "Sheet.h"
#include "Workers.h"

#include <algorithm>
#include <cstdio>
#include <set>
#include <sstream>

namespace {

constexpr const char* Usage = R"(usage: levels <command> <levels> [<option>...]
	rate 61-100,250            plays them, and prints a line for each
	sheet 101-150 out.png      draws them into one picture
options:
	--games 100                rate: of the automatic player, for each level
	--seed 1                   rate: another seed plays other games
	--bare                     sheet: pieces that chance has dealt are mere dots
	--jobs 4                   cores to use; without it, all
)";

// What ReadCall makes of the command line. It takes any word as the command; main decides whether
// there is such a one.
struct Call
{
	std::string command;
	std::vector<LevelDesign> levels;
	std::string picture;
	int games = 100;
	std::uint64_t seed = 1;
	bool bare = false;
	Workers workers;
};

// "61-100,250"
std::vector<LevelDesign> ReadLevelNumbers(const std::string& text)
{
	// A set sorts the numbers and drops repeated ones: "63,61-62,61" gives 61, 62, 63.
	std::set<int> numbers;
	std::istringstream parts(text);
	for (std::string part; std::getline(parts, part, ',');) {
		int first = 0, last = 0;
		// The result tells the forms apart: 2 for "61-100", 1 for "250", where `last` is not used,
		// and less than 1 for a part that does not begin with a number.
		const int read = std::sscanf(part.c_str(), "%d-%d", &first, &last);
		if (read < 1)
			throw std::invalid_argument(Usage);
		for (int number = first; number <= (read == 2 ? last : first); number++)
			numbers.insert(number);
	}
	std::vector<LevelDesign> levels;
	for (const int number : numbers)
		levels.push_back(LevelFactory::GetLevel(number));
	return levels;
}

Call ReadCall(const std::vector<std::string>& words)
{
	if (words.size() < 2)
		throw std::invalid_argument(Usage);
	Call call{.command = words[0], .levels = ReadLevelNumbers(words[1])};
	for (std::size_t i = 2; i < words.size(); i++) {
		// Matches only if a value follows, and moves `i` on to that value. A name at the very end
		// falls through to the usage text, as does an unknown word.
		const auto option = [&](const char* name) { return words[i] == name && i + 1 < words.size() && ++i; };
		// A smaller count is raised: "--games 1" plays 5.
		if (option("--games"))
			call.games = std::max(std::stoi(words[i]), 5);
		else if (option("--seed"))
			call.seed = std::stoull(words[i]);
		else if (option("--jobs"))
			call.workers.count = std::stoi(words[i]);
		else if (words[i] == "--bare")
			call.bare = true;
		else if (words[i].ends_with(".png"))
			call.picture = words[i];
		else
			throw std::invalid_argument(Usage);
	}
	return call;
}

void Rate(const Call& call)
{
	const auto level = [&](int i) -> const LevelDesign& { return call.levels[static_cast<std::size_t>(i)]; };
	std::puts(VerdictHeading);
	// The first function makes the line for one level, the second prints it. Without a line the
	// level is reported as crashed, and the others still get theirs.
	call.workers.Run(
	    static_cast<int>(call.levels.size()), [&](int i) { return VerdictOn(level(i), call.games, call.seed); },
	    [&](int i, const std::optional<std::string>& line) {
		    std::puts(line.value_or(std::to_string(level(i).LevelNumber) + " crashed").c_str());
	    });
}

} // namespace

int main(int argc, char** argv)
{
	Log::PrintLess();
	// Wrong usage, numbers that std::stoi rejects and a picture that cannot be saved all end here,
	// with a message on stderr and exit code 2.
	try {
		const Call call = ReadCall({argv + 1, argv + argc});
		// Rating ignores a picture and --bare. A sheet needs a word that ends in .png, or the
		// usage text is shown.
		if (call.command == "rate")
			Rate(call);
		else if (call.command != "sheet" || call.picture.empty())
			throw std::invalid_argument(Usage);
		else if (!SaveSheet(call.levels, call.picture, call.bare, call.workers))
			throw std::runtime_error(call.picture + " cannot be written");
		return 0;
	} catch (const std::exception& error) {
		std::fprintf(stderr, "%s\n", error.what());
		return 2;
	}
}
