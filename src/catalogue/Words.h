#pragma once

// The words of one line of a level text, taken one after the other. Whoever asks for a word says what it is to be: if
// it is missing or something else, that goes into a LevelTextError.

#include "level/LevelDesign.h"

#include <string_view>
#include <utility>

class Words
{
public:
	explicit Words(std::string_view line);

	std::size_t Indent() const { return indent; }
	bool End() const { return rest.empty(); }

	std::string_view Next(const char* what);
	bool IsNext(std::string_view word) const;
	// Takes the next word if it is this one.
	bool Skip(std::string_view word);
	int Number(const char* what);
	float Real(const char* what);

	// "." is no cell, a letter is a piece of that colour, anything else a cell code.
	int Code(const char* what = "a cell code");
	// "code*count"
	std::pair<int, int> CodeAndCount();
	// "column,row" or "column,row:level"; level 0 stands for a bare entry.
	DropLocation Place();
	// The rest of the line, as it is written.
	std::string_view Rest() { return std::exchange(rest, {}); }

private:
	void SkipBlanks();

	std::string_view rest;
	std::size_t indent = 0;
};
