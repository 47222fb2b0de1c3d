#pragma once

// The six colours of the pieces by name, and the two orders in which tables list them. An index into one order means
// nothing in the other.

#include <array>
#include <string_view>
#include <vector>

namespace Colors {

using Order = std::array<std::string_view, 6>;

// Pictures that exist once for each colour.
inline constexpr Order Pictures = {"blue", "red", "green", "pink", "yellow", "white"};
// Piece templates, and the colours that a level lists.
inline constexpr Order Pool = {"blue", "green", "red", "yellow", "white", "pink"};

// -1 for a name that is no colour, such as "orb" or "lilipad".
constexpr int Index(const Order& order, std::string_view name)
{
	for (int i = 0; i < 6; i++)
		if (order[static_cast<std::size_t>(i)] == name)
			return i;
	return -1;
}

// The colours that would make a line of three in a cell. colorAt(right, up) tells those around it.
template <class ColorAt>
std::vector<std::string_view> ThatWouldLineUp(ColorAt&& colorAt)
{
	std::vector<std::string_view> colors;
	for (const auto& [right, up] : {std::pair(-1, 0), {0, -1}, {1, 0}, {0, 1}}) {
		const std::string_view next = colorAt(right, up);
		if (next == colorAt(2 * right, 2 * up) || next == colorAt(-right, -up))
			colors.push_back(next);
	}
	return colors;
}

// The same, or a square.
template <class ColorAt>
std::vector<std::string_view> ThatWouldMatch(ColorAt&& colorAt)
{
	std::vector<std::string_view> colors = ThatWouldLineUp(colorAt);
	for (const auto& [right, up] : {std::pair(1, 1), {1, -1}, {-1, -1}, {-1, 1}}) {
		const std::string_view corner = colorAt(right, up);
		if (corner == colorAt(right, 0) && corner == colorAt(0, up))
			colors.push_back(corner);
	}
	return colors;
}

} // namespace Colors
