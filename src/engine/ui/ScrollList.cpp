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
	if (!filled && totalCount != 0 && cell && !object->Get<ScrollSource>())
		RefillCells();
}

void ScrollList::Prepare()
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
	const float length = totalCount > 0 ? static_cast<float>(totalCount) * step - gap : 0;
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
	filled = true;
	step = 0; // rows may have another size now
	if (totalCount == 0)
		return;
	if (totalCount > 0)
		from = std::clamp(from, 0, totalCount - 1);
	first = from;
	Prepare();
	Object* made = Take(from);
	if (!made)
		return;
	const Vec2 size = Layout::BoxOf(*made).Size() * made->scale;
	step = (vertical ? size.y : size.x) + gap;
	if (step <= 0) {
		Log::Error("The rows of " + object->Path() + " have no size");
		GiveBack(made);
		return;
	}
	cells.emplace_back(made);
	Place(*made, from);
	Prepare();
	const float distance = static_cast<float>(from) * step;
	SetOffset(Along(totalCount > 0 ? std::min(distance, Distance(Range())) : distance));
	Arrange();
}

void ScrollList::RefreshCells()
{
	Prepare();
	for (std::size_t i = 0; i < cells.size(); i++)
		if (cells[i] && (totalCount < 0 || first + static_cast<int>(i) < totalCount))
			Provide(*cells[i], first + static_cast<int>(i));
	Arrange();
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

Object* ScrollList::Take(int index)
{
	Object* made = nullptr;
	if (auto* source = object->Get<ScrollSource>()) {
		World::Guard(object, "GetObject", [&] { made = source->GetObject(index); });
	} else {
		while (!made && !pool.empty()) {
			made = pool.back();
			pool.pop_back();
		}
		if (!made)
			made = cell.Make(content);
		if (made)
			made->SetActive(true);
	}
	if (!made)
		return nullptr;
	made->SetParent(content);
	Provide(*made, index);
	return made;
}

void ScrollList::Provide(Object& made, int index) const
{
	World::Guard(&made, "ScrollCellIndex", [&] {
		if (auto* source = object->Get<ScrollSource>())
			source->ProvideData(&made, index);
		else
			SendCellIndex(made, index);
	});
}

void ScrollList::GiveBack(Object* used)
{
	if (!used)
		return;
	World::Guard(used, "ScrollCellReturn", [&] {
		if (auto* source = object->Get<ScrollSource>()) {
			source->ReturnObject(used);
			return;
		}
		SendCellReturn(*used);
		used->SetActive(false);
		pool.emplace_back(used);
	});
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

void ScrollList::Arrange()
{
	if (!filled || arranging || step <= 0 || totalCount == 0)
		return;
	arranging = true;
	const float from = Distance(Offset());
	const Vec2 view = ViewSize();
	int wantedFirst = static_cast<int>(std::floor(from / step));
	int wantedEnd = static_cast<int>(std::ceil((from + (vertical ? view.y : view.x)) / step));
	if (totalCount > 0) {
		wantedFirst = std::clamp(wantedFirst, 0, totalCount - 1);
		wantedEnd = std::clamp(wantedEnd, wantedFirst + 1, totalCount);
	}
	while (!cells.empty() && (first < wantedFirst || first >= wantedEnd)) {
		GiveBack(cells.front());
		cells.pop_front();
		first++;
	}
	while (!cells.empty() && first + ShownCount() > wantedEnd) {
		GiveBack(cells.back());
		cells.pop_back();
	}
	if (cells.empty())
		first = wantedFirst;
	while (first > wantedFirst) {
		Object* made = Take(first - 1);
		if (!made)
			break;
		first--;
		cells.emplace_front(made);
		Place(*made, first);
		made->SetSiblingIndex(0);
	}
	while (first + ShownCount() < wantedEnd) {
		const int index = first + ShownCount();
		Object* made = Take(index);
		if (!made)
			break;
		cells.emplace_back(made);
		Place(*made, index);
		made->SetSiblingIndex(static_cast<int>(content->Children().size()) - 1);
	}
	arranging = false;
}

void ScrollList::Update()
{
	if (filled && (ViewSize() != arrangedView || totalCount != arrangedCount)) {
		Prepare();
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
