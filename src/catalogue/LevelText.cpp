/*
 * Turns the text of level files into level records. The text is cut into lines without their
 * comments, and the lines into blocks that begin with 'level' or 'default'. Each block fills a
 * Draft, line by line, through a table that maps the first word of a line to its reader. The rows
 * of the three grids are only collected on the way, because the board's size is settled at the end
 * of the block; then they are checked and laid into the level. A LevelTextError thrown within a
 * block gets the file, the line and, if known, the level's number added on its way out.
 */
#include "catalogue/LevelText.h"

#include "catalogue/Words.h"
#include "data/save/GameUtil.h"
#include "level/GoalKind.h"
#include "pieces/Colors.h"

#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>
#include <functional>
#include <optional>
#include <set>
#include <span>
#include <unordered_map>

namespace {

using Rows = std::vector<std::vector<int>>;

// A level in the making.
struct Draft
{
	WrittenLevel written;
	// As written, with the top row first. Their widths are not checked before LayGrids.
	Rows map, top, under;
	std::optional<int> size;
	Rows* grid = nullptr; // the lines that stand deeper than its word belong to it
	std::size_t gridIndent = 0;
};

void ReadGun(LevelDesign& level, Words& words)
{
	// The order must be that of GunDirection, because the index found here is cast to it: "left"
	// becomes 2.
	static constexpr std::array<std::string_view, 4> directions = {"up", "down", "left", "right"};
	const DropLocation place = words.Place();
	SC gun;
	gun.column = place.column;
	gun.row = place.row;
	gun.prefab = words.Next("the gun's name");
	gun.targetName = words.Next("what it collects");
	gun.targetNum = words.Number("how many it collects");
	const std::string_view direction = words.Next("up, down, left or right");
	const auto found = std::ranges::find(directions, direction);
	if (found == directions.end())
		throw LevelTextError("expected up, down, left or right, found '" + std::string(direction) + "'");
	gun.direction = static_cast<GunDirection>(found - directions.begin());
	gun.show = words.Skip("made-here");
	level.SuperCell.push_back(gun);
}

void ReadDropper(LevelDesign& level, Words& words)
{
	const DropLocation place = words.Place();
	DropperLocation dropper;
	dropper.column = place.column;
	dropper.row = place.row;
	dropper.isShow = words.Skip("shown");
	if (!words.Skip("gives"))
		throw LevelTextError("expected 'gives' and cell codes");
	// Skip takes 'at-most' away, so the loop for the limits starts at the first code with its
	// count. Without that word the codes run to the end of the line and there are no limits.
	while (!words.End() && !words.Skip("at-most"))
		dropper.dropList.push_back(words.Code());
	if (dropper.dropList.empty())
		throw LevelTextError("a dropper must give something");
	while (!words.End()) {
		const auto [code, count] = words.CodeAndCount();
		dropper.dropMax.push_back({code, count});
	}
	level.DropperLocations.push_back(std::move(dropper));
}

void ReadColours(LevelDesign& level, Words& words)
{
	level.JewelTypes = words.Number("how many colours");
	// A line with the number alone keeps the colours that the level starts with. The first name
	// replaces them all.
	if (!words.End())
		level.Colors.clear();
	while (!words.End()) {
		const std::string& colour = level.Colors.emplace_back(words.Next("a colour"));
		if (Colors::Index(Colors::Pool, colour) < 0)
			throw LevelTextError("there is no colour '" + colour + "'");
	}
}

void ReadGoals(LevelDesign& level, Words& words)
{
	while (!words.End()) {
		const std::string name(words.Next("a goal"));
		// Checked before the count is read, so that a misspelt goal is reported as such and not as
		// a missing number.
		if (!GoalKind::Find(name))
			throw LevelTextError("there is no goal '" + name + "'");
		level.Goals.push_back({name, words.Number("its count")});
	}
}

// The first letter of a colour will do, and "l" for lily pads.
std::string_view GoalOf(std::string_view target)
{
	// Must come before the search by first letter, so that "l" means lily pads whatever colours
	// the pool has.
	if (target == "l")
		return "lilipad";
	// If several colours begin with the letter, the first in the pool is taken.
	if (target.size() == 1)
		for (const std::string_view color : Colors::Pool)
			if (color.starts_with(target))
				return color;
	return target;
}

// Such as "Crate", or "Curtain33:red:12".
void ReadPlacement(LevelDesign& level, Words& words)
{
	// The name's parts go to each place on the line. "Curtain33:red:12" with two places adds two
	// entries, both with the name Curtain33, the target red and the count 12. Parts that are not
	// written leave their fields as they were.
	const auto parts = GameUtil::Split(words.Next("the placement's name"), ':');
	while (!words.End()) {
		DropLocation& place = level.AllDrop.emplace_back(words.Place());
		place.dropName = parts[0];
		if (parts.size() > 1)
			place.target = GoalOf(parts[1]);
		if (parts.size() > 2)
			place.count = GameUtil::StrToInteger(parts[2], 0);
	}
}

int LevelNumber(Words& words, const char* what)
{
	const int number = words.Number(what);
	// 0 must not pass: a 'to' of 0 marks a block that is no default, and a level number of 0 is
	// left out of error texts.
	if (number < 1 || number > 9999)
		throw LevelTextError("levels have the numbers 1 to 9999");
	return number;
}

// ---- What each word does with the rest of its line ----

using Reader = std::function<void(Draft&, Words&)>;

struct Figure
{
	int LevelDesign::*member;
	const char* what;
	std::optional<int> otherwise = {}; // if the line ends before it
};

Reader Figures(std::vector<Figure> figures)
{
	// Fills the members in the order of the list, one number each. "fruit 5" sets BananaCount to 5
	// and BananaHaveMax to its 1, "fruit 5 2" sets that to 2. A figure without a fallback is asked
	// for even when the line has ended.
	return [figures = std::move(figures)](Draft& draft, Words& words) {
		for (const auto& [member, what, otherwise] : figures)
			draft.written.level.*member = words.End() && otherwise ? *otherwise : words.Number(what);
	};
}

Reader Sets(bool LevelDesign::*member, bool value)
{
	// Takes no words, so ReadLine refuses a line that has more than the word itself.
	return [member, value](Draft& draft, Words&) { draft.written.level.*member = value; };
}

Reader Places(std::vector<DropLocation> LevelDesign::*list)
{
	// Adds to the list, so the same word may stand on several lines of a level.
	return [list](Draft& draft, Words& words) {
		while (!words.End())
			(draft.written.level.*list).push_back(words.Place());
	};
}

Reader Puzzles(std::array<int, 4> LevelDesign::*numbers, const char* what)
{
	// Up to four numbers. Fewer leave the remaining entries as they were, and a fifth stays
	// unread, which ReadLine refuses.
	return [numbers, what](Draft& draft, Words& words) {
		for (int& number : draft.written.level.*numbers)
			if (!words.End())
				number = words.Number(what);
	};
}

Reader By(void (*read)(LevelDesign&, Words&))
{
	return [read](Draft& draft, Words& words) { read(draft.written.level, words); };
}

const Reader* FindReader(std::string_view word)
{
	using L = LevelDesign;
	// Built at the first call and kept until the program ends, so the pointer handed out stays
	// valid. The keys are views of literals, which last as long.
	static const std::unordered_map<std::string_view, Reader> readers = {
	    {"level", [](Draft& d, Words& w) { d.written.level.LevelNumber = LevelNumber(w, "the level's number"); }},
	    {"default",
	        [](Draft& d, Words& w) {
		        d.written.from = LevelNumber(w, "the first level");
		        // A 'to' other than 0 is what tells a default from a numbered level later on.
		        d.written.to = LevelNumber(w, "the last level");
	        }},
	    {"allow", [](Draft& d, Words& w) { d.written.allowed.emplace_back(w.Next("a rule")); }},
	    {"needs", [](Draft& d, Words& w) { d.written.needs.emplace_back(w.Rest()); }},

	    {"size", [](Draft& d, Words& w) { d.size = w.Number("the size"); }},
	    {"map", [](Draft& d, Words&) { d.grid = &d.map; }},
	    {"top", [](Draft& d, Words&) { d.grid = &d.top; }},
	    {"under", [](Draft& d, Words&) { d.grid = &d.under; }},

	    {"moves",
	        [](Draft& d, Words& w) {
		        d.written.level.MaxMoves = w.Number("the moves");
		        d.written.lacksMoves = false;
	        }},
	    {"seconds",
	        [](Draft& d, Words& w) {
		        d.written.level.TimeLimit = w.Number("the time");
		        // Lines take effect in their order, so a 'moves' line further down would set the
		        // moves again.
		        d.written.level.MaxMoves = 0;
	        }},
	    {"score", Figures({{&L::TargetScore, "the score"}})},
	    {"stars",
	        Figures({{&L::Score2Star, "the score for two stars"}, {&L::Score3Star, "the score for three stars"}})},
	    {"goals", By(ReadGoals)},
	    {"fruit", Figures({{&L::BananaCount, "how much fruit"}, {&L::BananaHaveMax, "how much at one time", 1}})},
	    {"lesson", Sets(&L::ShowHint, true)},
	    {"grade", Figures({{&L::DifficultyLevelGrade, "the grade"}})},
	    {"energy", [](Draft& d, Words& w) { d.written.level.LaserRatio = w.Real("the ratio"); }},
	    {"columns-in-view", Figures({{&L::RealColums, "how many columns"}})},
	    {"camera",
	        [](Draft& d, Words& w) {
		        d.written.level.FixColums = w.Real("columns");
		        d.written.level.FixRow = w.Real("rows");
	        }},

	    {"colours", By(ReadColours)},
	    {"covers-start-empty", Sets(&L::PreSpawnLevel, false)},
	    {"bombs", Figures({{&L::BombDropInterval, "how often bombs drop"}, {&L::BombPhase, "the count-down"}})},
	    {"butterflies", Figures({{&L::ButterflyDropInterval, "how often"}})},
	    {"time-bonuses", Figures({{&L::TimeBonusInterval, "how often"}})},
	    {"gift-boxes",
	        Figures({{&L::GiftboxDropInterval, "how often"}, {&L::GiftboxDropType, "the kind"},
	            {&L::GiftboxDropLevel, "the hits"}})},
	    {"lily-pads",
	        Figures({{&L::LilipadDropInterval, "how often"}, {&L::LilipadDropLevel, "the hits"},
	            {&L::LilipadDropMax, "at most"}})},
	    {"lily-pad-columns",
	        [](Draft& d, Words& w) {
		        // The written columns replace the list that the level starts with, instead of
		        // adding to it.
		        d.written.level.LilipadDropColumn.clear();
		        while (!w.End())
			        d.written.level.LilipadDropColumn.push_back(w.Number("0 or 1"));
	        }},
	    {"dropper", By(ReadDropper)},

	    {"puzzles", Puzzles(&L::PuzzleType, "a puzzle")},
	    {"puzzle-locks", Puzzles(&L::PuzzleLock, "a lock")},
	    {"puzzle-turns", Puzzles(&L::PuzzleDegree, "degrees")},
	    {"puzzles-are-a-goal", Sets(&L::PuzzleHide, true)},
	    {"switch-lock", Figures({{&L::SwitchLock, "the lock"}})},

	    {"entries", Places(&L::DropLocations)},
	    {"horizontal-ropes", Places(&L::HorizontalRopes)},
	    {"vertical-ropes", Places(&L::VerticalRopes)},
	    {"crocodiles", Places(&L::Chrocodiles)},
	    {"fruit-exits", Places(&L::FruitDrop)},
	    {"seeds", Places(&L::LeavesSpreadDrop)},
	    {"leaves", Places(&L::LeavesDrop)},
	    {"place", By(ReadPlacement)},
	    {"gun", By(ReadGun)},
	};
	const auto found = readers.find(word);
	return found == readers.end() ? nullptr : &found->second;
}

// ---- The text ----

struct Line
{
	int number;
	Words words;
};

bool BeginsLevel(const Line& line)
{
	return line.words.IsNext("level") || line.words.IsNext("default");
}

// Those on which something stands besides a comment.
std::vector<Line> LinesOf(std::string_view text)
{
	std::vector<Line> lines;
	// Empty lines and mere comments are counted too, though not kept, so that errors name the line
	// as an editor shows it.
	for (int number = 1; !text.empty(); number++) {
		const std::string_view line = text.substr(0, text.find('\n'));
		// The last line may have no line break. With "a\nb" the first round removes 2 characters;
		// the second would remove 2 of the 1 left, which min prevents.
		text.remove_prefix(std::min(line.size() + 1, text.size()));
		if (const Words words(line.substr(0, line.find('#'))); !words.End())
			lines.push_back({number, words});
	}
	return lines;
}

void ReadLine(Draft& draft, Words& words)
{
	// A grid has no closing word. Its rows are the lines indented deeper than 'map', 'top' or
	// 'under', and the first line that is not ends it and is read as an ordinary one.
	if (draft.grid && words.Indent() > draft.gridIndent) {
		std::vector<int>& row = draft.grid->emplace_back();
		while (!words.End())
			row.push_back(words.Code());
		return;
	}
	// Cleared before the reader runs, because the reader of a grid word sets it again. The indent
	// is noted for each word, but matters only after those.
	draft.grid = nullptr;
	draft.gridIndent = words.Indent();
	const std::string_view word = words.Next("a word");
	const Reader* reader = FindReader(word);
	if (!reader)
		throw LevelTextError("unknown word '" + std::string(word) + "'");
	(*reader)(draft, words);
	// The readers need not look for surplus words themselves, as what they leave is refused here.
	if (!words.End())
		throw LevelTextError("did not expect '" + std::string(words.Next("")) + "'");
}

// The written rows begin at the top; the board's row 0 is the bottom one.
void Fill(Grid<int>& grid, const Rows& rows, const char* name)
{
	// A grid that was not written keeps the values that LayGrids gave it.
	if (rows.empty())
		return;
	if (static_cast<int>(rows.size()) != grid.Rows())
		throw LevelTextError(std::string(name) + " has " + std::to_string(rows.size()) + " rows, the board has " +
		    std::to_string(grid.Rows()));
	for (int line = 0; line < grid.Rows(); line++) {
		if (static_cast<int>(rows[line].size()) != grid.Columns())
			throw LevelTextError(std::string(name) + ": row " + std::to_string(line + 1) + " from the top has " +
			    std::to_string(rows[line].size()) + " cells, the board is " + std::to_string(grid.Columns()) + " wide");
		for (int column = 0; column < grid.Columns(); column++)
			grid(column, grid.Rows() - 1 - line) = rows[line][column];
	}
}

// That of most rows. So a row of another width is blamed itself, be it the first.
int WidthOf(const Rows& rows)
{
	// Takes the middle one of the sorted widths, which is the common width if more than half of
	// the rows share it. Widths 8, 9 and 9 give 9, and Fill then blames the row of 8. There must
	// be at least one row.
	std::vector<std::size_t> widths;
	for (const std::vector<int>& row : rows)
		widths.push_back(row.size());
	std::ranges::sort(widths);
	return static_cast<int>(widths[widths.size() / 2]);
}

void LayGrids(Draft& draft)
{
	LevelDesign& level = draft.written.level;
	// The map decides the size if there is one. Otherwise the board is a square of the written
	// size, or of 9.
	level.Columns = draft.map.empty() ? draft.size.value_or(9) : WidthOf(draft.map);
	level.Rows = draft.map.empty() ? level.Columns : static_cast<int>(draft.map.size());
	// A level may give both, but the single size must then fit columns and rows alike, so a map
	// that is not square cannot have one.
	if (draft.size && !draft.map.empty() && (*draft.size != level.Columns || *draft.size != level.Rows))
		throw LevelTextError("the map is not of the size that the level says");
	if (level.Columns < 1 || level.Columns > LargestBoard || level.Rows < 1 || level.Rows > LargestBoard)
		throw LevelTextError("a board has 1 to 10 columns and rows");
	// The grids need their size before Fill, which compares the rows with it. Without a map, each
	// cell keeps the 1 given here.
	level.Map = Grid<int>(level.Columns, level.Rows, 1);
	level.MapTop = level.MapDown = Grid<int>(level.Columns, level.Rows);
	Fill(level.Map, draft.map, "map");
	Fill(level.MapTop, draft.top, "top");
	Fill(level.MapDown, draft.under, "under");
}

WrittenLevel ReadBlock(std::span<Line> lines, const std::string& file)
{
	Draft draft;
	draft.written.file = file;
	draft.written.line = lines.front().number;
	// Follows the line being read, so that the handler below can name it.
	int blamed = lines.front().number;
	try {
		// Only a file's first block can fail here, since ReadLevels starts the others at such a
		// line.
		if (!BeginsLevel(lines.front()))
			throw LevelTextError("'" + std::string(lines.front().words.Next("")) + "' stands before any 'level'");
		for (Line& line : lines) {
			blamed = line.number;
			ReadLine(draft, line.words);
		}
		// What is wrong with a grid shows only when all lines are read, so it is reported at the
		// line where the level begins.
		blamed = lines.front().number;
		LayGrids(draft);
	} catch (const LevelTextError& error) {
		const int level = draft.written.level.LevelNumber;
		// Gives, for example, "a.txt:12: level 7: unknown word 'mpa'". The level is left out while
		// its number is 0.
		throw LevelTextError(file + ":" + std::to_string(blamed) + ": " +
		    (level ? "level " + std::to_string(level) + ": " : "") + error.what());
	}
	// A member of a local is not moved by a plain return, so without std::move the whole level
	// would be copied.
	return std::move(draft.written);
}

} // namespace

std::vector<WrittenLevel> ReadLevels(std::string_view text, const std::string& file)
{
	std::vector<WrittenLevel> levels;
	std::vector<Line> lines = LinesOf(text);
	for (auto first = lines.begin(); first != lines.end();) {
		// The search starts one line further on, so each block has at least one line and the loop
		// always advances. Text without content gives no levels.
		const auto next = std::find_if(first + 1, lines.end(), BeginsLevel);
		levels.push_back(ReadBlock({first, next}, file));
		first = next;
	}
	return levels;
}

std::vector<WrittenLevel> ReadLevelFolder(const std::string& folder)
{
	std::error_code error;
	// The set keeps the paths sorted, as the directory itself promises no order.
	std::set<std::filesystem::path> files;
	for (const auto& entry : std::filesystem::directory_iterator(folder, error))
		if (entry.path().extension() == ".txt")
			files.insert(entry.path());
	std::vector<WrittenLevel> all;
	for (const std::filesystem::path& file : files) {
		std::string text(std::filesystem::file_size(file), '\0');
		// Binary, so that line ends are not translated and the bytes read match the size asked for
		// above.
		std::ifstream(file, std::ios::binary).read(text.data(), static_cast<std::streamsize>(text.size()));
		std::ranges::move(ReadLevels(text, file.string()), std::back_inserter(all));
	}
	return all;
}

LevelDesign ReadLevel(std::string_view text)
{
	// The text must not bring a 'level' line of its own, as that would begin a second block and be
	// refused below. The level gets the number 1, and the line numbers in errors are one higher
	// than in the text.
	std::vector<WrittenLevel> levels = ReadLevels("level 1\n" + std::string(text), "a level in the code");
	if (levels.size() != 1)
		throw LevelTextError("expected one level");
	return std::move(levels[0].level);
}
