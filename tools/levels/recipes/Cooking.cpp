/*
 * Gathers whole ranges of levels around the chosen numbers, lets the solver find recipes for them
 * with the help of earlier ratings, and writes the results into the level files. A rating line
 * becomes a trial, which holds an effort in moves and a score to expect.
 */
#include "recipes/Cooking.h"

#include <algorithm>
#include <cstdio>
#include <fstream>

namespace {

// Of several lines about one level the last counts.
std::map<int, Trial> ReadTrials(const std::string& path, const LevelFiles& files)
{
	constexpr float enough = 80; // per cent of the wins
	std::map<int, Trial> trials;
	std::ifstream file(path);
	if (!file && !path.empty())
		throw std::runtime_error(path + " cannot be read");
	for (std::string line; std::getline(file, line);) {
		int number = 0;
		float moves = 0, need = 0, wins = 0, twoStars = 0, threeStars = 0;
		// The starred figures are skipped and not counted, so a full line yields six. Headings and
		// other text yield fewer and are passed over; words after the last figure do no harm.
		if (std::sscanf(line.c_str(), "%d %f %f %*f%% %*f%% %*f%% %*f | %f%% %f%% %f%%", &number, &moves, &need, &wins,
		        &twoStars, &threeStars) < 6)
			continue;
		const Level level = files.Read(number).level;
		// If at least 80 per cent of the wins had three stars, that limit is too low for the
		// board, so a quarter more than it is expected.
		const int score = wins == 0 ? 0
		    : threeStars >= enough  ? level.Score3Star * 5 / 4
		    : twoStars >= enough    ? level.Score2Star * 5 / 4
		                            : level.Score2Star * 3 / 4;
		// A board on which thought is of little help feels harder than its need says.
		trials[number] = {std::max(need, 0.1f) * moves * (wins < 25 ? 1.1f : 1), score};
	}
	return trials;
}

} // namespace

void Cooking::Run(LevelFiles& files, const std::set<int>& numbers) const
{
	const LevelMix mix = LevelMix::Read();
	std::vector<WrittenLevel> levels;
	// `numbers` must not be empty, since both its ends are read here. Levels between the two
	// ranges are taken along.
	for (int number = mix.RangeOf(*numbers.begin()).first; number <= mix.RangeOf(*numbers.rbegin()).second; number++) {
		const bool isRedone = again && numbers.contains(number) && files.IsOurs(number);
		levels.push_back(isRedone ? files.Open(number) : files.Read(number));
	}

	for (const Recipe& recipe : Solver(levels, numbers, ReadTrials(rated, files)).Solve(settings)) {
		const Recipe before(*recipe.written);
		const bool isNew = !recipe.HasCellsOf(before);
		// Only changed cells replace the board. The lines are written in either case, because
		// moves, colours and stars may have changed while the cells stayed.
		if (isNew)
			files.Put(recipe.Number(), {});
		files.Say(recipe.Number(), recipe.Lines());
		if (isNew || recipe.colours != before.colours)
			std::printf("%d has %s\n", recipe.Number(), isNew ? "a new recipe" : "other colours");
	}
}
