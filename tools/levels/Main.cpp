// The level workshop: rates boards by play, shows them, and lays out new ones. README.md says how to work with it.

#include "catalogue/Catalogue.h"
#include "engine/core/Assets.h"
#include "Figures.h"
#include "Laying.h"
#include "play/Verdict.h"
#include "Sheet.h"
#include "Workers.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <set>
#include <sstream>

namespace {

constexpr const char* Usage = R"(usage: levels <command> <levels> [<option>...]
	rate 61-100,250            plays them: one line a level, then how fair they are
	looks 1-1000               counts symmetries and outlines
	sheet 101-150 out.png      draws them into one picture
	lay 61-1000                lays out the open ones and writes them into their files
options:
	--again                    lay: also those that the workshop has drawn before
	--askew, --mirrored        lay: only boards of this manner; a level that it does not suit keeps what it has
	--seed 1                   another seed gives other boards, and other games to rate them by
	--drafts 12                lay: candidates for each level, at least
	--games 100                of the automatic player, for each level; lay with 0 goes by looks alone
	--bare                     on a sheet, pieces that chance has dealt are mere dots
	--jobs 4                   cores to use; without it, all
	--folder resources/levels  where the level files are
)";

struct Call
{
	std::string command;
	std::set<int> numbers;
	std::string picture;
	std::string folder = Assets::Path("levels");
	int games = 100;
	bool bare = false;
	Laying laying;
	Workers workers;
};

// "61-100,250"
std::set<int> ReadNumbers(const std::string& text)
{
	std::set<int> numbers;
	std::istringstream parts(text);
	for (std::string part; std::getline(parts, part, ',');) {
		int first = 0, last = 0;
		const int read = std::sscanf(part.c_str(), "%d-%d", &first, &last);
		if (read < 1)
			throw std::invalid_argument(Usage);
		for (int number = first; number <= (read == 2 ? last : first); number++)
			numbers.insert(number);
	}
	return numbers;
}

Call ReadCall(const std::vector<std::string>& words)
{
	if (words.size() < 2)
		throw std::invalid_argument(Usage);
	Call call{.command = words[0], .numbers = ReadNumbers(words[1])};
	for (std::size_t i = 2; i < words.size(); i++) {
		const auto option = [&](const char* name) { return words[i] == name && ++i < words.size(); };
		if (option("--games"))
			call.games = std::stoi(words[i]);
		else if (option("--seed"))
			call.laying.seed = std::stoull(words[i]);
		else if (option("--drafts"))
			call.laying.effort.drafts = std::max(std::stoi(words[i]), 1);
		else if (i < words.size() && words[i] == "--again")
			call.laying.again = true;
		else if (i < words.size() && (words[i] == "--askew" || words[i] == "--mirrored"))
			call.laying.effort.manner = words[i] == "--askew" ? Manner::Askew : Manner::Mirrored;
		else if (option("--jobs"))
			call.workers.count = std::stoi(words[i]);
		else if (option("--folder"))
			call.folder = words[i];
		else if (i < words.size() && words[i] == "--bare")
			call.bare = true;
		else if (i < words.size() && words[i].ends_with(".png"))
			call.picture = words[i];
		else
			throw std::invalid_argument(Usage);
	}
	return call;
}

std::vector<WrittenLevel> Boards(const Call& call)
{
	std::vector<WrittenLevel> boards = ReadLevelFolder(call.folder);
	std::erase_if(boards, [&](const WrittenLevel& written) {
		return !written.finished || written.to || !call.numbers.contains(written.level.LevelNumber);
	});
	if (boards.empty())
		throw std::runtime_error("none of these levels has a board");
	return boards;
}

int Rate(const Call& call)
{
	const std::vector<WrittenLevel> boards = Boards(call);
	std::vector<Verdict> verdicts;
	std::puts(Verdict::Heading());
	const auto rate = [&](int i) {
		const Verdict verdict =
		    Verdict::Of(boards[static_cast<std::size_t>(i)].level, std::max(call.games, 5), call.laying.seed);
		return std::string(reinterpret_cast<const char*>(&verdict), sizeof verdict);
	};
	call.workers.Run(static_cast<int>(boards.size()), rate, [&](int i, std::optional<std::string> bytes) {
		// A game that crashes has hung for good.
		Verdict verdict{.level = boards[static_cast<std::size_t>(i)].level.LevelNumber, .hangs = 1};
		if (bytes)
			std::memcpy(&verdict, bytes->data(), sizeof verdict);
		std::puts(verdicts.emplace_back(verdict).Line().c_str());
	});
	return PrintFairness(boards, verdicts) ? 0 : 1;
}

int Looks(const Call& call)
{
	PrintLooks(Boards(call));
	return 0;
}

int Sheet(const Call& call)
{
	if (call.picture.empty())
		throw std::invalid_argument(Usage);
	std::vector<Level> levels;
	for (WrittenLevel& written : Boards(call))
		levels.push_back(std::move(written.level));
	if (!SaveSheet(levels, call.picture, call.bare, call.workers))
		throw std::runtime_error(call.picture + " cannot be written");
	return 0;
}

int Lay(const Call& call)
{
	Laying laying = call.laying;
	laying.workers = call.workers;
	laying.effort.games = call.games > 0 ? std::max(call.games, 5) : 0;
	LevelFiles files(call.folder);
	const std::string missed = Listed(laying.Run(files, call.numbers));
	if (!missed.empty())
		std::printf("without a fair board: %s\n", missed.c_str());
	return missed.empty() ? 0 : 1;
}

} // namespace

int main(int argc, char** argv)
{
	try {
		const Call call = ReadCall({argv + 1, argv + argc});
		if (call.command == "rate")
			return Rate(call);
		if (call.command == "looks")
			return Looks(call);
		if (call.command == "lay")
			return Lay(call);
		if (call.command == "sheet")
			return Sheet(call);
		throw std::invalid_argument(Usage);
	} catch (const std::exception& error) {
		std::fprintf(stderr, "%s\n", error.what());
		return 2;
	}
}
