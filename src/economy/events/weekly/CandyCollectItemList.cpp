#include "economy/events/weekly/CandyCollectItemList.h"

#include "data/player/DataBase.h"
#include "economy/events/ActFactory.h"
#include "economy/events/weekly/WeeklyCollection.h"
#include "economy/rewards/AwardRow.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"

static const auto candyCollectItemListDescription = Describe<CandyCollectItemList>("CandyCollectItemList")
                                                        .Field("Event", &CandyCollectItemList::Event)
                                                        .Field("Scene", &CandyCollectItemList::Scene)
                                                        .Field("SceneRes", &CandyCollectItemList::SceneRes)
                                                        .Field("List", &CandyCollectItemList::List);
static const auto candyCollectItemDescription = Describe<CandyCollectItem>("CandyCollectItem")
                                                    .Field("IdText", &CandyCollectItem::IdText)
                                                    .Field("Piece", &CandyCollectItem::Piece)
                                                    .Field("SizeText", &CandyCollectItem::SizeText)
                                                    .Field("IsGetObj", &CandyCollectItem::IsGetObj)
                                                    .Field("IsLockObj", &CandyCollectItem::IsLockObj)
                                                    .Field("EffectObj", &CandyCollectItem::EffectObj)
                                                    .Field("PerBar", &CandyCollectItem::PerBar)
                                                    .Field("Item", &CandyCollectItem::Item);

static int CollectCurFloor()
{
	return WeeklyCollection::FloorAt(WeeklyCollection::Floors(), DataBase::Instance()->CurCollectNum).number;
}

void CandyCollectItemList::Start()
{
	Show();
	Every(1, 1, [this] {
		if (Event->ActivityId != DataBase::Instance()->CurCollectId)
			Show();
	});
}

void CandyCollectItemList::Show()
{
	Event->SetCurIcon(WeeklyCollection::GetOtherData());
	Scene->sprite = Event->ActivityId == EventProgress::RedCandyEvent ? SceneRes[0] : SceneRes[1];
	List->totalCount = static_cast<int>(WeeklyCollection::Floors().size());
	List->RefillCells(CollectCurFloor());
}

void CandyCollectItem::ScrollCellIndex(int index)
{
	Log::Info("idx:" + std::to_string(index));
	const std::vector<ActivityStep> floors = WeeklyCollection::Floors();
	const auto place = static_cast<std::size_t>(index);
	if (place >= floors.size())
		return;
	const int current = CollectCurFloor();
	IdText->text = std::to_string(index);
	Piece->sprite = object->GetInParents<CandyCollectItemList>()->Event->CurIcon->sprite;
	SizeText->text = std::to_string(floors[place].condition1);
	PerBar->SetActive(place + 1 < floors.size());
	EffectObj->SetActive(index == current);
	IsGetObj->SetActive(index < current);
	IsLockObj->SetActive(index >= current);
	Item->SetInfo(ReadAward(floors[place].award));
}
