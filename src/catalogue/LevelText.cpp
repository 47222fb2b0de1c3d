#include "catalogue/LevelText.h"

#include "engine/core/Number.h"
#include "level/GoalKind.h"
#include "pieces/Colors.h"

#include <algorithm>
#include <array>
#include <optional>
#include <unordered_map>

namespace {

constexpr int LargestBoard = 10;

// The words of one line, taken one by one.
class Words
{
public:
	explicit Words(std::string_view line) : rest(line)
	{
		SkipBlanks();
		indent = line.size() - rest.size();
	}

	std::size_t Indent() const { return indent; }

	bool End() const { return rest.empty(); }

	std::string_view Next(const char* what)
	{
		if (End())
			throw LevelTextError(std::string("expected ") + what);
		std::size_t length = 0;
		while (length < rest.size() && !IsBlank(rest[length]))
			length++;
		std::string_view word = rest.substr(0, length);
		rest.remove_prefix(length);
		SkipBlanks();
		return word;
	}

	bool Skip(std::string_view word)
	{
		if (!rest.starts_with(word) || (rest.size() > word.size() && !IsBlank(rest[word.size()])))
			return false;
		rest.remove_prefix(word.size());
		SkipBlanks();
		return true;
	}

	int Number(const char* what) { return ToNumber(Next(what), what); }
	int Number(const char* what, int otherwise) { return End() ? otherwise : Number(what); }
	float Real(const char* what) { return ToNumber<float>(Next(what), what); }

	template <class T = int>
	static T ToNumber(std::string_view word, const char* what)
	{
		if (const std::optional<T> number = NumberIn<T>(word))
			return *number;
		throw LevelTextError(std::string("expected ") + what + ", found '" + std::string(word) + "'");
	}

private:
	static bool IsBlank(char c) { return c == ' ' || c == '\t' || c == '\r'; }
	void SkipBlanks()
	{
		while (!rest.empty() && IsBlank(rest.front()))
			rest.remove_prefix(1);
	}
	std::string_view rest;
	std::size_t indent = 0;
};

// "." is no cell, a letter is a piece of that colour, anything else a cell code.
int ToCode(std::string_view word)
{
	static constexpr std::string_view letters = "bgrpyw";
	if (word == ".")
		return 0;
	if (word.size() == 1)
		if (std::size_t colour = letters.find(word[0]); colour != letters.npos)
			return -3 - static_cast<int>(colour);
	return Words::ToNumber(word, "a cell code");
}

// "code*count"
std::pair<std::string_view, int> ToPair(std::string_view word)
{
	std::size_t star = word.find('*');
	if (star == word.npos)
		throw LevelTextError("expected code*count, found '" + std::string(word) + "'");
	return {word.substr(0, star), Words::ToNumber(word.substr(star + 1), "a count")};
}

// "column,row" or "column,row:level"; level 0 stands for a bare entry, which has no name either.
DropLocation ToCell(std::string_view word)
{
	std::size_t comma = word.find(',');
	if (comma == word.npos)
		throw LevelTextError("expected column,row, found '" + std::string(word) + "'");
	std::size_t colon = std::min(word.find(':'), word.size());
	DropLocation cell;
	cell.column = Words::ToNumber(word.substr(0, comma), "a column");
	cell.row = Words::ToNumber(word.substr(comma + 1, colon - comma - 1), "a row");
	if (colon < word.size())
		cell.level = Words::ToNumber(word.substr(colon + 1), "a level");
	if (cell.level == 0)
		cell.dropName.reset();
	return cell;
}

void ReadCells(Words& words, std::vector<DropLocation>& list)
{
	while (!words.End())
		list.push_back(ToCell(words.Next("a cell")));
}

// "1,3-5" -> 1 3 4 5
std::vector<int> ToRange(std::string_view word)
{
	std::vector<int> all;
	while (!word.empty()) {
		std::size_t comma = std::min(word.find(','), word.size());
		std::string_view part = word.substr(0, comma);
		auto dash = std::size_t(std::find(part.begin(), part.end(), '-') - part.begin());
		int from = Words::ToNumber(part.substr(0, dash), "a number");
		int to = dash < part.size() ? Words::ToNumber(part.substr(dash + 1), "a number") : from;
		if (from > to || to >= LargestBoard)
			throw LevelTextError("'" + std::string(part) + "' lies on no board");
		for (int number = from; number <= to; number++)
			all.push_back(number);
		word.remove_prefix(std::min(comma + 1, word.size()));
	}
	return all;
}

// The rest of the line: cells, or areas such as "2,0-7" column by column.
std::vector<Cell> ReadAreas(Words& words)
{
	std::vector<Cell> cells;
	do {
		const std::string_view word = words.Next("a cell");
		const std::size_t comma = word.find(',');
		if (comma == word.npos || comma == 0 || word.rfind(',') != comma || word.ends_with(','))
			throw LevelTextError("expected column,row, found '" + std::string(word) + "'");
		for (const int column : ToRange(word.substr(0, comma)))
			for (const int row : ToRange(word.substr(comma + 1)))
				cells.push_back({column, row});
	} while (!words.End());
	return cells;
}

using Rows = std::vector<std::vector<int>>;

// A level in the making.
struct Draft
{
	explicit Draft(WrittenLevel& written) : written(written) { written.lacksMoves = true; }

	WrittenLevel& written;
	Rows map, top, under;
	std::optional<int> size;
	std::vector<int> emptyColumns, emptyRows; // they become cells once the size is known
	Rows* grid = nullptr;                     // the lines that stand deeper than its word belong to it
	std::size_t gridIndent = 0;

	LevelDesign& Record() { return written.level; }
};

void ReadGun(Draft& draft, Words& words)
{
	static constexpr std::array<std::string_view, 4> directions = {"up", "down", "left", "right"};
	DropLocation cell = ToCell(words.Next("a cell"));
	SC gun;
	gun.column = cell.column;
	gun.row = cell.row;
	gun.prefab = words.Next("the gun's name");
	gun.targetName = words.Next("what it collects");
	gun.targetNum = words.Number("how many it collects");
	std::string_view direction = words.Next("up, down, left or right");
	auto found = std::find(directions.begin(), directions.end(), direction);
	if (found == directions.end())
		throw LevelTextError("expected up, down, left or right, found '" + std::string(direction) + "'");
	gun.direction = static_cast<int>(found - directions.begin()) + 1;
	gun.show = words.Skip("made-here");
	draft.Record().SuperCell.push_back(gun);
}

void ReadDropper(Draft& draft, Words& words)
{
	DropLocation cell = ToCell(words.Next("a cell"));
	DropperLocation dropper;
	dropper.column = cell.column;
	dropper.row = cell.row;
	dropper.isShow = words.Skip("shown");
	if (!words.Skip("gives"))
		throw LevelTextError("expected 'gives' and cell codes");
	while (!words.End() && !words.Skip("at-most"))
		dropper.dropList.push_back(ToCode(words.Next("a cell code")));
	if (dropper.dropList.empty())
		throw LevelTextError("a dropper must give something");
	while (!words.End()) {
		auto [code, count] = ToPair(words.Next("code*count"));
		dropper.dropMax.push_back(ToCode(code));
		dropper.dropMax.push_back(count);
	}
	draft.Record().DropperLocations.push_back(std::move(dropper));
}

LevelNeeds::List ReadListNeed(std::string_view word, Words& words)
{
	LevelNeeds::List list;
	list.list = word;
	list.count = words.Number("how many");
	if (words.Skip("strength"))
		list.strength = words.Number("the strength");
	if (words.Skip("columns"))
		list.columns = ToRange(words.Next("columns"));
	if (words.Skip("rows"))
		list.rows = ToRange(words.Next("rows"));
	list.topmost = words.Skip("topmost");
	list.bare = words.Skip("bare");
	if (words.Skip("at"))
		list.at = ReadAreas(words);
	return list;
}

void ReadNeed(Draft& draft, Words& words)
{
	LevelNeeds& needs = draft.written.needs;
	const auto expect = [&words](const char* word) {
		if (!words.Skip(word))
			throw LevelTextError(std::string("expected '") + word + "'");
	};
	std::string_view what = words.Next("what the level needs");
	if (what == "cells") {
		while (!words.End()) {
			auto [code, count] = ToPair(words.Next("code*count"));
			needs.cells.emplace_back(ToCode(code), count);
		}
	} else if (what == "code") {
		LevelNeeds::CodesAt& pinned = needs.codesAt.emplace_back();
		do
			pinned.codes.push_back(ToCode(words.Next("cell codes, 'at' and cells")));
		while (!words.Skip("at"));
		pinned.cells = ReadAreas(words);
	} else if (what == "cell") {
		expect("at");
		std::ranges::copy(ReadAreas(words), std::back_inserter(needs.solid));
	} else if (what == "empty") {
		if (words.Skip("columns"))
			std::ranges::copy(ToRange(words.Next("columns")), std::back_inserter(draft.emptyColumns));
		if (words.Skip("rows"))
			std::ranges::copy(ToRange(words.Next("rows")), std::back_inserter(draft.emptyRows));
	} else if (what == "no-empty-edge") {
		needs.noEmptyEdge = true;
	} else if (what == "place") {
		LevelNeeds::Placement& placement = needs.placements.emplace_back();
		placement.count = words.Number("how many");
		placement.name = words.Next("the placement's name");
		if (words.Skip("on"))
			placement.on = ToCode(words.Next("a cell code"));
		if (words.Skip("at"))
			placement.at = ReadAreas(words);
	} else if (what == "same") {
		const std::string list(words.Next("a list"));
		expect("as");
		needs.sameLists.push_back({list, words.Number("a level")});
	} else if (what == "board-of") {
		needs.boardOf = words.Number("a level");
	} else if (what == "map-of") {
		needs.mapOf = words.Number("a level");
	} else {
		needs.lists.push_back(ReadListNeed(what, words));
	}
}

using Reader = void (*)(Draft&, Words&);

const std::unordered_map<std::string_view, Reader>& Readers()
{
	static const std::unordered_map<std::string_view, Reader> readers = {
	    {"size", [](Draft& d, Words& w) { d.size = w.Number("the size"); }},
	    {"moves",
	        [](Draft& d, Words& w) {
		        d.Record().MaxMoves = w.Number("the moves");
		        d.written.lacksMoves = false;
	        }},
	    {"seconds", [](Draft& d, Words& w) { d.Record().TimeLimit = w.Number("the time"); }},
	    {"score", [](Draft& d, Words& w) { d.Record().TargetScore = w.Number("the score"); }},
	    {"colours",
	        [](Draft& d, Words& w) {
		        d.Record().JewelTypes = w.Number("how many colours");
		        if (!w.End())
			        d.Record().Colors.clear();
		        while (!w.End()) {
			        const std::string& colour = d.Record().Colors.emplace_back(w.Next("a colour"));
			        if (Colors::Index(Colors::Pool, colour) < 0)
				        throw LevelTextError("there is no colour '" + colour + "'");
		        }
	        }},
	    {"stars",
	        [](Draft& d, Words& w) {
		        d.Record().Score2Star = w.Number("the score for two stars");
		        d.Record().Score3Star = w.Number("the score for three stars");
	        }},
	    {"goals",
	        [](Draft& d, Words& w) {
		        while (!w.End()) {
			        const std::string name(w.Next("a goal"));
			        if (!GoalKind::Find(name))
				        throw LevelTextError("there is no goal '" + name + "'");
			        d.Record().Goals.push_back({name, w.Number("its count")});
		        }
	        }},
	    {"fruit",
	        [](Draft& d, Words& w) {
		        d.Record().BananaCount = w.Number("how much fruit");
		        d.Record().BananaHaveMax = w.Number("how much at one time", 1);
	        }},
	    {"lesson", [](Draft& d, Words&) { d.Record().ShowHint = true; }},
	    {"grade", [](Draft& d, Words& w) { d.Record().DifficultyLevelGrade = w.Number("the grade"); }},
	    {"energy", [](Draft& d, Words& w) { d.Record().LaserRatio = w.Real("the ratio"); }},
	    {"covers-start-empty", [](Draft& d, Words&) { d.Record().PreSpawnLevel = false; }},
	    {"camera",
	        [](Draft& d, Words& w) {
		        d.Record().FixColums = w.Real("columns");
		        d.Record().FixRow = w.Real("rows");
	        }},
	    {"bombs",
	        [](Draft& d, Words& w) {
		        d.Record().BombDropInterval = w.Number("how often bombs drop");
		        d.Record().BombPhase = w.Number("the count-down");
	        }},
	    {"butterflies", [](Draft& d, Words& w) { d.Record().ButterflyDropInterval = w.Number("how often"); }},
	    {"time-bonuses", [](Draft& d, Words& w) { d.Record().TimeBonusInterval = w.Number("how often"); }},
	    {"gift-boxes",
	        [](Draft& d, Words& w) {
		        d.Record().GiftboxDropInterval = w.Number("how often");
		        d.Record().GiftboxDropType = w.Number("the kind");
		        d.Record().GiftboxDropLevel = w.Number("the hits");
	        }},
	    {"lily-pads",
	        [](Draft& d, Words& w) {
		        d.Record().LilipadDropInterval = w.Number("how often");
		        d.Record().LilipadDropLevel = w.Number("the hits");
		        d.Record().LilipadDropMax = w.Number("at most");
	        }},
	    {"lily-pad-columns",
	        [](Draft& d, Words& w) {
		        d.Record().LilipadDropColumn.clear();
		        while (!w.End())
			        d.Record().LilipadDropColumn.push_back(w.Number("0 or 1"));
	        }},
	    {"puzzles",
	        [](Draft& d, Words& w) {
		        LevelDesign& level = d.Record();
		        for (int* type : {&level.PuzzleType, &level.PuzzleType2, &level.PuzzleType3, &level.PuzzleType4})
			        *type = w.Number("a puzzle", -1);
	        }},
	    {"puzzle-locks",
	        [](Draft& d, Words& w) {
		        LevelDesign& level = d.Record();
		        for (int* lock : {&level.PuzzleLock, &level.PuzzleLock2, &level.PuzzleLock3, &level.PuzzleLock4})
			        *lock = w.Number("a lock", 0);
	        }},
	    {"puzzles-are-a-goal", [](Draft& d, Words&) { d.Record().PuzzleHide = true; }},
	    {"switch-lock", [](Draft& d, Words& w) { d.Record().SwitchLock = w.Number("the lock"); }},
	    {"entries", [](Draft& d, Words& w) { ReadCells(w, d.Record().DropLocations); }},
	    {"horizontal-ropes", [](Draft& d, Words& w) { ReadCells(w, d.Record().HorizontalRopes); }},
	    {"vertical-ropes", [](Draft& d, Words& w) { ReadCells(w, d.Record().VerticalRopes); }},
	    {"crocodiles", [](Draft& d, Words& w) { ReadCells(w, d.Record().Chrocodiles); }},
	    {"fruit-exits", [](Draft& d, Words& w) { ReadCells(w, d.Record().FruitDrop); }},
	    {"seeds", [](Draft& d, Words& w) { ReadCells(w, d.Record().LeavesSpreadDrop); }},
	    {"leaves", [](Draft& d, Words& w) { ReadCells(w, d.Record().LeavesDrop); }},
	    {"place",
	        [](Draft& d, Words& w) {
		        std::string name(w.Next("the placement's name"));
		        std::vector<DropLocation>& list = d.Record().AllDrop;
		        std::size_t first = list.size();
		        ReadCells(w, list);
		        for (std::size_t i = first; i < list.size(); i++)
			        list[i].dropName = name;
	        }},
	    {"gun", ReadGun},
	    {"dropper", ReadDropper},
	    {"map", [](Draft& d, Words&) { d.grid = &d.map; }},
	    {"top", [](Draft& d, Words&) { d.grid = &d.top; }},
	    {"under", [](Draft& d, Words&) { d.grid = &d.under; }},
	    {"needs", ReadNeed},
	    {"allow", [](Draft& d, Words& w) { d.written.allowed.emplace_back(w.Next("a rule")); }},
	};
	return readers;
}

// The written rows begin at the top; the board's row 0 is the bottom one.
void Fill(Grid<int>& grid, const Rows& rows, const char* name)
{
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

// That of most rows, so that a wrong one is blamed itself, be it the first.
int WidthOf(const Rows& rows)
{
	std::vector<std::size_t> widths;
	for (const std::vector<int>& row : rows)
		widths.push_back(row.size());
	std::ranges::sort(widths);
	return static_cast<int>(widths[widths.size() / 2]);
}

void Finish(Draft& draft)
{
	LevelDesign& level = draft.Record();
	level.Columns = draft.map.empty() ? draft.size.value_or(9) : WidthOf(draft.map);
	level.Rows = draft.map.empty() ? level.Columns : static_cast<int>(draft.map.size());
	if (draft.size && !draft.map.empty() && (*draft.size != level.Columns || *draft.size != level.Rows))
		throw LevelTextError("the map is not of the size that the level says");
	if (level.Columns < 1 || level.Columns > LargestBoard || level.Rows < 1 || level.Rows > LargestBoard)
		throw LevelTextError("a board has 1 to 10 columns and rows");
	level.Map = Grid<int>(level.Columns, level.Rows, 1);
	level.MapTop = level.MapDown = Grid<int>(level.Columns, level.Rows);
	Fill(level.Map, draft.map, "map");
	Fill(level.MapTop, draft.top, "top");
	Fill(level.MapDown, draft.under, "under");

	LevelNeeds::CodesAt empty = {.codes = {0}};
	for (const int column : draft.emptyColumns)
		for (int row = 0; row < level.Rows; row++)
			empty.cells.push_back({column, row});
	for (const int row : draft.emptyRows)
		for (int column = 0; column < level.Columns; column++)
			empty.cells.push_back({column, row});
	if (!empty.cells.empty())
		draft.written.needs.codesAt.push_back(std::move(empty));
}

} // namespace

std::vector<WrittenLevel> ReadLevels(std::string_view text, const std::string& file)
{
	std::vector<WrittenLevel> levels;
	levels.reserve(100);
	std::optional<Draft> draft;
	int number = 0;
	auto finish = [&] {
		if (!draft)
			return;
		int here = std::exchange(number, draft->written.line);
		Finish(*draft);
		number = here;
	};
	try {
		while (!text.empty()) {
			std::size_t end = std::min(text.find('\n'), text.size());
			std::string_view line = text.substr(0, end);
			text.remove_prefix(std::min(end + 1, text.size()));
			number++;
			line = line.substr(0, line.find('#'));
			Words words(line);
			if (words.End())
				continue;
			std::size_t indent = words.Indent();

			if (draft && draft->grid && indent > draft->gridIndent) {
				std::vector<int>& row = draft->grid->emplace_back();
				while (!words.End())
					row.push_back(ToCode(words.Next("a cell code")));
				continue;
			}
			std::string_view word = words.Next("a word");
			if (word == "level" || word == "default") {
				finish();
				draft.emplace(levels.emplace_back());
				draft->written.file = file;
				draft->written.line = number;
				const auto levelNumber = [&words](const char* what) {
					const int written = words.Number(what);
					if (written < 1 || written > 9999)
						throw LevelTextError("levels have the numbers 1 to 9999");
					return written;
				};
				if (word == "level") {
					draft->Record().LevelNumber = levelNumber("the level's number");
				} else {
					draft->written.from = levelNumber("the first level");
					draft->written.to = levelNumber("the last level");
				}
			} else {
				auto reader = Readers().find(word);
				if (reader == Readers().end())
					throw LevelTextError("unknown word '" + std::string(word) + "'");
				if (!draft)
					throw LevelTextError("'" + std::string(word) + "' stands before any 'level'");
				draft->grid = nullptr;
				draft->gridIndent = indent;
				reader->second(*draft, words);
			}
			if (!words.End())
				throw LevelTextError("did not expect '" + std::string(words.Next("")) + "'");
		}
		finish();
	} catch (const LevelTextError& error) {
		std::string place = file + ":" + std::to_string(number) + ": ";
		if (draft && draft->Record().LevelNumber)
			place += "level " + std::to_string(draft->Record().LevelNumber) + ": ";
		throw LevelTextError(place + error.what());
	}
	return levels;
}

LevelDesign ReadLevel(std::string_view text)
{
	std::vector<WrittenLevel> levels = ReadLevels("level 1\n" + std::string(text), "a level in the code");
	if (levels.size() != 1)
		throw LevelTextError("expected one level");
	return std::move(levels[0].level);
}
