#include "economy/events/weekly/DoubleCollect.h"

#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "engine/core/Describe.h"
#include "engine/draw/Text.h"

static const auto doubleCollectDescription = Describe<DoubleCollect>("DoubleCollect")
                                                 .Field("DoubleCollectObj", &DoubleCollect::DoubleCollectObj)
                                                 .Field("DoubleCollectText", &DoubleCollect::DoubleCollectText);

void DoubleCollect::Awake()
{
	Tick();
	Every(1, 1, [this] { Tick(); });
}

void DoubleCollect::Tick() const
{
	DoubleBuff& buff = *BaseConfig::Instance();
	buff.SetItem18EndTimeInt();
	DoubleCollectObj->SetActive(buff.GetItem18EndTimeInt());
	if (buff.GetItem18EndTimeInt())
		DoubleCollectText->text = DataBase::ChangeTimeToString(buff.Item18EndTimeInt, false, false);
}
