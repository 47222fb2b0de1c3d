// Prints what levels, matches and moves cost: one figure a line, name and value.

#include "catalogue/LevelFactory.h"
#include "engine/core/Random.h"
#include "level/Matching.h"
#include "Worked.h"

#include <cstdio>

template <class Work>
static double Milliseconds(Work&& work)
{
	const double start = WorkedSeconds();
	work();
	return (WorkedSeconds() - start) * 1000;
}

// A full board of five colours without a match.
static MatchBoard Deal()
{
	MatchBoard board(9, 9);
	for (int column = 0; column < 9; column++)
		for (int row = 0; row < 9; row++) {
			Spot& spot = board[MatchBoard::Of(column, row)];
			spot.matchable = spot.free = true;
			// Colours are drawn again until the whole board has no match, so each finished cell
			// leaves the board without one for the next cell.
			do
				spot.colour = static_cast<std::int8_t>(Random::Whole(0, 5));
			while (!FindAllMatches(board).empty());
		}
	return board;
}

int main()
{
	// This must stay the first request for a level in the process, so that whatever is loaded only
	// once counts here and not in the next figure.
	std::printf("levels_read_ms %.2f\n", Milliseconds([] { LevelFactory::GetLevel(1); }));
	std::printf("levels_get_all_ms %.2f\n", Milliseconds([] {
		for (int number = 1; number <= LevelFactory::LastLevel(); number++)
			LevelFactory::GetLevel(number);
	}));

	std::vector<MatchBoard> boards;
	for (int i = 0; i < 100; i++)
		boards.push_back(Deal());
	std::size_t found = 0;
	// Gives microseconds for one board: 200 rounds over 100 boards are 20,000 calls, so 40 ms in
	// all print as 2.00. Adding every answer to found keeps the calls from being optimised away.
	const auto eachUs = [&](auto&& ask) {
		constexpr int times = 200;
		return Milliseconds([&] {
			for (int i = 0; i < times; i++)
				for (const MatchBoard& board : boards)
					found += ask(board);
		}) * 1000 /
		    (times * static_cast<double>(boards.size()));
	};
	std::printf("find_match_us %.2f\n",
	    eachUs([](const MatchBoard& board) { return FindBestMatch(board, nullptr).cells.size(); }));
	std::printf("has_move_us %.2f\n", eachUs([](const MatchBoard& board) { return std::size_t{HasMove(board)}; }));
	std::printf("find_all_moves_us %.2f\n", eachUs([](const MatchBoard& board) { return FindMoves(board).size(); }));
	// Nothing found in any call ends the program with exit code 1.
	return found == 0;
}
