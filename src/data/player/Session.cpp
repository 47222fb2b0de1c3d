/*
 * Lengthens the list of last levels by LevelsOnPage for a page or level beyond its end; it must
 * hold an entry beforehand.
 */
#include "data/player/Session.h"

int Session::GetMapMaxLevel(int page)
{
	if (page >= 0 && page < int(LevelMapMaxList.size()))
		return LevelMapMaxList[std::size_t(page)];
	LevelMapMaxList.push_back(LevelMapMaxList.back() + LevelsOnPage);
	return LevelMapMaxList.back();
}

void Session::FixMapNameAndLevelMaxList(int level)
{
	while (LevelMapMaxList.back() < level) {
		LevelMapMaxList.push_back(LevelMapMaxList.back() + LevelsOnPage);
		LevelMapNameList.push_back("LevelMap 1");
	}
}
