#include "data/settings/Settings.h"

#include "catalogue/LevelFactory.h"
#include "data/settings/Keys.h"
#include "engine/core/Log.h"
#include "platform/Device.h"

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
	LevelFactory::MaxTopLevel = Device::Get().preferences.GetInt(Keys::TopVersion, 1);
	Log::Info("LevelFactory.MaxRandomLevel:" + std::to_string(LevelFactory::MaxRandomLevel));
}

void Settings::ForgetPlayer()
{
	UserNameShow.clear();
	UserHeadId = UserHeadSideId = 0;
	IsInitPlayPrefs = false;
	InitPlayerPrefs();
}
