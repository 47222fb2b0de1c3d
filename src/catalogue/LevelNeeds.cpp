/*
 * Reads what a level needs, one need for each call of Read, and adds it to the list for its kind.
 * The first word picks the form; a word that names no form is taken for the name of a list, with a
 * count and optional limits.
 */
#include "catalogue/LevelNeeds.h"

#include "catalogue/LevelText.h"
#include "catalogue/Words.h"

#include <algorithm>

static LevelNeeds::List ReadList(std::string_view word, Words& words)
{
	// The optional parts are looked for in this one order, so a line must keep to it.
	LevelNeeds::List list;
	list.list = word;
	list.count = words.Number("how many");
	if (words.Skip("strength"))
		list.strength = words.Number("the strength");
	if (words.Skip("columns"))
		list.columns = words.Range("columns");
	if (words.Skip("rows"))
		list.rows = words.Range("rows");
	list.topmost = words.Skip("topmost");
	list.bare = words.Skip("bare");
	if (words.Skip("at"))
		list.at = words.Areas();
	return list;
}

void LevelNeeds::Read(Words& words)
{
	const std::string_view what = words.Next("what the level needs");
	if (what == "cells") {
		while (!words.End())
			cells.push_back(words.CodeAndCount());
	} else if (what == "code") {
		// One code is read before 'at' is looked for, so the list of codes is never empty.
		CodesAt pinned;
		do
			pinned.codes.push_back(words.Code("cell codes, 'at' and cells"));
		while (!words.Skip("at"));
		pinned.cells = words.Areas();
		codesAt.push_back(std::move(pinned));
	} else if (what == "cell") {
		words.Expect("at");
		std::ranges::copy(words.Areas(), std::back_inserter(solid));
	} else if (what == "empty") {
		if (words.Skip("columns"))
			std::ranges::copy(words.Range("columns"), std::back_inserter(emptyColumns));
		if (words.Skip("rows"))
			std::ranges::copy(words.Range("rows"), std::back_inserter(emptyRows));
	} else if (what == "no-empty-edge") {
		noEmptyEdge = true;
	} else if (what == "place") {
		Placement placement;
		placement.count = words.Number("how many");
		placement.name = words.Next("the placement's name");
		if (words.Skip("on"))
			placement.on = words.Code();
		if (words.Skip("at"))
			placement.at = words.Areas();
		placements.push_back(std::move(placement));
	} else if (what == "same") {
		const std::string list(words.Next("a list"));
		words.Expect("as");
		sameLists.push_back({list, words.Number("a level")});
	} else if (what == "board-of") {
		boardOf = words.Number("a level");
	} else if (what == "map-of") {
		mapOf = words.Number("a level");
	} else {
		lists.push_back(ReadList(what, words));
	}
}

void LevelNeeds::PinEmptyLines(int boardColumns, int boardRows)
{
	// Makes the empty lines ordinary pinned cells with code 0, which takes the board's size. Where
	// an empty column crosses an empty row the cell is listed twice: one of each on a 9 by 9 board
	// gives 18 entries for 17 cells.
	CodesAt empty = {.codes = {0}};
	for (const int column : emptyColumns)
		for (int row = 0; row < boardRows; row++)
			empty.cells.push_back({column, row});
	for (const int row : emptyRows)
		for (int column = 0; column < boardColumns; column++)
			empty.cells.push_back({column, row});
	codesAt.push_back(std::move(empty));
}
