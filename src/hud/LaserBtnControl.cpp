#include "hud/LaserBtnControl.h"

#include "data/player/DataBase.h"
#include "engine/core/Describe.h"
#include "hud/Show.h"

static const auto laserBtnControlDescription = Describe<LaserBtnControl>("LaserBtnControl")
                                                   .Field("LaserList", &LaserBtnControl::LaserList)
                                                   .Field("OpenType1", &LaserBtnControl::OpenType1)
                                                   .Field("OpenType2", &LaserBtnControl::OpenType2)
                                                   .Field("OpenType3", &LaserBtnControl::OpenType3);

void LaserBtnControl::Start()
{
	const int opened = DataBase::Instance()->openedLevel;
	const std::size_t shown = opened == OpenType1 ? 0 : opened == OpenType2 ? 1 : opened == OpenType3 ? 2 : 3;
	for (std::size_t i = 0; i < LaserList.size(); i++)
		Show(LaserList[i], i == shown);
}
