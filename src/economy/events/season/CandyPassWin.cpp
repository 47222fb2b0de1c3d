/*
 * Runs the window of the season's pass. Start fills the name, the progress and the list, then Tick
 * repeats every second and whenever EventsChanged is announced, to update the time, notice a newly
 * opened extra lane and close the window once the season is no longer open. Shell counts and gift
 * states come from DataBase and Season, and the window itself stores nothing but what it displays.
 * The bar can also be animated from outside through AddNumShow and AddBarEffect, which share Grow.
 */
#include "economy/events/season/CandyPassWin.h"

#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/settings/Paths.h"
#include "data/text/Localization.h"
#include "data/text/LocalizedText.h"
#include "economy/events/EventCalendar.h"
#include "economy/events/MapRequests.h"
#include "economy/events/season/Season.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/ScrollList.h"

#include <algorithm>

static const auto candyPassWinDescription = Describe<CandyPassWin>("CandyPassWin")
                                                .Field("NameText", &CandyPassWin::NameText)
                                                .Field("TimeText", &CandyPassWin::TimeText)
                                                .Field("BarText", &CandyPassWin::BarText)
                                                .Field("LevelText", &CandyPassWin::LevelText)
                                                .Field("Bar", &CandyPassWin::Bar)
                                                .Field("VipMark", &CandyPassWin::VipMark)
                                                .Field("ItemList", &CandyPassWin::ItemList)
                                                .Operation("HelpClick", &CandyPassWin::HelpClick)
                                                .Operation("AddNumShow", &CandyPassWin::AddNumShow)
                                                .Operation("AddBarEffect", &CandyPassWin::AddBarEffect);

static constexpr float GrowthPerFrame = 0.01f;

static int Shells()
{
	return DataBase::Instance()->GetCollectItemNumByType(Season::Shell);
}

// The first gift that waits, or else where the shells have come.
static int BeginningOfList(const std::vector<ActivityStep>& steps)
{
	const auto waits = [](const ActivityStep& step) {
		return Season::StateOf(step, Season::Lane::Free) == Season::State::Claimable ||
		    Season::StateOf(step, Season::Lane::Vip) == Season::State::Claimable;
	};
	// If nothing waits, `first` is the number of steps and the shells decide. With 20 steps and 8
	// reached the shells give 6: a gift waiting at index 3 starts the list at 3, one at index 7 or
	// none at all starts it at 6.
	const auto first = static_cast<int>(std::ranges::find_if(steps, waits) - steps.begin());
	return std::min(first, Season::GetCandyPassLevelByType(steps, Shells()));
}

void CandyPassWin::Start()
{
	if (const Activity* row = Season::Row())
		NameText->SetKey(row->name);
	// This comes before Tick, which replaces the count with the closing text when the season is
	// done.
	ShowProgress();
	Tick();
	Every(1, 1, [this] { Tick(); });
	EventsChanged.Listen(this, [this] { Tick(); });

	const std::vector<ActivityStep> steps = Season::Steps();
	// The list needs its length before it can fill cells from a given index.
	ItemList->totalCount = static_cast<int>(steps.size());
	ItemList->RefillCells(BeginningOfList(steps));
}

void CandyPassWin::OnDestroy()
{
	// The new step has been seen, however short the look was.
	if (DataBase* data = DataBase::Instance())
		data->ActivityCollectCanGetId = 0;
}

void CandyPassWin::ShowProgress()
{
	const Season::Progress progress = Season::ProgressOf(Season::Steps(), Shells());
	LevelText->Fill({std::to_string(progress.level)});
	BarText->text = std::to_string(progress.have) + "/" + std::to_string(progress.need);
	// Without steps `need` is 0, and the bar is shown full instead of dividing by zero. With 3 of
	// 5 it stands at 0.6.
	SetBar(progress.need > 0 ? static_cast<float>(progress.have) / static_cast<float>(progress.need) : 1);
}

void CandyPassWin::Tick()
{
	// Closing may take a while and ticks go on meanwhile, hence the question whether the window is
	// closing already.
	if (!EventCalendar::ActivityIsOpen(Season::Id())) {
		// What the list shows belongs to a season that is over.
		if (auto* window = Get<WindowController>(); !window->IsClosing())
			window->Close();
		return;
	}
	if (const Activity* row = Season::Row())
		TimeText->text = EventCalendar::TimeLeftText(*row);
	if (Season::IsDone())
		BarText->text = Localization::Get("IDS_COMMON_SEASON_DONE");
	// The mark still holds the answer of the last tick, so it must be compared before it is
	// updated; the other way round the rows would never learn that the lane has opened.
	if (VipMark->IsActive() != Season::IsVip())
		ItemList->RefreshCells();
	VipMark->SetActive(Season::IsVip());
}

void CandyPassWin::HelpClick()
{
	if (!WindowController::IsOpen("CandyPassHelp"))
		WindowController::Open(Paths::CandyPassHelp, "CanvasH");
}

void CandyPassWin::SetBar(float part)
{
	Bar->fill = std::clamp(part, 0.0f, 1.0f);
}

// Grows by 0.01 a frame, so from 0.6 to 1 takes about 40 frames. The last step is cut to land on
// the target, and a target at or below the present fill does nothing.
Routine CandyPassWin::Grow(float target)
{
	// SetBar never goes above 1, so the limit must be capped here too, or a target of 1.5 would
	// keep the loop running for ever.
	while (Bar->fill < std::min(target, 1.0f)) {
		SetBar(std::min(Bar->fill + GrowthPerFrame, target));
		co_await NextFrame();
	}
}

Routine CandyPassWin::AddNumShow()
{
	co_await Grow(1);
	// Once full, the bar drops to the real share of the step now being worked on.
	ShowProgress();
}

Routine CandyPassWin::AddBarEffect(float target)
{
	SetBar(0);
	co_await Grow(target);
}
