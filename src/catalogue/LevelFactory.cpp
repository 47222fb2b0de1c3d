/*
 * Reads the level folder once, at first use, into a map of numbered levels and a list of defaults,
 * and answers requests with copies from them.
 */
#include "catalogue/LevelFactory.h"

#include "catalogue/LevelText.h"
#include "engine/core/Assets.h"

#include <map>

namespace {

struct Table
{
	std::map<int, LevelDesign> levels;
	std::vector<WrittenLevel> defaults;

	Table()
	{
		for (WrittenLevel& written : ReadLevelFolder(Assets::Path("levels")))
			if (written.to)
				defaults.push_back(std::move(written));
			else
				levels[written.level.LevelNumber] = std::move(written.level);
		// GetLevel takes the front of the defaults and LastLevel the end of the map, so neither
		// may be empty.
		if (levels.empty() || defaults.empty())
			throw LevelTextError("there are no levels, or no default one, in " + Assets::Path("levels"));
	}
};

const Table& BuiltIn()
{
	static const Table table;
	return table;
}

} // namespace

LevelDesign LevelFactory::GetLevel(int levelNumber)
{
	const auto& [levels, defaults] = BuiltIn();
	if (const auto found = levels.find(levelNumber); found != levels.end())
		return found->second;
	// The first default serves numbers that no range covers. Where ranges overlap, the last one
	// read wins.
	const WrittenLevel* plain = &defaults.front();
	for (const WrittenLevel& one : defaults)
		if (one.from <= levelNumber && levelNumber <= one.to)
			plain = &one;
	LevelDesign level = plain->level;
	level.LevelNumber = levelNumber;
	return level;
}

int LevelFactory::LastLevel()
{
	return BuiltIn().levels.rbegin()->first;
}
