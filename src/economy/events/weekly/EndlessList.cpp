#include "economy/events/weekly/EndlessList.h"

#include "app/windows/NotificationCenter.h"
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

void EndlessList::Update()
{
	if (event == DataBase::Instance()->CurCollectId)
		return;
	event = DataBase::Instance()->CurCollectId;
	auto* list = Get<ScrollList>();
	list->totalCount = EndlessTiers::Count();
	list->RefillCells(EndlessTiers::Next());
	ListenForNext();
}

EndlessItemControl* EndlessList::RaftOf(int tier) const
{
	const Object* raft = Get<ScrollList>()->CellOf(tier);
	return raft ? raft->Get<EndlessItemControl>() : nullptr;
}

void EndlessList::ListenForNext()
{
	StopListening();
	word = "ENDLESS_GET" + std::to_string(EndlessTiers::Next());
	NotificationCenter::Get().AddEventListener(word, [this](const Notification& notice) { EndlessGet(notice); });
}

void EndlessList::StopListening() const
{
	NotificationCenter::Get().RemoveEventListener(word);
}

void EndlessList::EndlessGet(const Notification& notice) const
{
	const int next = EndlessTiers::Next();
	const auto* key = std::any_cast<std::string>(&notice.param);
	EndlessItemControl* raft = RaftOf(next);
	if (key && raft && *key == EndlessTiers::Tier(next).buyid)
		raft->Get();
}

Routine EndlessList::ProgressAdd(Ref<EndlessItemControl> taken)
{
	ListenForNext();
	const int next = EndlessTiers::Next();
	for (const int tier : {next, next + 1})
		if (EndlessItemControl* raft = RaftOf(tier))
			raft->EndlessUnlock();
	co_await Seconds(taken->Leave());
	if (taken)
		taken->ComeBack();
	IsFirst = false;
	Get<ScrollList>()->ScrollToCell(std::min(EndlessTiers::Next(), EndlessTiers::Count() - 1), FloatTime);
}
