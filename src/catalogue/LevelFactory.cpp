#include "catalogue/LevelFactory.h"

#include "catalogue/Catalogue.h"

#include <optional>

static std::string folder;
static std::optional<Catalogue> catalogue;

void LevelFactory::SetFolder(std::string levels)
{
	folder = std::move(levels);
	catalogue.reset();
}

Level LevelFactory::GetLevel(int levelNumber)
{
	if (!catalogue)
		catalogue.emplace(folder);
	return catalogue->Get(levelNumber);
}
