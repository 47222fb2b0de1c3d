#include "economy/events/weekly/EndlessList.h"

#include "data/player/DataBase.h"
#include "economy/events/weekly/EndlessItemControl.h"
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

void EndlessList::UnlockNext() const
{
	const int next = EndlessTiers::Next();
	for (const int tier : {next, next + 1})
		if (const Object* raft = Get<ScrollList>()->CellOf(tier))
			raft->Get<EndlessItemControl>()->EndlessUnlock();
}

void EndlessList::ProgressAdd()
{
	IsFirst = false;
	Get<ScrollList>()->ScrollToCell(std::min(EndlessTiers::Next(), EndlessTiers::Count() - 1), FloatTime);
}
