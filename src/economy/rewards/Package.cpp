#include "economy/rewards/Package.h"

#include "data/player/DataBase.h"
#include "engine/core/Describe.h"
#include "engine/draw/Text.h"

static const auto description = Describe<Package>("Package")
                                    .Field("singleBreaker", &Package::singleBreaker)
                                    .Field("rowBreaker", &Package::rowBreaker)
                                    .Field("colBreaker", &Package::colBreaker)
                                    .Field("rainbowBreaker", &Package::rainbowBreaker)
                                    .Field("ovenBreaker", &Package::ovenBreaker);

void Package::OnEnable()
{
	DataBase& player = *DataBase::Instance();
	for (auto [label, stock] : {std::pair{singleBreaker, player.GetSingleBreaker()},
	         {rowBreaker, player.GetRowBreaker()}, {colBreaker, player.GetColumnBreaker()},
	         {rainbowBreaker, player.GetRainbowBreaker()}, {ovenBreaker, player.GetOvenBreaker()}})
		if (label)
			label->text = "x" + std::to_string(stock);
}
