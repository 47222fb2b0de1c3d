#pragma once

// The boards that are there already: a new one must not look like any of them, and least of all like its neighbours.

#include "catalogue/LevelText.h"
#include "layout/Area.h"

#include <map>

// Its cells, pushed into the bottom left corner.
Area OutlineOf(const Level& level);
bool IsRectangle(Area outline);
bool HasMirroredOutline(const Level& level);
// Codes too; all teleporters of one end look alike, and so do the cells of a large thing.
bool IsMirrored(const Level& level);
bool IsMirroredCodeByCode(const Level& level);

// Too much so for two levels in a row.
bool AreAlike(const Level& one, const Level& other);

class Gallery
{
public:
	// In place of an earlier board of that level.
	void Hang(const WrittenLevel& written);
	void Remove(int number) { boards.erase(number); }
	const WrittenLevel* Find(int number) const;

	// Among the thousand levels around this one.
	std::map<Area, int> OutlineCounts(int number) const;
	// What it costs that the board has something in common with those just before and after it.
	float Sameness(const WrittenLevel& written) const;
	// No copy, no outline that is used too often, not like a neighbour.
	bool Admits(const WrittenLevel& written) const;

	static constexpr int MostOfOneOutline = 24;

private:
	struct Board
	{
		WrittenLevel written;
		Area outline;
	};
	std::map<int, Board> boards;
};
