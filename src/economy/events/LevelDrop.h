#pragma once

// Things for an event that a won level leaves behind by chance. No event has such a table today: a season's shells
// come with every new level.

#include <span>
#include <string>

struct LevelDrop
{
	int id = 0;             // which of the counted things it is
	int condition1 = 0;     // how the level must have been passed
	std::string condition2; // part of the `idname` of an event that must be open; empty for none
	// Two stretches of levels. An end of 0 is none.
	int start1 = 0;
	int end1 = 0;
	int start2 = 0;
	int end2 = 0;
	int probability = 0; // per cent
	// How many, in an ordinary level and in the two harder kinds.
	int num1 = 0;
	int num2 = 0;
	int num3 = 0;
	int max = 0; // that a player can have

	bool IsShowDropIconByLevel(int level) const;
};

// Each row drops by itself. True if any does; what the last of them is, and how many, stands in the player's DropId and
// DropNum. With `justShowIcon` nothing is given.
bool updateDropItemNum(
    std::span<const LevelDrop> table, int passLevel, int passType, int levelType, bool justShowIcon); // offered
