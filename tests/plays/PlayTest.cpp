// Plays the scripts of this folder; README.md says how they are written.

#include "board/Boosters.h"
#include "catalogue/LevelText.h"
#include "engine/core/Number.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Text.h"
#include "HeadlessGame.h"
#include "pieces/BombController.h"
#include "pieces/CandyController.h"
#include "pieces/Colors.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <map>
#include <set>
#include <sstream>

namespace {

// Turns every .txt script of the folder into a test of its own. ReadPlays cuts the files into
// plays, each with the text of a level and a list of steps; WrittenPlay starts that level, writes
// down every event as text, and answers the draws of chance from what the script has dealt. Plays
// hands the steps to Do one by one, each with the deeper indented lines below it. Wrong words are
// thrown as exceptions on the way and end as failures that name the script's line.
constexpr std::string_view letters = "bgrywp"; // in the order of Colors::Pool

struct Line
{
	int number = 0;
	std::size_t indent = 0;
	std::string text;
};

struct Play
{
	std::string file;
	std::string name;
	std::string level;          // each line where it stands in the file
	// Stays text until the fixture reads it, so a wrong word fails this play and not the making of
	// the list.
	std::string failures = "0"; // of that level before
	std::vector<Line> steps;
};

void PrintTo(const Play& play, std::ostream* out)
{
	*out << play.name;
}

// Wrong words are told with the line that has them.
int ToNumber(const std::string& word)
{
	// Asks whether there is a number, not whether it is nonzero, so 0 passes.
	if (const std::optional<int> number = NumberIn(word))
		return *number;
	throw std::runtime_error("'" + word + "' is no number");
}

Actions ToDirection(const std::string& word)
{
	static const std::map<std::string, Actions> ways = {
	    {"left", Actions::Left}, {"right", Actions::Right}, {"up", Actions::Up}, {"down", Actions::Down}};
	if (const auto way = ways.find(word); way != ways.end())
		return way->second;
	throw std::runtime_error("'" + word + "' is no direction");
}

std::vector<std::string> Split(const std::string& text)
{
	std::istringstream words(text);
	return {std::istream_iterator<std::string>(words), {}};
}

std::string Join(const std::vector<std::string>& words)
{
	std::string text;
	for (const std::string& word : words)
		text += (text.empty() ? "" : " ") + word;
	return text;
}

// "r-" -> 10015: what a special piece is in a level's map.
std::string ToCode(const std::string& word)
{
	if (word == "@")
		return "4";
	if (word == "!")
		return "5";
	// Not the order of letters above: p is 3 here and 5 there, so the two must not be exchanged.
	// "y%" is colour 4 of kind 2053 and gives 2057. Two-character words with another sign stay as
	// they are.
	const std::size_t colour = std::string_view("bgrpyw").find(word[0]); // in the order of the codes
	if (word.size() != 2 || colour == word.npos)
		return word;
	static const std::map<char, int> kinds = {{'-', 10013}, {'|', 10023}, {'*', 10053}, {'%', 2053}, {'+', 2153}};
	const auto kind = kinds.find(word[1]);
	return kind == kinds.end() ? word : std::to_string(kind->second + static_cast<int>(colour));
}

std::vector<Play> ReadPlays()
{
	std::vector<Play> plays;
	// A directory is listed in no certain order; the set sorts the files, so the plays keep
	// theirs.
	std::set<std::filesystem::path> files;
	for (const auto& entry : std::filesystem::directory_iterator(SOURCE_DIR "/tests/plays"))
		if (entry.path().extension() == ".txt")
			files.insert(entry.path());
	for (const std::filesystem::path& path : files) {
		std::ifstream file(path);
		bool started = false;
		int number = 0;
		for (std::string text; std::getline(file, text);) {
			++number;
			// Comes before blank lines and remarks are skipped, so that they count as well and the
			// level's lines keep the numbers they have in the script.
			if (!plays.empty())
				plays.back().level += "\n";
			const std::size_t indent = text.find_first_not_of('\t');
			if (indent == text.npos || text[indent] == '#')
				continue;
			text.erase(0, indent);
			if (indent == 0) {
				plays.push_back({.file = path.stem(), .name = text.substr(text.find(' ') + 1)});
				plays.back().level = std::string(static_cast<std::size_t>(number) - 1, '\n') + "level 1";
				started = false;
			} else if (!started && text == "start") {
				started = true;
			} else if (started) {
				// The tab that every line of a play has is taken off: steps have indent 0, and the
				// lines that belong to a step have more.
				plays.back().steps.push_back({number, indent - 1, text});
			} else if (text.starts_with("after-failures ")) {
				plays.back().failures = text.substr(15);
			} else {
				// Only lines deeper than the level's own, such as the rows of a map, have their
				// signs turned into codes.
				plays.back().level += std::string(indent - 1, '\t');
				for (const std::string& word : Split(text))
					plays.back().level += (indent > 1 ? ToCode(word) : word) + " ";
			}
		}
	}
	return plays;
}

// As many as its picture shows.
std::ptrdiff_t BlossomsOn(const CandyController& lilyPad)
{
	const Sprite& shown = (lilyPad.Wrap ? lilyPad.Wrap : lilyPad.Face)->sprite;
	// The place of the picture in the list, counted from 1: the third picture means 3. One that is
	// not in the list gives one more than the list is long.
	return std::ranges::find(lilyPad.LilipadRes, shown) - lilyPad.LilipadRes.begin() + 1;
}

std::string PictureOf(const CandyController& piece)
{
	// The first test that fits decides. The signs are those that ToCode reads, so a board is
	// written in a script as its map is. A bomb shows its colour and the text of its counter.
	if (piece.PowerUp == ColourBomb)
		return "@";
	const int colour = Colors::Index(Colors::Pool, piece.color);
	std::string sign(1, colour < 0 ? '?' : letters[static_cast<std::size_t>(colour)]);
	if (piece.IsFruit())
		return "fruit";
	if (piece.IsDirt())
		return "dirt";
	if (piece.IsLilipad())
		return "lily" + std::to_string(BlossomsOn(piece));
	if (piece.IsCross())
		return sign + "+";
	if (piece.IsButterfly())
		return sign + "%";
	if (piece.IsBomb())
		return sign + piece.BombPref->TimeText->text;
	if (piece.PowerUp == LinePiece)
		return sign + (piece.Horizontal ? "-" : "|");
	return piece.PowerUp == AreaBomb ? sign + "*" : sign;
}

class WrittenPlay : public testing::TestWithParam<Play>
{
protected:
	WrittenPlay() : game(1)
	{
		LevelDesign level = ReadLevels(GetParam().level, GetParam().file + ".txt").front().level;
		if (level.Goals.empty())
			level.Goals = {{"GiftBox", 1}};
		// Listens before the start, so that a script can also expect what happens while the board
		// first settles.
		game.board->Listen([this](const PlayEvent& event) { happened.push_back(ToText(event)); });
		game.Start(std::move(level), {.failures = ToNumber(GetParam().failures)});
		FindColours();
		// Must follow FindColours, whose own dealer refers to a local variable that is gone by
		// now. Draws made during the start are therefore not dealt by the script.
		Random::DealBy([this](std::string_view what, int from, int to) { return Deal(what, from, to); });
	}

	// Chance draws a colour by its place in the level's own order.
	void FindColours()
	{
		int place = 0;
		// Every draw is answered with the current place, so the colour that comes back is the one
		// at that place. This needs a started game, which has the pool and the number of colours.
		Random::DealBy([&place](std::string_view, int from, int) { return from + place; });
		const int count = game.board->level->JewelTypes;
		for (; place < count; place++)
			colours.emplace_back(PlayPoolFactory::current->GetRandomColor({}, count));
	}

	std::optional<int> Deal(std::string_view what, int from, int to)
	{
		const auto deal = deals.find(std::string(what));
		if (deal == deals.end())
			return {};
		auto& [numbers, next, repeats, free] = deal->second;
		// At the end of the numbers, "..." goes back to the first, "?" gives no answer, as for a
		// draw that nobody dealt, and otherwise the play fails. A deal without numbers is still at
		// its end after going back, so it cannot read past them. The erased deal fails only once.
		if (next == numbers.size() && repeats)
			next = 0;
		if (next == numbers.size() && free)
			return {};
		if (next == numbers.size()) {
			ADD_FAILURE() << "chance is asked for more than was dealt: " << what;
			deals.erase(deal);
			return {};
		}
		// Numbers beyond the range take its nearest end: a 9 for a draw from 0 to below 6 becomes
		// 5.
		return std::clamp(numbers[next++], from, to - 1);
	}

	int PlaceOf(std::string_view colour) const
	{
		const auto place = std::find(colours.begin(), colours.end(), colour);
		if (place == colours.end())
			throw std::runtime_error("the level has no " + std::string(colour));
		return static_cast<int>(place - colours.begin());
	}

	void ReadDeal(const std::string& words)
	{
		const std::size_t colon = words.find(':');
		Dealt dealt;
		for (const std::string& word : Split(words.substr(colon + 1))) {
			// A single letter is a colour: r has index 2, which gives its name in Colors::Pool and
			// then its place in this level. So "r 3 ..." deals red's place, 3, red's place, 3 and
			// so on.
			const std::size_t letter = word.size() == 1 ? letters.find(word) : letters.npos;
			if (word == "...")
				dealt.repeats = true;
			else if (word == "?")
				dealt.free = true;
			else if (letter != letters.npos)
				dealt.numbers.push_back(PlaceOf(Colors::Pool[letter]));
			else if (const std::optional<int> number = NumberIn(word))
				dealt.numbers.push_back(*number);
			else
				throw std::runtime_error("'" + word + "' is neither a colour nor a number");
		}
		// Replaces an earlier deal of the same name, with whatever was left of it.
		deals[words.substr(0, colon)] = dealt;
	}

	std::string Board() const
	{
		const Level& level = *game.board->level;
		std::string picture;
		// From the top row down, as a map is written.
		for (int row = level.Rows - 1; row >= 0; row--) {
			std::vector<std::string> cells;
			for (int column = 0; column < level.Columns; column++) {
				const CandyController* piece = level.GetJewel(column, row, true);
				cells.push_back(piece                           ? PictureOf(*piece)
				        : level.GetBlockAtLocation(column, row) ? "#"
				        : level.IsCellEmpty(column, row)        ? "_"
				                                                : ".");
			}
			picture += Join(cells) + "\n";
		}
		return picture;
	}

	// Compares the events of those kinds that are wanted; "no moves" wants none.
	void Expect(std::vector<std::string> wanted)
	{
		const auto kindOf = [](const std::string& line) { return line.substr(0, line.find_first_of(" ,")); };
		std::set<std::string> kinds, known;
		// "no moves" adds the kind "moves" to those looked at but leaves no line to be found, so
		// any such event fails. Kinds that are not named at all are let through.
		for (const std::string& line : wanted)
			kinds.insert(line.starts_with("no ") ? line.substr(3) : kindOf(line));
		std::erase_if(wanted, [](const std::string& line) { return line.starts_with("no "); });
		for (int kind = 0; kind <= PlayEvent::FewMoves; kind++)
			known.insert(kindOf(ToText({.kind = static_cast<PlayEvent::Kind>(kind)})));
		// Without this, a misspelt "no" line would always pass.
		EXPECT_THAT(known, testing::IsSupersetOf(kinds)) << "what is written wrongly never happens";
		// Emptied here, so the next expect sees only what comes after this one.
		const std::vector<std::string> all = std::exchange(happened, {});
		std::vector<std::string> found;
		std::copy_if(all.begin(), all.end(), std::back_inserter(found),
		    [&](const std::string& line) { return kinds.contains(kindOf(line)); });
		EXPECT_EQ(found, wanted) << "of all that has happened: " << testing::PrintToString(all);
	}

	void Do(const Line& step, const std::vector<std::string>& block)
	{
		MainGamePlay& board = *game.board;
		const std::vector<std::string> words = Split(step.text);
		const std::string& word = words[0];
		const auto cell = [&] {
			const std::size_t comma = words.at(1).find(',');
			return Cell{ToNumber(words[1].substr(0, comma)), ToNumber(words[1].substr(comma + 1))};
		};
		static const std::set<std::string> waits = {"expect", "deal", "player"};
		// The first real step waits until the opening has settled and forgets its events. An
		// expect before it can still see them, and deals and the player's habits can be set while
		// the board is moving.
		if (!begun && !waits.contains(word)) {
			game.UntilRest();
			happened.clear();
		}
		begun |= !waits.contains(word);
		if (word == "swap") {
			board.Touch(cell().Column, cell().Row, ToDirection(words.at(2)));
		} else if (word == "tap") {
			game.host.booster = BoosterNames.at(words.at(2));
			board.Touch(cell().Column, cell().Row, Actions::Tap);
		} else if (word == "hit") {
			board.level->GetJewel(cell().Column, cell().Row)->OnHit({});
		} else if (word == "storm") {
			board.boosters->Storm();
		} else if (word == "five-moves") {
			board.boosters->AddMoves(5);
		} else if (word == "frames") {
			// Does not wait for rest, so the next step can meet the board in the middle of a
			// movement.
			for (int frames = ToNumber(words.at(1)); frames > 0; frames--)
				game.world.Frame();
		} else if (word == "pause") {
			const GameModes before = board.GameMode;
			board.SetMode(GameModes::Paused);
			for (int frames = ToNumber(words.at(1)); frames > 0; frames--)
				game.world.Frame();
			board.SetMode(before);
		} else if (word == "player") {
			// Changes only what the line names. The count of purchases is the third word and the
			// moves bought the fifth; the word between them is not read.
			game.host.buysMoves = words.at(1) == "buys-moves" ? ToNumber(words.at(2)) : game.host.buysMoves;
			game.host.movesBought = words.size() > 4 ? ToNumber(words[4]) : game.host.movesBought;
			game.host.rescuesFromBombs |= words[1] == "rescues-from-bombs";
		} else if (word == "deal") {
			ReadDeal(step.text.substr(5));
		} else if (word == "expect") {
			// Of the steps after the first, only this one waits for rest; the other checks take
			// the board as it is at that moment.
			ASSERT_TRUE(game.UntilRest()) << "the board does not come to rest: " << board.WhyNotAtRest();
			Expect(block);
		} else if (word == "colours") {
			EXPECT_EQ(board.level->JewelTypes, ToNumber(words.at(1)));
		} else if (word == "score-at-least") {
			EXPECT_GE(board.Score, ToNumber(words.at(1)));
		} else if (word == "score") {
			EXPECT_EQ(board.Score, ToNumber(words.at(1)));
		} else if (word == "board") {
			std::string wanted;
			// Split and joined again, so a script may line up its columns with any number of
			// spaces.
			for (const std::string& row : block)
				wanted += Join(Split(row)) + "\n";
			EXPECT_EQ(Board(), wanted);
		} else {
			FAIL() << "unknown step: " << word;
		}
	}

	struct Dealt
	{
		std::vector<int> numbers;
		std::size_t next = 0;
		bool repeats = false;
		bool free = false; // what comes after the numbers
	};
	HeadlessGame game;
	bool begun = false; // the player has done something
	std::vector<std::string> happened;
	std::vector<std::string> colours;
	std::map<std::string, Dealt> deals;
};

TEST_P(WrittenPlay, Plays)
{
	const std::vector<Line>& steps = GetParam().steps;
	// A fatal failure inside Do only leaves Do, so the loop has to ask for it before the next
	// step.
	for (std::size_t i = 0; i < steps.size() && !HasFatalFailure();) {
		const Line& step = steps[i++];
		std::vector<std::string> block;
		// Takes all deeper lines along and leaves i at the next step, so these are never run as
		// steps themselves.
		for (; i < steps.size() && steps[i].indent > step.indent; i++)
			block.push_back(steps[i].text);
		SCOPED_TRACE(GetParam().file + ".txt:" + std::to_string(step.number) + ": " + step.text);
		try {
			Do(step, block);
		} catch (const std::out_of_range&) {
			FAIL() << "a word is missing";
		} catch (const std::runtime_error& error) {
			FAIL() << error.what();
		}
	}
}

std::string NameOf(const testing::TestParamInfo<Play>& info)
{
	// GoogleTest takes only letters, digits and underscores, and wants each name once: "a-b" and
	// "a b" in one file would both end in a_b and clash.
	std::string name = info.param.file + "_" + info.param.name;
	std::replace_if(
	    name.begin(), name.end(), [](char c) { return !std::isalnum(static_cast<unsigned char>(c)); }, '_');
	return name;
}

INSTANTIATE_TEST_SUITE_P(Plays, WrittenPlay, testing::ValuesIn(ReadPlays()), NameOf);

} // namespace
