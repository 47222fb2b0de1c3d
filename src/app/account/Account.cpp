#include "app/account/Account.h"

#include "app/account/Merge.h"
#include "data/player/Player.h"
#include "data/reports/UserRecords.h"
#include "data/save/SavedGame.h"
#include "data/settings/Keys.h"
#include "engine/core/Log.h"
#include "platform/Device.h"

void Account::Begin()
{
	Preferences& store = Device::Get().preferences;
	store.SetInt(Keys::sign_in_open, 1);
	// Before the social service can remember anybody.
	store.Flush();
}

static std::optional<Merge> Compare(const Player& player, const std::string& id, const std::string& copy)
{
	Merge merge{.level = player.openedLevel};
	if (const std::string last = Device::Get().preferences.GetText(Keys::user_id); !last.empty())
		merge.last = last == id ? Merge::Last::Same : Merge::Last::Other;
	if (copy.empty() || copy == " ")
		return merge;
	try {
		merge.cloudLevel = SavedGame::Read(copy).Number(&Profile::openedLevel).value_or(1);
	} catch (const std::exception& error) {
		Log::Warning(std::string("The copy in the cloud cannot be read: ") + error.what());
		return {};
	}
	return merge;
}

bool Account::Join(Player& player, const Cloud::Account& account, const std::string& copy)
{
	const std::optional<Merge> merge = Compare(player, account.id, copy);
	if (!merge)
		return false;
	const Merge::Transfer transfer = merge->Decide();
	if (transfer == Merge::Transfer::NewStart)
		player.RestAll();
	player.UserId = account.id;
	if (transfer == Merge::Transfer::Download) {
		if (player.SaveDataBase(copy, merge->last == Merge::Last::Other).empty()) {
			Leave(player);
			return false;
		}
	} else if (transfer != Merge::Transfer::None) {
		Device::Get().cloud->Write("users/" + account.id, User{account.id, account.name, ""}.Json());
		player.UploadAll();
	}
	player.UserName = account.name;

	// In the frame in which the game has changed, so that the disk gets both or neither.
	Preferences& store = Device::Get().preferences;
	store.SetText(Keys::user_id, account.id);
	store.SetText(Keys::user_name, account.name);
	store.Delete(Keys::sign_in_open);
	if (!merge->cloudLevel)
		store.SetInt(Keys::fb_first_loading, 1);
	return true;
}

std::optional<Cloud::Account> Account::Last()
{
	const Preferences& store = Device::Get().preferences;
	if (store.Has(Keys::sign_in_open) || store.GetText(Keys::user_id).empty())
		return {};
	return Cloud::Account{store.GetText(Keys::user_id), store.GetText(Keys::user_name)};
}

bool Account::Resume(Player& player, const std::string& id, const std::string& copy, bool mayChangeGame)
{
	const std::optional<Merge> merge = Compare(player, id, copy);
	if (!merge)
		return false;
	// At the same level nothing is moved: the device may have been played without a connection.
	const int cloudLevel = merge->cloudLevel.value_or(merge->level);
	if (cloudLevel > merge->level && !mayChangeGame)
		return false;
	player.UserId = id;
	if (cloudLevel < merge->level)
		player.UploadAll();
	else if (cloudLevel > merge->level && player.SaveDataBase(copy, false).empty())
		player.UserId.clear();
	return !player.UserId.empty();
}

void Account::Leave(Player& player)
{
	player.UserId.clear();
	player.UserName.clear();
}
