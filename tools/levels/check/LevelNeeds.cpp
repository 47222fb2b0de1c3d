#include "LevelNeeds.h"

#include "catalogue/Words.h"
#include "data/save/GameUtil.h"
#include "engine/core/Number.h"

#include <algorithm>

namespace {

// "1,3-5" is 1 3 4 5.
std::vector<int> Range(std::string_view word)
{
	std::vector<int> all;
	for (const std::string_view part : GameUtil::Split(word, ',')) {
		const auto ends = GameUtil::Split(part, '-');
		const std::optional<int> from = NumberIn(ends.front()), to = NumberIn(ends.back());
		if (!from || !to || *from > *to || *to >= LargestBoard)
			throw LevelTextError("'" + std::string(part) + "' lies on no board");
		for (int number = *from; number <= *to; number++)
			all.push_back(number);
	}
	return all;
}

// The rest of the line: cells, or areas such as "2,0-7" column by column.
std::vector<Cell> Areas(Words& words)
{
	std::vector<Cell> cells;
	do {
		const std::string_view word = words.Next("a cell");
		const auto parts = GameUtil::Split(word, ',');
		if (parts.size() != 2)
			throw LevelTextError("expected column,row, found '" + std::string(word) + "'");
		for (const int column : Range(parts[0]))
			for (const int row : Range(parts[1]))
				cells.push_back({column, row});
	} while (!words.End());
	return cells;
}

void Expect(Words& words, std::string_view word)
{
	if (!words.Skip(word))
		throw LevelTextError("expected '" + std::string(word) + "'");
}

LevelNeeds::List ReadList(std::string_view word, Words& words)
{
	LevelNeeds::List list;
	list.list = word;
	list.count = words.Number("how many");
	if (words.Skip("strength"))
		list.strength = words.Number("the strength");
	if (words.Skip("columns"))
		list.columns = Range(words.Next("columns"));
	if (words.Skip("rows"))
		list.rows = Range(words.Next("rows"));
	list.topmost = words.Skip("topmost");
	list.bare = words.Skip("bare");
	if (words.Skip("at"))
		list.at = Areas(words);
	return list;
}

} // namespace

void LevelNeeds::Read(const WrittenLevel& written)
{
	for (const std::string& line : written.needs) {
		Words words(line);
		Read(words, written.level);
		if (!words.End())
			throw LevelTextError("did not expect '" + std::string(words.Rest()) + "'");
	}
}

void LevelNeeds::Read(Words& words, const LevelDesign& level)
{
	const std::string_view what = words.Next("what the level needs");
	if (what == "cells") {
		while (!words.End())
			cells.push_back(words.CodeAndCount());
	} else if (what == "code") {
		CodesAt pinned;
		do
			pinned.codes.push_back(words.Code("cell codes, 'at' and cells"));
		while (!words.Skip("at"));
		pinned.cells = Areas(words);
		codesAt.push_back(std::move(pinned));
	} else if (what == "cell") {
		Expect(words, "at");
		std::ranges::copy(Areas(words), std::back_inserter(solid));
	} else if (what == "empty") {
		// Its cells have the code 0.
		CodesAt empty = {.codes = {0}};
		if (words.Skip("columns"))
			for (const int column : Range(words.Next("columns")))
				for (int row = 0; row < level.Rows; row++)
					empty.cells.push_back({column, row});
		if (words.Skip("rows"))
			for (const int row : Range(words.Next("rows")))
				for (int column = 0; column < level.Columns; column++)
					empty.cells.push_back({column, row});
		codesAt.push_back(std::move(empty));
	} else if (what == "no-empty-edge") {
		noEmptyEdge = true;
	} else if (what == "place") {
		Placement placement;
		placement.count = words.Number("how many");
		placement.name = words.Next("the placement's name");
		if (words.Skip("on"))
			placement.on = words.Code();
		if (words.Skip("at"))
			placement.at = Areas(words);
		placements.push_back(std::move(placement));
	} else if (what == "same") {
		const std::string list(words.Next("a list"));
		Expect(words, "as");
		sameLists.push_back({list, words.Number("a level")});
	} else if (what == "board-of") {
		boardOf = words.Number("a level");
	} else if (what == "map-of") {
		mapOf = words.Number("a level");
	} else {
		lists.push_back(ReadList(what, words));
	}
}
