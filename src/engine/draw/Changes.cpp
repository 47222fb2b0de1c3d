/*
 * Gives each tile a 64-bit number, mixed from the background and the strokes over it in their
 * order, and compares it with the number from the call before. Changed tiles are joined along
 * their row, then with equal spans of the row above, so that fewer rectangles come out. The next
 * Find overwrites the list that it returns.
 */
#include "engine/draw/Changes.h"

#include <algorithm>
#include <bit>

namespace {

constexpr int TileSize = 32;

void Mix(std::uint64_t& look, std::uint64_t value)
{
	// The rotation and the multiplication make the order count, so two strokes that swap places
	// change the number.
	look = (std::rotl(look, 23) ^ value) * 0x9e3779b97f4a7c15;
}

void Mix(std::uint64_t& look, Vec2 value)
{
	// Takes the bits as they are: 0 and -0 differ, which at worst paints a tile needlessly.
	Mix(look, std::bit_cast<std::uint64_t>(value));
}

// A number that is another one wherever strokes look different.
std::uint64_t LookOf(const Stroke& stroke)
{
	std::uint64_t look = stroke.picture ? stroke.picture->Serial() : stroke.color;
	for (const Vec2 value : {stroke.back.right, stroke.back.up, stroke.back.origin, stroke.part.from, stroke.part.to})
		Mix(look, value);
	Mix(look, std::bit_cast<std::uint64_t>(stroke.tint));
	Mix(look, stroke.glows);
	for (const int edge : {stroke.area.left, stroke.area.top, stroke.area.right, stroke.area.bottom})
		Mix(look, static_cast<std::uint64_t>(edge));
	return look;
}

} // namespace

Changes::Changes(int width, int height)
    : frame{0, 0, width, height},
      columns((width + TileSize - 1) / TileSize),
      rows((height + TileSize - 1) / TileSize),
      tiles(static_cast<std::size_t>(columns) * rows)
{}

const std::vector<Area>& Changes::Find(const std::vector<Stroke>& strokes, Picture::Pixel background)
{
	lastTiles = tiles;
	// Never 0, as before the first frame.
	std::ranges::fill(tiles, std::uint64_t{background} + 1);
	for (const Stroke& stroke : strokes) {
		const std::uint64_t look = LookOf(stroke);
		const Area& area = stroke.area;
		// The last pixel is at `bottom - 1`, so an area from 0 to 32 stays in tile 0. Areas must
		// lie within the frame, as the index is not checked.
		for (int row = area.top / TileSize; row <= (area.bottom - 1) / TileSize; ++row)
			for (int column = area.left / TileSize; column <= (area.right - 1) / TileSize; ++column)
				Mix(tiles[row * columns + column], look);
	}

	areas.clear();
	std::vector<Area> inRow;
	for (int row = 0; row < rows; ++row) {
		inRow.clear();
		for (int column = 0; column < columns; ++column) {
			if (tiles[row * columns + column] == lastTiles[row * columns + column])
				continue;
			const int left = column * TileSize, top = row * TileSize;
			// The frame may end within a tile: at a width of 100 the fourth one is only 96 to 100.
			const Area tile = frame.Common({left, top, left + TileSize, top + TileSize});
			// A single tile between two changes is painted too.
			if (!inRow.empty() && left <= inRow.back().right + TileSize)
				inRow.back().right = tile.right;
			else
				inRow.push_back(tile);
		}
		for (const Area& area : inRow) {
			// Only an equal span that ends right here may grow down, or the joined area would not
			// be a rectangle.
			const auto above = std::ranges::find_if(areas, [&](const Area& other) {
				return other.bottom == area.top && other.left == area.left && other.right == area.right;
			});
			if (above != areas.end())
				above->bottom = area.bottom;
			else
				areas.push_back(area);
		}
	}
	return areas;
}
