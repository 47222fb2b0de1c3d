#pragma once

// One board in the making: the level with the codes that it has so far, and what they have cost.

#include "layout/Carver.h"
#include "layout/Site.h"

struct Drawing
{
	Drawing(const Brief& brief, const Site& site);

	WrittenLevel written;
	Area blank;  // cells that have no code yet
	Area buried; // figures lie here
	float cost = 0;
	float taste = 0;

	int Code(Cell cell) const { return written.level.Map(cell.Column, cell.Row); }
	void Paint(Area cells, int code);
	// Takes on the cost; says of a large figure what it is, in the level's `drawn` line.
	Area Accept(const Carving& carving, std::string_view what = {});

	// The cells that have a code, and for whose material the test holds.
	template <class Test>
	Area Where(Test test) const
	{
		Area found;
		for (const Cell cell : cells - blank)
			if (test(Material::Of(Code(cell))))
				found |= Area::At(cell);
		return found;
	}
	Area Where(Role role) const;
	// Cells with a piece that can be swapped and matched from the start.
	Area Playroom() const;
	// Cells that pieces fall through from the start.
	Area Passable() const;

private:
	Area cells;
};
