#pragma once

// The six colours of the pieces by name, and the three orders in which tables list them. An index into one order means
// nothing in another.

#include <array>
#include <string_view>

namespace Colors {

using Order = std::array<std::string_view, 6>;

// Pictures that exist once for each colour.
inline constexpr Order Pictures = {"blue", "red", "green", "pink", "yellow", "white"};
// Piece templates, and the colours that a level lists.
inline constexpr Order Pool = {"blue", "green", "red", "yellow", "white", "pink"};
// Runs of coloured cell codes in a level's map.
inline constexpr Order Codes = {"blue", "green", "red", "pink", "yellow", "white"};

// -1 for a name that is no colour, such as "orb" or "lilipad".
constexpr int Index(const Order& order, std::string_view name)
{
	for (int i = 0; i < 6; i++)
		if (order[static_cast<std::size_t>(i)] == name)
			return i;
	return -1;
}

} // namespace Colors
