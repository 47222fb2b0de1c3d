/*
 * Fills the settings from what the device remembers.
 */
#include "data/settings/Settings.h"

#include "catalogue/LevelFactory.h"
#include "data/settings/Keys.h"
#include "engine/core/Log.h"
#include "platform/Device.h"

void Settings::InitPlayerPrefs()
{
	versionDebug = Device::Get().versionCode;
	Preferences& store = Device::Get().preferences;
	// Writing back what was just read gives an unset switch a stored 1 and leaves a set one as it
	// was.
	for (const char* on : {Keys::music_on, Keys::sound_on, Keys::notice_on})
		store.SetInt(on, store.GetInt(on, 1));
	LoadDoubleBuff();
	LoadLives();
	LevelFactory::MaxTopLevel = store.GetInt(Keys::TopVersion, 1);
	Log::Info("LevelFactory.MaxRandomLevel:" + std::to_string(LevelFactory::MaxRandomLevel));
}
