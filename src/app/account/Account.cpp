#include "app/account/Account.h"

#include "data/player/Player.h"
#include "data/settings/Keys.h"
#include "engine/core/Log.h"
#include "platform/Device.h"

// Everybody has to play a little before they can sign in.
static constexpr int FirstLevels = 5;
static constexpr const char* Nobody = "";

void Account::Begin()
{
	Preferences& store = Device::Get().preferences;
	store.SetInt(Keys::sign_in_open, 1);
	// The disk has to know before the social service can remember anybody.
	store.Flush();
}

std::optional<Cloud::Account> Account::Last()
{
	const Preferences& store = Device::Get().preferences;
	const Cloud::Account owner{store.GetText(Keys::user_id), store.GetText(Keys::user_name)};
	return owner.id.empty() || store.Has(Keys::sign_in_open) ? std::nullopt : std::optional(owner);
}

std::optional<int> Account::LevelToAskFor(const Cloud::Account& account, const Cloud::Node& copies)
{
	const Preferences& store = Device::Get().preferences;
	const std::string owner = store.GetText(Keys::user_id);
	const bool hasPlayedHere = owner == account.id || store.HasPlaceOf(account.id);
	const bool isPresent = owner == Nobody;
	// The present game becomes that of an account that has none, unasked.
	if (hasPlayedHere || (isPresent && copies.texts.empty()))
		return {};
	const int level = store.GetInt((isPresent ? "" : Preferences::PlaceOf(Nobody)) + Keys::opened_level);
	return level > FirstLevels ? std::optional(level) : std::nullopt;
}

// A file may have come only in part. It is joined when it is whole.
static std::vector<CloudCopy> Read(const Cloud::Node& node)
{
	std::vector<CloudCopy> copies;
	for (const std::string& text : node.texts) {
		try {
			copies.push_back(CloudCopy::Read(text));
		} catch (const std::exception& error) {
			Log::Warning(std::string("A copy in the cloud cannot be read: ") + error.what());
		}
	}
	return copies;
}

static void Follow(Player& player, const Cloud::Account& account)
{
	player.UserId = account.id;
	player.UserName = account.name;
	player.pageIsDue = true;
}

bool Account::Join(
    Player& player, const Cloud::Account& account, const Cloud::Node& copies, std::optional<bool> isTheirs)
{
	Preferences& store = Device::Get().preferences;
	const std::string owner = store.GetText(Keys::user_id);
	// Without a question, the game that was never signed in is theirs if it is the present one.
	const bool takesNobodysGame = isTheirs.value_or(owner == Nobody);
	const std::string place = takesNobodysGame ? Nobody : account.id;
	if (place != owner)
		player.TakeTurns(owner, place);
	player.Join(Read(copies));
	store.SetText(Keys::user_id, account.id);
	store.SetText(Keys::user_name, account.name);
	store.Delete(Keys::sign_in_open);
	// A game is thanked for its first sign-in.
	if (copies.texts.empty() && !store.Has(Keys::fb_first_loading))
		store.SetInt(Keys::fb_first_loading, 1);
	Follow(player, account);
	return place != owner;
}

void Account::GoOn(Player& player, const Cloud::Account& account, const Cloud::Node& copies)
{
	player.Remember(Read(copies));
	Follow(player, account);
}
