#include "economy/events/weekly/CollectBar.h"

#include "data/player/DataBase.h"
#include "economy/events/weekly/WeeklyCollection.h"
#include "economy/rewards/AwardRow.h"
#include "engine/core/Describe.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"

static const auto collectBarDescription = Describe<CollectBar>("CollectBar")
                                              .Field("CurSlider", &CollectBar::CurSlider)
                                              .Field("CurPerText", &CollectBar::CurPerText)
                                              .Field("AwardItem", &CollectBar::AwardItem)
                                              .Field("Cheer", &CollectBar::Cheer);

void CollectBar::Update()
{
	const EventProgress& cycle = *DataBase::Instance();
	if (event == cycle.CurCollectId && pieces == CurCollectShowNum.value_or(cycle.CurCollectNum))
		return;
	const int before = floor;
	RefreshProgress();
	if (floor > before)
		Cheer->Play();
}

void CollectBar::RefreshProgress()
{
	const EventProgress& cycle = *DataBase::Instance();
	event = cycle.CurCollectId;
	pieces = CurCollectShowNum.value_or(cycle.CurCollectNum);
	const WeeklyCollection::Floor now = WeeklyCollection::FloorAt(WeeklyCollection::Floors(), pieces);
	floor = now.number;
	CurPerText->text = std::to_string(now.have) + "/" + std::to_string(now.size);
	CurSlider->fill = now.size > 0 ? static_cast<float>(now.have) / static_cast<float>(now.size) : 0;
	AwardItem->SetInfo(ReadAward(now.award));
}
