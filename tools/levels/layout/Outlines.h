#pragma once

// The silhouettes of boards. One is cut from the full rectangle in up to four ways: a profile for its top, one for its
// bottom, one for its sides, and windows. Some combinations have a name, such as the heart, and are liked best.

#include "layout/Area.h"
#include "layout/Chance.h"

#include <array>
#include <string_view>

struct Outline
{
	Area cells;
	float cost = 0;
	std::array<std::string_view, 2> words; // of its edge and its windows; either may be empty
};

class OutlineCutter
{
public:
	explicit OutlineCutter(Bounds frame);
	Outline Any(Chance& chance) const;
	// With a wall, for teleporters to lead through: one room is so wide, or two are with a third between them.
	Outline Rooms(int width, Chance& chance) const;
	Outline Full() const { return {all, 0, {"rectangle"}}; }

private:
	struct Cut
	{
		Area holes;
		float cost = 0;
		std::string_view name;
	};
	Cut Top(std::string_view depths, float cost, std::string_view name = {}) const;
	Cut Sides(std::string_view depths, float cost, std::string_view name = {}) const;
	Area Flipped(Area holes) const { return holes.Flipped(frame.bottom, frame.top); }
	Area Mirrored(Area holes) const { return holes.Mirrored(frame.left, frame.right); }
	void AddWindows();
	void AddLopsided();
	Cut Freehand(Chance& chance) const;

	Bounds frame;
	Area all;
	std::vector<Cut> named, profiles, sides, windows, lopsided;
};
