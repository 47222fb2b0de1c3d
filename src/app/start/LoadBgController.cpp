#include "app/start/LoadBgController.h"

#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "engine/motion/Clip.h"

static const auto description =
    Describe<LoadBgController>("LoadBgController").Field("Pictures", &LoadBgController::Pictures);

void LoadBgController::Awake()
{
	const int level = LevelFactory::CurrentLevel;
	const auto found = Pictures.find(DataBase::GetBackgroundInfo(level));
	if (found != Pictures.end() && !found->second.empty())
		SetSprite(*object, found->second[static_cast<std::size_t>(level / 100) % found->second.size()]);
}
