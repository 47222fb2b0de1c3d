/*
 * Checks which match is found, which special piece it makes and where, and which moves exist and
 * are chosen as the hint. Read turns a board written as text into a MatchBoard, and Say turns
 * cells and matches back into words, so that the tables below can compare plain text. Chance is
 * shared by the whole program: a test that fixes it must seed it again before it ends.
 */
#include "level/Matching.h"
#include "engine/core/Random.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <map>
#include <sstream>

namespace {

// A board as text, the top row first. A piece is its colour (b g r p y w, or * for a colour bomb, # for a fruit) with
// signs behind it: 1 line piece, 2 area bomb, x under a cover, k locked, | and ^ a rope at its right and upper edge.
MatchBoard Read(const std::string& text)
{
	// Empty lines are dropped. The first row gives the width, so no other row may be shorter.
	std::vector<std::vector<std::string>> rows;
	std::istringstream lines(text);
	for (std::string line; std::getline(lines, line);) {
		std::istringstream words(line);
		std::vector<std::string> row;
		for (std::string word; words >> word;)
			row.push_back(word);
		if (!row.empty())
			rows.push_back(row);
	}
	MatchBoard board(static_cast<int>(rows[0].size()), static_cast<int>(rows.size()));
	for (int row = 0; row < board.Rows(); row++)
		for (int column = 0; column < board.Columns(); column++) {
			// The text has its top row first while the board counts from the bottom: of three
			// lines, row 0 is the last.
			const std::string& word = rows[rows.size() - 1 - row][column];
			if (word == ".")
				continue;
			// The search begins behind the first character, so a colour is never taken for a sign.
			auto has = [&](char sign) { return word.find(sign, 1) != word.npos; };
			Spot& spot = board[MatchBoard::Of(column, row)];
			// The colour is the place of the letter in the list, from 0 for b to 5 for w. A # is
			// not in it and becomes -1.
			spot.colour = word[0] == '*' ? Spot::Bomb : static_cast<std::int8_t>(std::string("bgrpyw").find(word[0]));
			spot.powerUp = word[0] == '*' ? ColourBomb : has('1') ? LinePiece : has('2') ? AreaBomb : PlainPiece;
			spot.matchable = word[0] != '#';
			spot.covered = has('x');
			// A cover and a lock both hold a piece in place, but only the cover sets covered. A
			// locked piece can therefore still be part of a match, though it cannot be swapped.
			spot.free = !has('x') && !has('k');
			spot.ropeRight = has('|');
			spot.ropeAbove = has('^');
		}
	return board;
}

std::string Say(MatchBoard::At cell)
{
	return std::to_string(MatchBoard::Column(cell)) + "," + std::to_string(MatchBoard::Row(cell));
}

std::string Say(const FoundMatch& match)
{
	if (!match)
		return "nothing";
	// A kind that is not listed makes at() throw, which fails the test instead of printing a wrong
	// name.
	static const std::map<int, std::string> names = {{PlainPiece, "plain"}, {LinePiece, "line"}, {AreaBomb, "bomb"},
	    {ColourBomb, "colour bomb"}, {ButterflyMatch, "butterfly"}};
	const std::string place = match.special ? Say(*match.special) : "nowhere";
	return names.at(match.powerUp) + " of " + std::to_string(match.cells.size()) + " at " + place;
}

// The number that chance deals for everything.
struct Dealt
{
	explicit Dealt(int number)
	{
		Random::DealBy([number](std::string_view, int, int) { return number; });
	}
	// Puts ordinary chance back even when the test is left early.
	~Dealt() { Random::Seed(1); }
};

} // namespace

TEST(Matching, TheLargestMatchIsPlayedAndMakesTheRightSpecialPiece)
{
	struct Case
	{
		const char* what;
		const char* board;
		SwappedCells swapped;
		const char* match;
	};
	const auto at = MatchBoard::Of;
	// These cells are off every board that uses them, so no swap has a say in the place. The shape
	// decides it then: a line of five takes its middle, an angle its corner.
	const SwappedCells farAway = {at(6, 6), at(6, 5)};
	// The cell swapped first is tried before its partner: with two lines of four, the one through
	// 3,1 is played. A special piece stands at the swapped cell, but a colour bomb goes to the
	// middle even when swapped in at the end. Arms too short for their line are left out: the row
	// of five with two more above its end counts 5, not 7.
	for (const Case& c : {
	         Case{"no line and no square", "b b r b b\n r r b r r", farAway, "nothing"},
	         Case{"five in a row, swapped in at its end", "b b b b b\n r g r g r", {at(0, 1), at(0, 0)},
	             "colour bomb of 5 at 2,1"},
	         Case{"six upright", "b\n b\n b\n b\n b\n b", farAway, "colour bomb of 6 at 0,2"},
	         Case{"an angle", "b . .\n b . .\n b b b", {at(1, 0), at(1, 1)}, "bomb of 5 at 1,0"},
	         Case{"an angle that nobody has swapped", "b . .\n b . .\n b b b", farAway, "bomb of 5 at 0,0"},
	         Case{"five with a short arm", "b . . . .\n b . . . .\n b b b b b", farAway, "colour bomb of 5 at 2,0"},
	         Case{"two lines of four", "r r r r .\n . g g g g", {at(3, 1), at(3, 0)}, "line of 4 at 3,1"},
	         Case{"only the partner matches", "r r r r g\n . . . . b", {at(4, 1), at(3, 1)}, "line of 4 at 3,1"},
	         Case{"a square", "r r g\n r r b", {at(2, 0), at(1, 0)}, "butterfly of 4 at 1,0"},
	         Case{"a square and one above it", "g r b\n g g r\n g g b", {at(1, 0), at(2, 0)}, "butterfly of 5 at 1,0"},
	         Case{"three and two beneath", "g g g\n r g g", {at(2, 1), at(2, 0)}, "butterfly of 5 at 2,1"},
	         Case{"a line before a square", "y y . .\n y y . .\n r r r r", {at(3, 0), at(3, 1)}, "line of 4 at 3,0"},
	         Case{"specials match by their colour", "g1 g g2", {at(2, 0), at(1, 0)}, "plain of 3 at 2,0"},
	         Case{"a colour bomb parts a line", "g g * g g", farAway, "nothing"},
	         Case{"a cover parts a line", "g g gx g g", farAway, "nothing"},
	         Case{"a locked piece belongs to it", "g g gk g g", farAway, "colour bomb of 5 at 2,0"},
	     })
		EXPECT_EQ(Say(FindBestMatch(Read(c.board), &c.swapped)), c.match) << c.what;
}

TEST(Matching, ASquareTakesAFifthPieceRightBeforeLeft)
{
	// The swapped cell 0,1 belongs to the upper square as well, and under that one both 0,0 and
	// 1,0 would do as the fifth. The fifth piece is last in the list, at cells[4].
	const SwappedCells swapped = {MatchBoard::Of(0, 1), MatchBoard::Of(0, 0)};
	const FoundMatch match = FindBestMatch(Read("g g r\n g g b\n g g g"), &swapped);
	EXPECT_EQ(Say(match), "butterfly of 5 at 0,1");
	EXPECT_EQ(Say(match.cells[4]), "1,0");
}

TEST(Matching, InACascadeChancePlacesTheSpecialPiece)
{
	// Without swapped cells, the number dealt counts back from the right end of the four: 1 gives
	// 2,0 and 2 gives 1,0, the two cells in the middle.
	for (int place : {1, 2}) {
		Dealt dealt(place);
		EXPECT_EQ(Say(FindBestMatch(Read("r r r r"), nullptr)), "line of 4 at " + std::to_string(3 - place) + ",0");
	}
}

// Every move as "from to, kind, how many pieces".
static std::vector<std::string> Moves(const char* text)
{
	// Read by the number of the kind, so the order must follow the enumeration. No case below
	// expects the empty name.
	static const char* const kinds[] = {"line of five", "angle", "line of four", "", "specials", "line"};
	std::vector<std::string> all;
	for (const FoundMove& move : FindMoves(Read(text)))
		all.push_back(Say(move.cells[0]) + " to " + Say(move.cells[1]) + ": " + kinds[static_cast<int>(move.kind)] +
		    " " + std::to_string(move.cells.size()));
	return all;
}

TEST(Moves, AreFoundAndNamedByWhatTheyMake)
{
	struct Case
	{
		const char* what;
		const char* board;
		std::vector<std::string> moves;
	};
	// The count includes the piece that is swapped away: a plain line of three says 4, a line of
	// four says 5. A pair of specials is just the 2 cells. The first cell is the piece that makes
	// the match and the second is where it goes, so a pair that works from both sides is listed
	// twice.
	for (const Case& c : {
	         Case{"forwards", "r g r r", {"0,0 to 1,0: line 4"}},
	         Case{"between two", "r g r\n b r b", {"1,0 to 1,1: line 4"}},
	         Case{"four across", ". r\n . r\n r g\n . r", {"1,0 to 1,1: line 4", "0,1 to 1,1: line of four 5"}},
	         Case{"five across", ". r\n . r\n r g\n . r\n . r",
	             {"1,1 to 1,2: line 4", "0,2 to 1,2: line of five 6", "1,3 to 1,2: line 4"}},
	         Case{"forwards and across", ". r . .\n r g r r\n . r . .",
	             {"1,0 to 1,1: line of four 5", "0,1 to 1,1: angle 6", "2,1 to 1,1: line 4",
	                 "1,2 to 1,1: line of four 5"}},
	         Case{"not into a cover", ". rx . .\n r g r r", {"0,0 to 1,0: line 4"}},
	         Case{"not across a rope", "r| g r r", {}},
	         Case{"not with a locked piece", "r gk r r", {}},
	         Case{"a colour bomb with all that can match", ". b .\n # * r\n . gk .",
	             {"1,1 to 2,1: specials 2", "1,1 to 1,2: specials 2"}},
	         Case{"two line pieces, from both sides", "b1 r1", {"0,0 to 1,0: specials 2", "1,0 to 0,0: specials 2"}},
	         Case{"an area bomb meets the line pieces first", "b1 r2 y2 ",
	             {"0,0 to 1,0: specials 2", "1,0 to 0,0: specials 2", "1,0 to 2,0: specials 2",
	                 "2,0 to 1,0: specials 2"}},
	     }) {
		EXPECT_EQ(Moves(c.board), c.moves) << c.what;
		// HasMove must agree with the full search, also on the boards that have no move.
		EXPECT_EQ(HasMove(Read(c.board)), !c.moves.empty()) << c.what;
	}
}

TEST(Moves, TheHintIsTheBestForTheGoalsUnlessChancePassesItOver)
{
	const MatchBoard board = Read("r g r r . . . . b y b b");
	// Only the right group has worth, so its move from 8,0 is the best and the one from 0,0 comes
	// second.
	Worth worth{};
	for (int column = 8; column < 12; column++)
		worth[MatchBoard::Of(column, 0)] = 1;
	std::vector<FoundMove> moves = FindMoves(board);
	auto choose = [&] { return Say(ChooseMove(moves, board, worth, MoveSettings())->cells[0]); };
	{
		Dealt dealt(70);
		EXPECT_EQ(choose(), "8,0");
	}
	{
		// Nothing passes: the best one after all.
		Dealt dealt(71);
		EXPECT_EQ(choose(), "8,0");
	}
	int draws = 0;
	// Only the first draw is high. It passes over the best move, and the next one is taken.
	Random::DealBy([&](std::string_view, int, int) { return draws++ ? 0 : 99; });
	EXPECT_EQ(choose(), "0,0");
	// The dealer refers to the local draws, so it must not outlive this test.
	Random::Seed(1);
}

TEST(Moves, SpecialPairsGoBeforeAnyLine)
{
	const MatchBoard board = Read("r g r r . b1 y1 . * w . b2 p1");
	Worth worth{};
	// Every cell is worth the same and nothing is passed over, so only the kind of move decides.
	// The area bomb with a line piece at 11,0 goes before two line pieces, before a colour bomb
	// beside a plain piece and before the line at the left.
	worth.fill(5);
	std::vector<FoundMove> moves = FindMoves(board);
	Dealt dealt(0);
	EXPECT_EQ(Say(ChooseMove(moves, board, worth, MoveSettings())->cells[0]), "11,0");
}
