#include "app/account/Account.h"

#include "app/account/GamesAside.h"
#include "data/player/Player.h"
#include "data/reports/UserRecords.h"
#include "data/settings/Keys.h"
#include "engine/core/Log.h"
#include "platform/Device.h"

#include <random>

using Transfer = Merge::Transfer;

void Account::Begin()
{
	Preferences& store = Device::Get().preferences;
	store.SetInt(Keys::sign_in_open, 1);
	// Before the social service can remember anybody.
	store.Flush();
}

static std::optional<SavedGame> Read(const std::string& copy)
{
	return copy.empty() || copy == " " ? std::nullopt : std::optional(SavedGame::Read(copy));
}

std::optional<Merge> Account::Compare(
    const Player& player, const std::string& account, const std::string& copy, const std::string& ownersCopy)
{
	// What only helps to decide may be damaged.
	const auto readIfSound = [](const std::string& game) -> std::optional<SavedGame> {
		try {
			return Read(game);
		} catch (const std::exception& error) {
			Log::Warning(error.what());
			return {};
		}
	};
	try {
		return Merge{.account = account,
		    .last = Device::Get().preferences.GetText(Keys::user_id),
		    .device = SavedGame::Read(player.Copy()),
		    .copy = Read(copy),
		    .ownersCopy = readIfSound(ownersCopy),
		    .aside = readIfSound(GamesAside::Load().games[account])};
	} catch (const std::exception& error) {
		Log::Warning(std::string("The copy in the cloud cannot be read: ") + error.what());
		return {};
	}
}

// The device's half. All of it reaches the disk together.
static bool ChangeDevice(Player& player, const Merge& merge)
{
	GamesAside aside = GamesAside::Load();
	if (merge.Decide() == Transfer::ComeBack)
		aside.games.erase(merge.account);
	for (const auto& [owner, game] : merge.GivingWay())
		aside.games[owner] = game->text;

	if (merge.Decide() == Transfer::NewStart)
		player.RestAll();
	else if (merge.TakesTheirs() && player.SaveDataBase(merge.Theirs()->text, merge.IsOthers()).empty())
		return false;
	aside.Save();
	return true;
}

// Whoever goes on from a copy leaves such a word in it.
static std::string NewWord()
{
	std::random_device chance;
	return std::to_string(chance()) + std::to_string(chance());
}

// The cloud's half begins when the device's is on the disk. So whenever the process dies, no game is gone.
static bool ChangeCopy(Player& player, const Merge& merge)
{
	Preferences& store = Device::Get().preferences;
	Cloud& cloud = *Device::Get().cloud;
	store.SetText(Keys::taken_up, merge.copy ? merge.copy->takenUp : "");
	if (!store.Flush())
		return false;
	player.FollowWithCopy(merge.account);
	if (merge.Decide() != Transfer::Download || merge.copy->version < Player::FileVersion) {
		cloud.Write("users/" + merge.account, User{merge.account, player.UserName, ""}.Json());
		player.UploadAll();
	}
	const std::string word = NewWord();
	player.SaveDataBaseToFirebase(Keys::taken_up, word);
	// Single changes may follow only a whole copy: by themselves they would look like a newer game.
	if (cloud.IsRefusing()) {
		player.UserId.clear();
		return false;
	}
	store.SetText(Keys::taken_up, word);
	return true;
}

bool Account::Join(Player& player, const std::string& name, const Merge& merge)
{
	if (!ChangeDevice(player, merge))
		return false;
	player.UserName = name;
	Preferences& store = Device::Get().preferences;
	store.SetText(Keys::user_id, merge.account);
	store.SetText(Keys::user_name, name);
	store.Delete(Keys::sign_in_open);
	// A game is thanked for its first sign-in, not for each new name.
	if (!merge.Theirs() && !store.Has(Keys::fb_first_loading))
		store.SetInt(Keys::fb_first_loading, 1);
	// A disk or a cloud that refuses just now does not undo the sign-in. The copy waits for it.
	if (!ChangeCopy(player, merge))
		CopyUnseen.Announce();
	return true;
}

std::optional<Cloud::Account> Account::Owner()
{
	const Preferences& store = Device::Get().preferences;
	const Cloud::Account owner{store.GetText(Keys::user_id), store.GetText(Keys::user_name)};
	return owner.id.empty() ? std::nullopt : std::optional(owner);
}

std::optional<Cloud::Account> Account::Last()
{
	return Device::Get().preferences.Has(Keys::sign_in_open) ? std::nullopt : Owner();
}

bool Account::Resume(Player& player, const Merge& merge, bool mayChangeGame)
{
	if (merge.MustAsk() || (merge.TakesTheirs() && !mayChangeGame))
		return false;
	return ChangeDevice(player, merge) && ChangeCopy(player, merge);
}

void Account::Leave(Player& player)
{
	player.UserId.clear();
	player.UserName.clear();
}
