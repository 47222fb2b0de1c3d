/*
 * Adds to a score at the end of a level and spends all of it when an advertisement is due. With
 * the default values, three wins, or two wins and two losses, reach the 3 that are needed. Levels
 * up to AdOpenLevel add nothing.
 */
#include "map/end/AdPace.h"

#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "economy/ads/AdsFactory.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "level/Level.h"

static const auto adPaceDescription = Describe<AdPace>("AdPace")
                                          .Field("ScoreNeed", &AdPace::ScoreNeed)
                                          .Field("FirstPass", &AdPace::FirstPass)
                                          .Field("FirstFail", &AdPace::FirstFial)
                                          .Field("OldPass", &AdPace::OldPass)
                                          .Field("OldFail", &AdPace::OldFial);

void AdPace::Count(bool won) const
{
	DataBase& data = *DataBase::Instance();
	if (data.openedLevel <= data.AdOpenLevel)
		return;
	const int level = MainGamePlay::current->level->LevelNumber;
	// Behind the end of the road, every level counts as a new one.
	const bool byChance = LevelFactory::IsByChance();
	// There are three cases: an older level, a new one, and the newest one at maxLevel or above,
	// which adds nothing unless levels come by chance.
	if (!byChance && level != data.openedLevel)
		data.AdScore += won ? OldPass : OldFial;
	else if (byChance || level < BaseConfig::Instance()->maxLevel)
		data.AdScore += won ? FirstPass : FirstFial;
	if (byChance && !won)
		Log::Info(std::to_string(data.AdScore) + "========FirstFial=" + std::to_string(FirstFial));
}

void AdPace::ShowIfDue() const
{
	DataBase& data = *DataBase::Instance();
	if (data.AdScore < ScoreNeed || data.HasPack())
		return;
	// The score begins anew even if nothing can be shown yet, so no advertisement is saved up for
	// later.
	data.AdScore = 0;
	if (AdsFactory::current && data.openedLevel >= data.AdmobInitLevel)
		AdsFactory::current->ShowInterstitials(true);
}
