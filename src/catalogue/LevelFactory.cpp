#include "catalogue/LevelFactory.h"

#include "catalogue/Catalogue.h"
#include "engine/core/Assets.h"

Level LevelFactory::GetLevel(int levelNumber)
{
	static const Catalogue catalogue(Assets::Path("levels"));
	return catalogue.Get(levelNumber);
}
