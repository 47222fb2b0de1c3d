#include "engine/ui/Pager.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/draw/Layout.h"
#include "engine/ui/Toggle.h"

#include <algorithm>
#include <cmath>

static const auto pagerDescription = Describe<Pager, ScrollArea>("Pager")
                                         .Field("Toggles", &Pager::toggles)
                                         .Field("FirstPage", &Pager::firstPage)
                                         .Field("Smoothing", &Pager::smoothing)
                                         .Field("Sensitivity", &Pager::sensitivity)
                                         .Field("OnPageChanged", &Pager::OnPageChanged)
                                         .Operation("PageTo", &Pager::PageTo);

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
	ArrangePages();
	for (std::size_t i = 0; i < toggles.size(); i++)
		if (toggles[i])
			toggles[i]->OnChange.Listen([self = Ref<Pager>(this), page = static_cast<int>(i)](const Argument& on) {
				if (self && on.As<bool>() && page != self->current)
					self->PageTo(page);
			});
	PageTo(firstPage);
}

// Side by side, each as wide as the view.
void Pager::ArrangePages()
{
	const std::vector<Object*> pages = content->Children();
	count = static_cast<int>(pages.size());
	const Vec2 view = ViewSize();
	auto* layout = content->Get<Layout>();
	if (!layout)
		layout = content->Add<Layout>();
	layout->size = view * Vec2{static_cast<float>(count), 1};
	layout->stretch = {};
	layout->anchor = layout->pivot = {0, 0.5f};
	layout->Arrange();
	for (std::size_t i = 0; i < pages.size(); i++) {
		const float middle = static_cast<float>(i) + 0.5f;
		pages[i]->position.x = middle * view.x;
		if (auto* page = pages[i]->Get<Layout>()) {
			page->anchor = {middle / static_cast<float>(count), 0.5f};
			page->Arrange();
			page->SetPlace({});
		}
	}
}

Vec2 Pager::PlaceOf(int page) const
{
	return {static_cast<float>(page) * ViewSize().x, 0};
}

void Pager::PageTo(int page)
{
	if (page < 0 || page >= count) {
		Log::Warning("页码不存在 (There is no such page)");
		return;
	}
	StopMoving();
	SetOffset(PlaceOf(page));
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
	dragStart = Offset().x;
}

void Pager::OnEndDrag(Vec2 place)
{
	ScrollArea::OnEndDrag(place);
	if (count == 0)
		return;
	const float drawn = Offset().x;
	const float thrown = drawn + (drawn - dragStart) * sensitivity;
	const int page = std::clamp(static_cast<int>(std::lround(thrown / ViewSize().x)), 0, count - 1);
	ScrollTo(PlaceOf(page), 1 / smoothing);
	SetPage(page);
}
