/*
 * Places rectangles of given sizes in a region, the largest first, and adds up a cost for how they
 * look. Each run of Packer starts afresh and takes the best place for one size at a time, judged
 * against what already lies there, without going back. The free function returns the first run
 * that fits everything in, not the cheapest of several.
 */
#include "layout/Packing.h"

#include <cmath>
#include <numeric>

namespace {

constexpr int Tries = 5;
constexpr float Single = 1.6f; // it has no image

class Packer
{
public:
	Packer(const std::vector<Cell>& sizes, Area region, const Symmetry& symmetry, float wantedRow, Chance& chance)
	    : sizes(sizes), region(region), symmetry(symmetry), wantedRow(wantedRow), chance(chance)
	{}

	// tight: space counts for more than looks.
	std::optional<Packing> Pack(bool tight)
	{
		packing = {std::vector<Cell>(sizes.size())};
		boxes.clear();
		std::vector<std::size_t> waiting(sizes.size());
		std::iota(waiting.begin(), waiting.end(), 0);
		// The negated area puts large things first, while there is still room for them; equal
		// areas keep their given order.
		std::ranges::stable_sort(waiting, {}, [&](std::size_t i) { return -sizes[i].Column * sizes[i].Row; });
		while (!waiting.empty()) {
			const Cell size = sizes[waiting[0]];
			const auto isLike = [&](std::size_t i) { return sizes[i] == size; };
			const std::vector<Area> places =
			    BestPlaces(size, static_cast<int>(std::ranges::count_if(waiting, isLike)), tight);
			if (places.empty())
				return {};
			for (const Area place : places) {
				const auto next = std::ranges::find_if(waiting, isLike);
				// Stored under the index in sizes, so the caller's order survives the sorting.
				packing.corners[*next] = place.First();
				packing.cells |= place;
				boxes.push_back(place.Box());
				waiting.erase(next);
			}
		}
		// Only nooks that the packing creates are charged, not those the region had before.
		packing.cost += 0.08f * ((region - packing.cells).Nooks() - region.Nooks()).Size();
		return packing;
	}

private:
	// For one, or for two of those that are left.
	std::vector<Area> BestPlaces(Cell size, int left, bool tight)
	{
		const Area room = region - packing.cells;
		std::vector<Area> best;
		float least = 1000, bestCost = 0;
		for (const Cell corner : room) {
			const Area place = Footprint(corner, size);
			// The count turns away a footprint that has lost cells, which Holds alone would
			// accept.
			if (!room.Holds(place) || place.Count() != size.Column * size.Row)
				continue;
			const Area image = symmetry.Image(place);
			// The image needs free room beside the place itself, and must have the same width and
			// height, as it becomes another thing of this size.
			const bool isPair = left >= 2 && (room - place).Holds(image) && Footprint(image.First(), size) == image;
			const Bounds box = place.Box(), all = region.Box();
			float cost = 0.15f * std::abs(place.MeanRow() - wantedRow) + OutOfLine(box);
			if (!isPair && image != place)
				cost += Single + 0.1f * static_cast<float>(std::abs(box.left + box.right - all.left - all.right));
			// Chance and parity steer the choice but stay out of the reported cost. With three
			// left, a pair is charged 1 and a single is not, so the odd one tends to go first and
			// a pair can follow.
			float score = cost + chance.UpTo(1.2f) + (left % 2 == isPair ? 1.0f : 0);
			// Free cells around the place count against it, which pushes things into corners and
			// against each other.
			if (tight)
				score += 0.5f * (place.Grown() & (room - place)).Size();
			if (score < least) {
				least = score;
				bestCost = cost;
				best = isPair ? std::vector{place, image} : std::vector{place};
			}
		}
		packing.cost += bestCost;
		return best;
	}

	float OutOfLine(Bounds box) const
	{
		const auto linesUp = [&](Bounds other) {
			// A stair also counts as a line: one height up or down, and at most one width aside.
			const bool isStep =
			    std::abs(other.bottom - box.bottom) == box.Rows() && std::abs(other.left - box.left) <= box.Columns();
			return other.bottom == box.bottom || other.left == box.left || isStep;
		};
		return boxes.empty() || std::ranges::any_of(boxes, linesUp) ? 0 : 0.6f;
	}

	const std::vector<Cell>& sizes;
	Area region;
	const Symmetry& symmetry;
	float wantedRow;
	Chance& chance;
	Packing packing;
	std::vector<Bounds> boxes;
};

} // namespace

std::optional<Packing> Pack(
    const std::vector<Cell>& sizes, Area region, const Symmetry& symmetry, float wantedRow, Chance& chance)
{
	Packer packer(sizes, region, symmetry, wantedRow, chance);
	// Two tries for looks, then three that save space.
	for (int i = 0; i < Tries; i++)
		if (std::optional<Packing> packing = packer.Pack(i >= 2))
			return packing;
	return {};
}
