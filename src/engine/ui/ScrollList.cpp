#include "engine/ui/ScrollList.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/draw/Layout.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

const auto scrollListDescription = Describe<ScrollList, ScrollArea>("ScrollList")
                                       .Field("Cell", &ScrollList::cell)
                                       .Field("TotalCount", &ScrollList::totalCount)
                                       .Field("Gap", &ScrollList::gap)
                                       .Field("RoomBefore", &ScrollList::roomBefore)
                                       .Field("RoomBehind", &ScrollList::roomBehind)
                                       .Operation("RefillCells", &ScrollList::RefillCells)
                                       .Operation("RefreshCells", &ScrollList::RefreshCells);

constexpr Vec2 UpperLeft = {0, 1};

} // namespace

void SendCellIndex(const Object& cell, int index)
{
	for (Component* component : std::vector<Component*>(cell.Components()))
		if (auto* row = dynamic_cast<ScrollCell*>(component))
			row->ScrollCellIndex(index);
}

void SendCellReturn(const Object& cell)
{
	for (Component* component : std::vector<Component*>(cell.Components()))
		if (auto* row = dynamic_cast<ScrollCell*>(component))
			row->ScrollCellReturn();
}

void ScrollList::Start()
{
	if (step == 0 && totalCount != 0 && cell && !object->Get<ScrollSource>())
		RefillCells();
}

void ScrollList::FitContent()
{
	if (!content)
		content = Object::Make("Content", object);
	auto* layout = content->Get<Layout>();
	if (!layout)
		layout = content->Add<Layout>();
	// Rows are counted from this corner, so it must stay when the list grows.
	layout->pivot = layout->anchor = UpperLeft;
	layout->stretch = {};
	const Vec2 view = ViewSize();
	const float length = std::max(static_cast<float>(totalCount) * step - gap, 0.0f);
	layout->size = vertical ? Vec2{view.x, length} : Vec2{length, view.y};
	layout->Arrange();
	arrangedView = view;
	arrangedCount = totalCount;
}

void ScrollList::RefillCells(int from)
{
	StopMoving();
	while (!cells.empty()) {
		GiveBack(cells.back());
		cells.pop_back();
	}
	step = 0;
	FitContent();
	if (totalCount == 0)
		return;
	// The first row tells how long all of them are.
	first = totalCount > 0 ? std::clamp(from, 0, totalCount - 1) : from;
	if (!Add(first))
		return;
	Object& row = *cells.front();
	step = Distance(Layout::BoxOf(row).Size() * row.scale) + gap;
	if (step <= 0) {
		Log::Error("The rows of " + object->Path() + " have no size");
		return;
	}
	FitContent();
	Place(row, first);
	const float distance = static_cast<float>(first) * step;
	SetOffset(Along(totalCount > 0 ? std::min(distance, Distance(Range())) : distance));
	Arrange();
}

void ScrollList::RefreshCells()
{
	FitContent();
	Arrange();
	for (std::size_t i = 0; i < cells.size(); i++)
		if (cells[i])
			Provide(*cells[i], first + static_cast<int>(i));
}

void ScrollList::ScrollToCell(int index, float seconds)
{
	const float distance = static_cast<float>(index) * step;
	ScrollTo(Along(totalCount < 0 ? distance : std::clamp(distance, 0.0f, Distance(Range()))), seconds);
}

Object* ScrollList::CellOf(int index) const
{
	const int place = index - first;
	return place >= 0 && place < ShownCount() ? cells[static_cast<std::size_t>(place)] : nullptr;
}

ScrollSource& ScrollList::Source()
{
	auto* source = object->Get<ScrollSource>();
	return source ? *source : fromTemplate;
}

Object* ScrollList::FromTemplate::GetObject(int)
{
	while (!pool.empty()) {
		Object* used = pool.back();
		pool.pop_back();
		if (used) {
			used->SetActive(true);
			return used;
		}
	}
	return list.cell.Make(list.content);
}

void ScrollList::FromTemplate::ReturnObject(Object* used)
{
	SendCellReturn(*used);
	used->SetActive(false);
	pool.emplace_back(used);
}

bool ScrollList::Add(int index)
{
	Object* made = nullptr;
	World::Guard(object, "GetObject", [&] { made = Source().GetObject(index); });
	if (!made)
		return false;
	made->SetParent(content);
	Provide(*made, index);
	if (index < first) {
		first = index;
		cells.emplace_front(made);
		made->SetSiblingIndex(0);
	} else {
		cells.emplace_back(made);
		made->SetSiblingIndex(static_cast<int>(content->Children().size()) - 1);
	}
	Place(*made, index);
	return true;
}

void ScrollList::Provide(Object& made, int index)
{
	World::Guard(&made, "ScrollCellIndex", [&] { Source().ProvideData(&made, index); });
}

void ScrollList::GiveBack(Object* used)
{
	if (used)
		World::Guard(used, "ScrollCellReturn", [&] { Source().ReturnObject(used); });
}

void ScrollList::Place(Object& made, int index) const
{
	if (auto* layout = made.Get<Layout>()) {
		layout->anchor = UpperLeft;
		layout->Arrange();
	}
	const Box box = Layout::BoxOf(made);
	const Vec2 middle = ViewSize() * 0.5f;
	const float distance = static_cast<float>(index) * step;
	if (vertical)
		made.position = {
		    middle.x - box.Center().x * made.scale.x, -distance - box.to.y * made.scale.y, made.position.z};
	else
		made.position = {
		    distance - box.from.x * made.scale.x, -middle.y - box.Center().y * made.scale.y, made.position.z};
}

std::pair<int, int> ScrollList::InView() const
{
	const float offset = Distance(Offset());
	const int from = static_cast<int>(std::floor(offset / step));
	const int to = static_cast<int>(std::ceil((offset + Distance(ViewSize())) / step));
	if (totalCount < 0)
		return {from, to};
	// One stays also where the list is drawn beyond its ends.
	const int last = std::max(totalCount - 1, 0);
	const int kept = std::clamp(from, 0, last);
	return {kept, std::clamp(to, std::min(kept + 1, totalCount), totalCount)};
}

void ScrollList::Arrange()
{
	// A row that is made or given back may move the list.
	if (arranging || step <= 0)
		return;
	arranging = true;
	const auto [from, end] = InView();
	while (!cells.empty() && first < from) {
		GiveBack(cells.front());
		cells.pop_front();
		first++;
	}
	while (!cells.empty() && first + ShownCount() > end) {
		GiveBack(cells.back());
		cells.pop_back();
	}
	if (cells.empty())
		first = from;
	while (first > from)
		if (!Add(first - 1))
			break;
	while (first + ShownCount() < end)
		if (!Add(first + ShownCount()))
			break;
	arranging = false;
}

void ScrollList::Update()
{
	if (step > 0 && (ViewSize() != arrangedView || totalCount != arrangedCount)) {
		FitContent();
		for (std::size_t i = 0; i < cells.size(); i++)
			if (cells[i])
				Place(*cells[i], first + static_cast<int>(i));
		Arrange();
	}
	ScrollArea::Update();
}

Vec2 ScrollList::Range() const
{
	return totalCount < 0 ? Along(std::numeric_limits<float>::max()) : ScrollArea::Range() + Along(roomBehind);
}

Vec2 ScrollList::Lowest() const
{
	return Along(totalCount < 0 ? std::numeric_limits<float>::lowest() : -roomBefore);
}

Vec2 ScrollList::Along(float distance) const
{
	return vertical ? Vec2{0, distance} : Vec2{distance, 0};
}
