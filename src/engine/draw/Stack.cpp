/*
 * Measures the active children, cuts them into rows, gives the object's Layout the size of all
 * rows with padding, and then moves the children into place around the middle of that box. It runs
 * on enabling and in each update, but stops after measuring while the children and their sizes are
 * the same.
 */
#include "engine/draw/Stack.h"

#include "engine/core/Describe.h"
#include "engine/draw/Layout.h"

#include <algorithm>

namespace {

// After the layouts, whose sizes it needs.
const auto stackDescription = Describe<Stack>("Stack")
                                  .Field("Columns", &Stack::columns)
                                  .Field("Gap", &Stack::gap)
                                  .Field("Padding", &Stack::padding)
                                  .Rank(-800);

} // namespace

void Stack::Arrange()
{
	std::vector<Child> children;
	Vec2 largest;
	for (Object* child : object->Children()) {
		if (!child->IsActive() || child->IsDying())
			continue;
		const Vec2 size = Layout::BoxOf(*child).Size();
		children.push_back({child, size});
		largest = {std::max(largest.x, size.x), std::max(largest.y, size.y)};
	}
	// Before the first run `arranged` holds nothing, which differs even from an empty list, so a
	// Stack without children still sets its Layout to twice the padding.
	if (children == arranged)
		return;
	arranged = children;

	struct Row
	{
		std::size_t from;
		std::size_t to;
		Vec2 size;
	};
	std::vector<Row> rows;
	const std::size_t perRow =
	    columns > 0 ? static_cast<std::size_t>(columns) : std::max<std::size_t>(children.size(), 1);
	Vec2 whole;
	for (std::size_t from = 0; from < children.size(); from += perRow) {
		Row row{from, std::min(from + perRow, children.size()), {}};
		// Only a grid has cells of equal width: for widths 10 and 30 with a gap of 5, two columns
		// need 65, but one row with `columns` 0 needs 45.
		for (std::size_t i = row.from; i < row.to; i++)
			row.size = {row.size.x + (columns > 1 ? largest.x : children[i].size.x) + (i > row.from ? gap.x : 0),
			    std::max(row.size.y, children[i].size.y)};
		whole = {std::max(whole.x, row.size.x), whole.y + row.size.y + (from > 0 ? gap.y : 0)};
		rows.push_back(row);
	}
	auto* layout = Get<Layout>();
	if (layout)
		layout->size = whole + padding * 2;
	// Their anchors have moved with the new size; what follows counts from there.
	for (const Child& child : children)
		if (auto* its = child.object->Get<Layout>())
			its->Arrange();
	const Vec2 middle = layout ? layout->GetBox().Center() : Vec2();

	float top = middle.y + whole.y / 2;
	for (const Row& row : rows) {
		float left = middle.x - row.size.x / 2;
		for (std::size_t i = row.from; i < row.to; i++) {
			const float width = columns > 1 ? largest.x : children[i].size.x;
			Object& child = *children[i].object;
			// A child's box need not be centred on its position, so the offset is taken off: in a
			// cell from 0 to 30, a centre at 5 puts the child at 10.
			const Vec2 center = Layout::BoxOf(child).Center() * child.scale;
			child.position.x = left + width / 2 - center.x;
			child.position.y = top - row.size.y / 2 - center.y;
			left += width + gap.x;
		}
		top -= row.size.y + gap.y;
	}
}
