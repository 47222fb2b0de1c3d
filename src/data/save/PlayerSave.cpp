// How the player's state gets into a Player: from the device, from old files, and from a saved game.

#include "data/player/Amount.h"
#include "data/player/Player.h"
#include "data/reports/Reports.h"
#include "data/save/SavedGame.h"
#include "data/settings/Keys.h"
#include "data/settings/Settings.h"
#include "data/tables/JsonLoader.h"
#include "engine/core/Log.h"
#include "platform/Device.h"

#include <algorithm>

// What is no player's own: who is signed in here, and choices about this device.
static constexpr const char* DeviceKeys[] = {Keys::user_id, Keys::user_name, Keys::sign_in_open, Keys::file_version,
    Keys::privacy_policy, Keys::show_update_tips_day, Keys::Language, Keys::music_on, Keys::sound_on, Keys::notice_on,
    Keys::string_frameratemode, Keys::string_frame_custom, Keys::string_powersavingmode, Keys::string_selfrunlevel};

static void AddOnce(std::vector<int>& list, int number)
{
	if (std::ranges::find(list, number) == list.end())
		list.push_back(number);
}

static void Report(const std::exception& error)
{
	Log::Error(std::string("致命错误！启动时存储读取出错！ (Fatal: what is stored cannot be read at the start.) ") +
	    error.what());
	LogEventError("LoadGameDataNew", error.what());
}

void Player::LoadGameDataNew()
{
	Preferences& store = Device::Get().preferences;
	FileVersionCur = store.GetInt(Keys::file_version, 3);
	LoadStored();
	// A newer version of the game wrote this: what is known of it holds, and its number stays.
	if (FileVersionCur > FileVersion)
		FileVersionType = "update_version";
	else if (FileVersionCur < FileVersion)
		LoadOldFiles();
	scores.CompletePassedLevels(openedLevel);
}

void Player::LoadStored()
{
	const Preferences& store = Device::Get().preferences;
	const Profile fresh;
	for (const Field& field : Fields()) {
		if (field.number)
			this->*field.number = SoundAmount(store.GetInt(field.key, fresh.*field.number));
		else
			this->*field.text = store.GetText(field.key);
	}
	pages.Begin(*this);
	openedLevel = std::clamp(openedLevel, 1, ScoreManager::LastRecord);
	scores.Load();
	ResetNum();
	LoadCycle();
	friendsOpenedList.clear();
	for (int id : FriendListAll)
		if (store.GetInt(FriendKey(id)) == 1)
			friendsOpenedList.push_back(id);
	levelawardStatistics.clear();
	try {
		levelawardStatistics = SavedGame::ReadList(store.GetText(Keys::levelaward_statistics));
	} catch (const std::exception& error) {
		Report(error);
	}
	ReadHardLevels();
	UpdateFriendList();
}

bool Player::ApplyOldFile(const char* name)
{
	try {
		SavedGame save = SavedGame::Read(SavedGame::Unwrap(Device::Get().files.Read(name).value_or("")));
		// What the player has won while the file could not be read is not taken away again.
		for (auto& [field, value] : save.values) {
			const Value ours = ValueOf(*field);
			if (field->number && Device::Get().preferences.Has(field->key))
				value = std::max(value, ours);
			else if (field->text && ours != Value(""))
				value = ours;
		}
		Apply(save);
		return true;
	} catch (const std::exception& error) {
		Report(error);
		return false;
	}
}

// Early versions saved in files, of which the first that can be read counts. If none can, they all stay for the next
// start, which tries again.
void Player::LoadOldFiles()
{
	Preferences& store = Device::Get().preferences;
	Files& files = Device::Get().files;
	std::string_view applied;
	for (const char* name : {Keys::game_data, Keys::game_data_new})
		if (applied.empty() && files.Exists(name) && ApplyOldFile(name))
			applied = name;
	if (applied.empty() && (files.Exists(Keys::game_data) || files.Exists(Keys::game_data_new)))
		return;
	FileVersionType = "update_ok";
	FileVersionCur = FileVersion;
	store.SetInt(Keys::file_version, FileVersion);
	// The oldest file is the only copy until the new one is on the disk.
	if (store.Flush() && applied == Keys::game_data)
		files.Delete(Keys::game_data);
}

void Player::Apply(const SavedGame& save)
{
	Preferences& store = Device::Get().preferences;
	for (const auto& [field, value] : save.values)
		SetValue(*field, value);
	openedLevel = std::clamp(openedLevel, 1, std::min(settings.maxLevel, ScoreManager::LastRecord));
	for (const auto& [field, value] : save.values)
		Store(*field);

	for (int id : save.friends)
		AddOnce(friendsOpenedList, id);
	for (int id : friendsOpenedList)
		store.SetInt(FriendKey(id), 1);
	for (int level : save.levelAwards)
		AddOnce(levelawardStatistics, level);
	if (!save.levelAwards.empty())
		store.SetText(Keys::levelaward_statistics, SavedGame::ListText(levelawardStatistics));

	for (const SavedGame::Record& record : save.records) {
		if (record.score > scores.GetBestScore(record.level))
			scores.SetLevelScore(record.level, record.score);
		if (record.stars > scores.GetLevelStars(record.level))
			scores.SetLevelStars(record.level, record.stars);
	}
	scores.CompletePassedLevels(openedLevel);
	ReadHardLevels();
	UpdateFriendList();
}

void Player::TakeTurns(const std::string& from, const std::string& to)
{
	Device::Get().preferences.TakeTurns(from, to, DeviceKeys);
	settings.InitPlayerPrefs();
	LoadStored();
}
