#pragma once

// The six colours of the pieces by name, and the three orders in which tables list them. An index into one order means
// nothing in another.

#include <array>
#include <string_view>
#include <vector>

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

// The colours that would make a line of three or a square in a cell. colorAt(right, up) tells those around it.
template <class ColorAt>
std::vector<std::string_view> ThatWouldMatch(ColorAt&& colorAt)
{
	const auto same = [](std::string_view one, std::string_view other) {
		return one == other ? one : std::string_view();
	};
	std::vector<std::string_view> colors;
	for (const auto& [right, up] : {std::pair(-1, 0), {0, -1}, {1, 0}, {0, 1}}) {
		// The two behind, the two beside, and the square that this way and the next one enclose.
		colors.push_back(same(colorAt(right, up), colorAt(2 * right, 2 * up)));
		colors.push_back(same(colorAt(right, up), colorAt(-right, -up)));
		colors.push_back(same(same(colorAt(right, up), colorAt(-up, right)), colorAt(right - up, up + right)));
	}
	return colors;
}

} // namespace Colors
