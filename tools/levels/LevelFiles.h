#pragma once

// The level files as text, so that a board can be written into them and all else stays as a person wrote it. What the
// workshop adds to a level begins with its `drawn` line and ends with the level; without that part the level is open.

#include "catalogue/LevelText.h"

#include <functional>
#include <map>

class LevelFiles
{
public:
	explicit LevelFiles(const std::string& folder);

	std::vector<int> Numbers() const;
	// As it is written now.
	WrittenLevel Read(int number) const;
	// Without what the workshop has added.
	WrittenLevel Open(int number) const;
	// With this in place of it.
	WrittenLevel With(int number, const std::string& drawing) const;
	const std::string& DrawingOf(int number) const { return blocks.at(number).drawing; }

	// Writes its file, and leaves what others have changed there meanwhile. Throws for a level whose board was given
	// or is made by hand.
	void Put(int number, const std::string& drawing);
	// Each line that begins with the first words goes on with the second ones, in a level of any kind; none take the
	// line away. New lines come last before the board.
	void Say(int number, const std::vector<std::pair<std::string, std::string>>& lines);
	// Whether the workshop may draw it.
	bool IsOurs(int number) const;

private:
	struct Block
	{
		std::string file;
		std::string fixed, drawing;
	};
	// Lets `change` have the level as its file has it now, and writes what comes of it.
	void Rewrite(int number, const std::function<void(Block&)>& change);

	std::map<int, Block> blocks;
};

// The lines that `board` has more than `open`.
std::string DrawingText(const WrittenLevel& open, const WrittenLevel& board);

// As a map writes it: "17", "." or "r".
std::string CodeText(int code);
