/*
 * Lists where motifs can stand in a frame so that the drawing stays symmetric, and what each place
 * costs. Get keeps one Symmetry per kind, frame and wall until the program ends; its constructor
 * uses the single-cell Image to collect the axis. Stamps runs the motifs that Suits admits through
 * AddStamps, drops duplicates, sorts by cost, and keeps the list for later calls.
 */
#include "layout/Symmetry.h"

#include "layout/Motifs.h"

#include <map>
#include <tuple>

namespace {

constexpr float TwoOfThem = 0.15f;
constexpr float TwoApart = 0.6f; // without a mirror, the eye is slower to pair them
constexpr float FourOfThem = 0.1f;
constexpr float Afloat = 0.35f; // neither on the floor nor in the middle
constexpr float Lopsided = 0.5f;

Area OnItsSide(Area shape)
{
	Area turned;
	for (const Cell cell : shape)
		turned |= Area::At(cell.Row, cell.Column);
	return turned;
}

} // namespace

const Symmetry& Symmetry::Get(Kind kind, Bounds frame, std::pair<int, int> wall)
{
	static std::map<std::tuple<Kind, Bounds, std::pair<int, int>>, Symmetry> all;
	const auto key = std::tuple(kind, frame, wall);
	const auto found = all.find(key);
	// References handed out stay valid, because later insertions into a std::map do not move its
	// nodes.
	return (found != all.end() ? found : all.emplace(key, Symmetry(kind, frame, wall)).first)->second;
}

Symmetry::Symmetry(Kind kind, Bounds frame, std::pair<int, int> wall) : kind(kind), frame(frame), wall(wall)
{
	for (const Cell cell : Area::Within(frame))
		if (Image(cell) == cell)
			axis |= Area::At(cell);
}

Cell Symmetry::Image(Cell cell) const
{
	const auto [column, row] = cell;
	const int x = column - frame.left, y = row - frame.bottom;
	switch (kind) {
	case Mirror:
		return {frame.right - x, row};
	case Flip:
		return {column, frame.top - y};
	case Turn:
		return {frame.right - x, frame.top - y};
	case Rising:
		return {frame.left + y, frame.bottom + x};
	case Falling:
		return {frame.right - y, frame.top - x};
	case Rooms:
		// With frame columns 0 to 8 and wall {3, 5}, column 1 goes to 2 and column 5 to 8, while
		// column 4 between the rooms is its own image.
		return {column <= wall.first    ? wall.first - x
		        : column >= wall.second ? wall.second + frame.right - column
		                                : column,
		    row};
	case None:
		break;
	}
	return cell;
}

Area Symmetry::Image(Area cells) const
{
	Area image;
	for (const Cell cell : cells)
		image |= Area::At(Image(cell));
	return image;
}

void Symmetry::AddStamps(int index, Area shape, std::vector<Stamp>& all) const
{
	const Motif& motif = Motifs()[static_cast<std::size_t>(index)];
	const Bounds size = shape.Box();
	const auto add = [&](Area cells, float cost) {
		all.push_back({cells, motif.cost + cost, static_cast<short>(index), static_cast<short>(cells.Corners())});
	};
	for (int left = frame.left; left + size.right <= frame.right; left++)
		for (int bottom = frame.bottom; bottom + size.top <= frame.top; bottom++) {
			const int below = bottom - frame.bottom, above = frame.top - bottom - size.top;
			const int before = left - frame.left, behind = frame.right - left - size.right;
			// With an even number of rows, a difference of one still counts as the middle: in 8
			// rows, a shape 3 high with 2 rows below and 3 above costs nothing.
			float cost = below == 0 || std::abs(below - above) <= 1 - frame.Rows() % 2 ? 0 : Afloat;
			if (kind != Mirror && kind != Rooms && before != 0 && behind != 0 && before != behind)
				cost += Lopsided;

			const Area one = shape.Moved(left, bottom), image = Image(one);
			if (image == one) {
				add(one, cost);
			} else if (!(Area::Within(one.Box()) & Area::Within(image.Box()))) {
				// The same pair may come up again from its other half; Stamps drops such
				// duplicates.
				add(one | image, cost + (kind == Mirror || kind == Rooms ? TwoOfThem : TwoApart));
			} else {
				continue;
			}
			const Area flipped = (one | image).Flipped(frame.bottom, frame.top);
			// The copy at the top starts at row `above`, so at least one row stays empty between:
			// below 0, size.top 3 and above 5 give rows 0 to 3 and 5 to 8.
			if (kind == Mirror && above > below + size.top + 1)
				add(one | image | flipped, FourOfThem + TwoOfThem);
		}
}

bool Symmetry::Suits(const Motif& motif) const
{
	if (kind == None)
		return motif.traits & Motif::Slanted;
	return kind == Turn || kind == Rising || kind == Falling || !(motif.traits & Motif::Askew);
}

const std::vector<Stamp>& Symmetry::Stamps() const
{
	if (!stamps.empty())
		return stamps;
	for (int index = 0; const Motif& motif : Motifs()) {
		if (Suits(motif))
			for (const Area shape : motif.shapes) {
				const Area upright = kind == Flip ? OnItsSide(shape) : shape;
				AddStamps(index, upright, stamps);
				if (kind == Flip)
					AddStamps(index, upright.Mirrored(0, upright.Box().right), stamps);
			}
		index++;
	}
	// Equal cells become neighbours with the cheapest first, which is the one that unique keeps.
	// The stable sort afterwards leaves equal costs in the order of their cells.
	std::ranges::sort(stamps, {}, [](const Stamp& stamp) { return std::tuple(stamp.cells, stamp.cost, stamp.motif); });
	stamps.erase(std::ranges::unique(stamps, {}, &Stamp::cells).begin(), stamps.end());
	std::ranges::stable_sort(stamps, {}, &Stamp::cost);
	return stamps;
}
