#include "engine/ui/ScrollList.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/draw/Layout.h"

#include <algorithm>
#include <cmath>

namespace {

const auto scrollListDescription = Describe<ScrollList, ScrollArea>("ScrollList")
                                       .Field("Cell", &ScrollList::cell)
                                       .Field("TotalCount", &ScrollList::totalCount)
                                       .Field("Gap", &ScrollList::gap)
                                       .Field("RoomBefore", &ScrollList::roomBefore)
                                       .Field("RoomBehind", &ScrollList::roomBehind)
                                       .Field("Overhang", &ScrollList::overhang);

void Fill(Object& row, int index)
{
	World::Guard(&row, "ScrollCellIndex", [&] { row.Get<ScrollCell>()->ScrollCellIndex(index); });
}

} // namespace

void ScrollList::Start()
{
	if (step == 0)
		RefillCells();
}

void ScrollList::RefillCells(int from)
{
	StopMoving();
	while (!cells.empty()) {
		GiveBack(*cells.back());
		cells.pop_back();
	}
	if (!content) {
		content = Object::Make("Content", object);
		content->Add<Layout>();
	}
	auto* layout = content->Get<Layout>();
	// Rows are counted from this corner, so it must stay when the list grows.
	layout->pivot = layout->anchor = {0, 1};
	layout->stretch = {1, 0};
	layout->size = {};
	layout->Arrange();
	step = 0;
	if (totalCount == 0)
		return;
	// The first row tells how long all of them are.
	first = std::clamp(from, 0, totalCount - 1);
	Add(first);
	Object& row = *cells.front();
	step = Layout::BoxOf(row).Size().y * row.scale.y + gap;
	if (step <= 0) {
		Log::Error("The rows of " + object->Path() + " have no size");
		return;
	}
	layout->size.y = static_cast<float>(totalCount) * step - gap;
	Place(row, first);
	SetOffset({0, std::min(static_cast<float>(first) * step, Range().y)});
}

void ScrollList::RefreshCells()
{
	for (int index = first; index < first + ShownCount(); index++)
		Fill(*CellOf(index), index);
}

void ScrollList::ScrollToCell(int index, float seconds)
{
	ScrollTo({0, std::clamp(static_cast<float>(index) * step, 0.0f, Range().y)}, seconds);
}

Object* ScrollList::CellOf(int index) const
{
	const int place = index - first;
	return place >= 0 && place < ShownCount() ? cells[static_cast<std::size_t>(place)] : nullptr;
}

void ScrollList::Add(int index)
{
	Object* row = nullptr;
	if (pool.empty()) {
		row = cell.Make(content);
		if (!row || !row->Get<ScrollCell>())
			throw std::runtime_error(cell.Path() + " has no ScrollCell");
	} else {
		row = pool.back();
		pool.pop_back();
		row->SetActive(true);
	}
	Fill(*row, index);
	if (index < first) {
		first = index;
		cells.emplace_front(row);
		row->SetSiblingIndex(0);
	} else {
		cells.emplace_back(row);
		row->SetSiblingIndex(static_cast<int>(content->Children().size()));
	}
	Place(*row, index);
}

void ScrollList::GiveBack(Object& row)
{
	World::Guard(&row, "ScrollCellReturn", [&] { row.Get<ScrollCell>()->ScrollCellReturn(); });
	row.SetActive(false);
	pool.emplace_back(&row);
}

void ScrollList::Place(Object& row, int index) const
{
	auto* layout = row.Get<Layout>();
	layout->anchor = {0.5f, 1};
	layout->Arrange();
	const Box box = layout->GetBox();
	row.position.x = ViewSize().x / 2 - box.Center().x * row.scale.x;
	row.position.y = -static_cast<float>(index) * step - box.to.y * row.scale.y;
}

void ScrollList::Arrange()
{
	if (step <= 0)
		return;
	// One stays also where the list is drawn beyond its ends.
	const float offset = Offset().y;
	const int from = std::clamp(static_cast<int>(std::floor(offset / step)), 0, totalCount - 1);
	const int end =
	    std::clamp(static_cast<int>(std::ceil((offset + ViewSize().y) / step + overhang)), from + 1, totalCount);
	while (!cells.empty() && first < from) {
		GiveBack(*cells.front());
		cells.pop_front();
		first++;
	}
	while (!cells.empty() && first + ShownCount() > end) {
		GiveBack(*cells.back());
		cells.pop_back();
	}
	if (cells.empty())
		first = from;
	while (first > from)
		Add(first - 1);
	while (first + ShownCount() < end)
		Add(first + ShownCount());
}

// The view may have grown.
void ScrollList::Update()
{
	ScrollArea::Update();
	Arrange();
}
