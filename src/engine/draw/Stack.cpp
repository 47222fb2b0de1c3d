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
	std::vector<Object*> children;
	std::vector<Vec2> now = {gap, padding, {static_cast<float>(columns), 0}};
	Vec2 largest;
	for (Object* child : object->Children()) {
		if (!child->IsActive() || child->IsDying())
			continue;
		const Vec2 size = Layout::BoxOf(*child).Size();
		children.push_back(child);
		now.push_back(size);
		largest = {std::max(largest.x, size.x), std::max(largest.y, size.y)};
	}
	// One child may have taken the place of another that was just as large.
	if (now == arranged && std::ranges::equal(children, placed, {}, {}, &Ref<Object>::Get))
		return;
	arranged = now;
	placed.assign(children.begin(), children.end());
	const auto sizeOf = [&](std::size_t index) { return arranged[index + 3]; };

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
		for (std::size_t i = row.from; i < row.to; i++)
			row.size = {row.size.x + (columns > 1 ? largest.x : sizeOf(i).x) + (i > row.from ? gap.x : 0),
			    std::max(row.size.y, sizeOf(i).y)};
		whole = {std::max(whole.x, row.size.x), whole.y + row.size.y + (from > 0 ? gap.y : 0)};
		rows.push_back(row);
	}
	auto* layout = Get<Layout>();
	if (layout)
		layout->size = whole + padding * 2;
	// Their anchors have moved with the new size; what follows counts from there.
	for (const Object* child : children)
		if (auto* its = child->Get<Layout>())
			its->Arrange();
	const Vec2 middle = layout ? layout->GetBox().Center() : Vec2();

	float top = middle.y + whole.y / 2;
	for (const Row& row : rows) {
		float left = middle.x - row.size.x / 2;
		for (std::size_t i = row.from; i < row.to; i++) {
			const float width = columns > 1 ? largest.x : sizeOf(i).x;
			const Vec2 center = Layout::BoxOf(*children[i]).Center() * children[i]->scale;
			children[i]->position.x = left + width / 2 - center.x;
			children[i]->position.y = top - row.size.y / 2 - center.y;
			left += width + gap.x;
		}
		top -= row.size.y + gap.y;
	}
}
