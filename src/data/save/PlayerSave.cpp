// How the player's state gets from the device and from old files into a Player, and back out.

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

using Json = nlohmann::ordered_json;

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
	BeginPage();
	openedLevel = std::clamp(openedLevel, 1, ScoreManager::LastRecord);
	scores.Load();
	LoadEvents();
	friendsOpenedList.clear();
	for (int id : FriendListAll)
		if (store.GetInt(FriendKey(id)) == 1)
			friendsOpenedList.push_back(id);
	try {
		levelawardStatistics = SavedGame::ReadList(store.GetText(Keys::levelaward_statistics));
	} catch (const std::exception& error) {
		Report(error);
	}
	ReadHardLevels();
	UpdateFriendList();
}

// Early versions saved in files. One that cannot be read stays for the next start, which tries again.
void Player::LoadOldFiles()
{
	Preferences& store = Device::Get().preferences;
	Files& files = Device::Get().files;
	std::string_view applied;
	bool failed = false;
	for (const char* name : {Keys::game_data, Keys::game_data_new}) {
		if (!files.Exists(name) || !applied.empty())
			continue;
		try {
			SavedGame save = SavedGame::Read(SavedGame::Unwrap(files.Read(name).value_or("")));
			// What the player has won while the file could not be read is not taken away again.
			for (auto& [field, value] : save.values) {
				if (field->number && store.Has(field->key))
					value = std::max(std::get<int>(value), this->*field->number);
				else if (field->text && !(this->*field->text).empty())
					value = this->*field->text;
			}
			Apply(save);
			applied = name;
		} catch (const std::exception& error) {
			Report(error);
			failed = true;
		}
	}
	if (failed && applied.empty())
		return;
	scores.CompletePassedLevels(openedLevel);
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
	for (const auto& [field, value] : save.values) {
		if (field->number)
			this->*field->number = std::get<int>(value);
		else
			this->*field->text = std::get<std::string>(value);
	}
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
	settings.ForgetPlayer();
	LoadStored();
}

// The values that belong to every save, all as texts.
static Json BasicMembers(const Profile& profile)
{
	Json members = Json::object();
	for (const Profile::Field& field : Profile::Fields())
		if (field.basic)
			members[field.key] = field.number ? std::to_string(profile.*field.number) : profile.*field.text;
	return members;
}

static std::string PackedProfile(const Profile& profile, const ScoreManager& scores, const std::vector<int>& awards)
{
	Json all = BasicMembers(profile);
	Json::object_t levels;
	for (int level = 1; level <= ScoreManager::LastRecord; ++level) {
		int score = scores.GetBestScore(level), stars = scores.GetLevelStars(level);
		if (level <= profile.openedLevel || score || stars)
			levels.emplace_back(std::to_string(level),
			    Json{{Keys::level_number, level}, {Keys::level_score, score}, {Keys::level_star, stars}});
	}
	all[Keys::level_statistics] = std::move(levels);
	all[Keys::levelaward_statistics] = awards;
	return SavedGame::Pack(all.dump());
}

static std::string WholeSave(const Profile& profile, const std::string& packed, bool forCloud)
{
	Json save = {{Keys::file_version, Player::FileVersion}, {Keys::game_info, packed}};
	if (forCloud)
		save.update(BasicMembers(profile));
	return save.dump();
}

std::string Player::GameInfoDataString() const
{
	return PackedProfile(*this, scores, levelawardStatistics);
}

std::string Player::PrepareDataBase(bool forCloud) const
{
	return WholeSave(*this, GameInfoDataString(), forCloud);
}

Cloud::Text Player::Copy() const
{
	return [profile = static_cast<const Profile&>(*this), scores = scores, friends = friendsOpenedList,
	           awards = levelawardStatistics] {
		Json copy = Json::parse(WholeSave(profile, PackedProfile(profile, scores, awards), true));
		for (const Field& field : Fields()) {
			if (field.basic)
				continue;
			if (field.number)
				copy[field.key] = profile.*field.number;
			else
				copy[field.key] = profile.*field.text;
		}
		copy[Keys::friends_list] = SavedGame::ListText(friends);
		copy[Keys::levelaward_statistics] = SavedGame::ListText(awards);
		return copy.dump();
	};
}
