#include "catalogue/LevelFactory.h"

#include "catalogue/Catalogue.h"
#include "engine/core/Assets.h"

static const Catalogue& BuiltIn()
{
	static const Catalogue catalogue(Assets::Path("levels"));
	return catalogue;
}

LevelDesign LevelFactory::GetLevel(int levelNumber)
{
	return BuiltIn().Get(levelNumber);
}

int LevelFactory::LastLevel()
{
	return BuiltIn().Last();
}
