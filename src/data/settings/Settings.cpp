#include "data/settings/Settings.h"

#include "catalogue/LevelFactory.h"
#include "data/settings/Keys.h"
#include "engine/core/Log.h"
#include "platform/Device.h"

#include <map>
#include <utility>

void Settings::InitPlayerPrefs()
{
	if (std::exchange(IsInitPlayPrefs, true)) {
		Log::Info("已经初始化 IsInitPlayPrefs (The settings have been read already.)");
		return;
	}
	versionDebug = Device::Get().versionCode;
	LoadChoices();
	LoadAdsTimes();
	LoadDoubleBuff();
	LoadLives();
	LevelFactory::MaxTopLevel = Device::Get().preferences.GetInt(Keys::TopVersion + std::to_string(versionDebug), 1);
	Log::Info("LevelFactory.MaxRandomLevel:" + std::to_string(LevelFactory::MaxRandomLevel));
}

void Settings::ForgetPlayer()
{
	UserNameShow.clear();
	UserHeadId = UserHeadSideId = 0;
	IsInitPlayPrefs = false;
	InitPlayerPrefs();
}

int Settings::TargetIndex(std::string_view goal)
{
	static const std::map<std::string_view, int> indices = {{"blue", 0}, {"red", 1}, {"green", 2}, {"pink", 3},
	    {"yellow", 4}, {"white", 5}, {"Crate", 6}, {"SoftRock", 7}, {"HardRock", 8}, {"Leaves", 9}, {"lilipad", 10},
	    {"Fire", 11}, {"Skull", 12}, {"FireSkull", 12}, {"BlazeSkull", 12}, {"InfernoSkull", 12}, {"LeavesSpread", 13},
	    {"BlackGhost", 14}, {"Eye", 15}, {"Snake", 16}, {"HairBall", 17}, {"Penguin", 18}, {"GiftBox", 19},
	    {"CageBox", 20}, {"ColorCrate", 21}, {"Spider", 24}, {"Angry", 25}, {"BombJewel", 26}, {"Dirt", 27},
	    {"Flower", 28}, {"EggBox", 29}, {"Web", 30}, {"lilipad2", 31}, {"Mail", 32}, {"random", 33},
	    {"LadybugBomb", 34}, {"Crab", 35}, {"Tortoise", 36}};
	auto found = indices.find(goal);
	return found == indices.end() ? 0 : found->second;
}
