#include "economy/events/weekly/EndlessList.h"

#include "app/windows/NotificationCenter.h"
#include "data/player/DataBase.h"
#include "economy/events/weekly/EndlessTiers.h"
#include "economy/events/weekly/WeeklyCollection.h"
#include "engine/core/Describe.h"
#include "engine/draw/Text.h"
#include "engine/ui/ScrollList.h"

#include <algorithm>

static const auto endlessControlDescription =
    Describe<EndlessControl>("EndlessControl").Field("TimeText", &EndlessControl::TimeText);
static const auto endlessListDescription = Describe<EndlessList>("EndlessList");

static constexpr float FloatTime = 0.3f;

void EndlessControl::Awake()
{
	UpdateTimeText();
	Every(1, 1, [this] { UpdateTimeText(); });
}

void EndlessControl::UpdateTimeText() const
{
	TimeText->text = DataBase::ChangeTimeToString(WeeklyCollection::SecondsLeft(), true);
}

void EndlessList::OnEnable()
{
	NotificationCenter::Get().AddEventListener(Move, [this](const Notification&) { ProgressAdd(); });
}

void EndlessList::OnDisable()
{
	NotificationCenter::Get().RemoveEventListener(Move);
}

void EndlessList::Start()
{
	Show();
	Every(1, 1, [this] {
		if (event != DataBase::Instance()->CurCollectId)
			Show();
	});
}

void EndlessList::Show()
{
	event = DataBase::Instance()->CurCollectId;
	auto* list = Get<ScrollList>();
	list->totalCount = EndlessTiers::Count();
	list->RefillCells(EndlessTiers::Next());
}

void EndlessList::ProgressAdd()
{
	IsFirst = false;
	Get<ScrollList>()->ScrollToCell(std::min(EndlessTiers::Next(), EndlessTiers::Count() - 1), FloatTime);
}
