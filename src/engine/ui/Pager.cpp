#include "engine/ui/Pager.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/draw/Layout.h"
#include "engine/ui/Toggle.h"

#include <algorithm>
#include <cmath>

namespace {

const auto pagerDescription = Describe<Pager, ScrollArea>("Pager")
                                  .Field("Toggles", &Pager::toggles)
                                  .Field("FirstPage", &Pager::firstPage)
                                  .Field("Smoothing", &Pager::smoothing)
                                  .Field("Sensitivity", &Pager::sensitivity)
                                  .Field("OnPageChanged", &Pager::OnPageChanged)
                                  .Operation("PageTo", &Pager::PageTo);

} // namespace

Pager::Pager()
{
	horizontal = true;
	vertical = false;
	coasts = false;
}

void Pager::Start()
{
	if (!content)
		return;
	auto* layout = content->Get<Layout>();
	if (!layout)
		layout = content->Add<Layout>();
	const std::vector<Object*> pages = content->Children();
	const float count = static_cast<float>(pages.size());
	const Vec2 view = ViewSize();
	layout->size = {view.x * count, view.y};
	layout->stretch = {};
	layout->anchor = layout->pivot = {0, 0.5f};
	layout->Arrange();
	for (std::size_t i = 0; i < pages.size(); i++) {
		const float place = static_cast<float>(i);
		places.push_back(count > 1 ? place / (count - 1) : 0);
		pages[i]->position.x = (place + 0.5f) * view.x;
		if (auto* page = pages[i]->Get<Layout>()) {
			page->anchor = {(place + 0.5f) / count, 0.5f};
			page->Arrange();
			page->SetPlace({});
		}
	}
	for (std::size_t i = 0; i < toggles.size(); i++)
		if (toggles[i])
			toggles[i]->OnChange.Listen([self = Ref<Pager>(this), page = static_cast<int>(i)](const Argument& on) {
				if (self && on.As<bool>() && page != self->current)
					self->PageTo(page);
			});
	PageTo(firstPage);
}

void Pager::PageTo(int page)
{
	if (page < 0 || page >= static_cast<int>(places.size())) {
		Log::Warning("页码不存在 (There is no such page)");
		return;
	}
	snapping = false;
	SetNormalizedPosition({places[static_cast<std::size_t>(page)], 0});
	SetPage(page);
}

void Pager::SetPage(int page)
{
	if (page != current) {
		current = page;
		OnPageChanged.Fire(page);
	}
	if (page < static_cast<int>(toggles.size()) && toggles[static_cast<std::size_t>(page)])
		toggles[static_cast<std::size_t>(page)]->Set(true);
}

void Pager::OnBeginDrag(Vec2 place)
{
	ScrollArea::OnBeginDrag(place);
	snapping = false;
	dragStart = NormalizedPosition().x;
}

void Pager::OnEndDrag(Vec2 place)
{
	ScrollArea::OnEndDrag(place);
	if (places.empty())
		return;
	float position = NormalizedPosition().x;
	position = std::clamp(position + (position - dragStart) * sensitivity, 0.0f, 1.0f);
	const auto nearest = std::min_element(places.begin(), places.end(),
	    [&](float a, float b) { return std::abs(a - position) < std::abs(b - position); });
	target = *nearest;
	snapTime = 0;
	snapping = true;
	SetPage(static_cast<int>(nearest - places.begin()));
}

void Pager::Update()
{
	if (!snapping) {
		ScrollArea::Update();
		return;
	}
	snapTime += Time::Delta();
	const float part = std::min(snapTime * smoothing, 1.0f);
	SetNormalizedPosition({Mix(NormalizedPosition().x, target, part), 0});
	snapping = part < 1;
}
