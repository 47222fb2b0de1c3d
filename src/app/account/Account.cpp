#include "app/account/Account.h"

#include "data/player/Player.h"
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

std::optional<Cloud::Account> Account::Last()
{
	const Preferences& store = Device::Get().preferences;
	const Cloud::Account owner{LocalSocial::PresentId(store.GetText(Keys::user_id)), store.GetText(Keys::user_name)};
	return owner.id.empty() || store.Has(Keys::sign_in_open) ? std::nullopt : std::optional(owner);
}

static std::optional<Pages> ReadPages(const std::string& node)
{
	try {
		return Pages::Read(node);
	} catch (const std::exception& error) {
		Log::Warning(std::string("The game in the cloud cannot be read: ") + error.what());
		return {};
	}
}

static void Follow(Player& player, const Cloud::Account& account)
{
	player.UserId = account.id;
	player.UserName = account.name;
	player.pageIsDue = true;
}

bool Account::Join(Player& player, const Cloud::Account& account, const std::string& node)
{
	const std::optional<Pages> pages = ReadPages(node);
	if (!pages)
		return false;
	Preferences& store = Device::Get().preferences;
	if (const std::string owner = LocalSocial::PresentId(store.GetText(Keys::user_id));
	    !owner.empty() && owner != account.id)
		player.TakeTurns(owner, account.id);
	player.Join(*pages);
	store.SetText(Keys::user_id, account.id);
	store.SetText(Keys::user_name, account.name);
	store.Delete(Keys::sign_in_open);
	// A game is thanked for its first sign-in.
	if (pages->all.empty() && !store.Has(Keys::fb_first_loading))
		store.SetInt(Keys::fb_first_loading, 1);
	Follow(player, account);
	return true;
}

bool Account::GoOn(Player& player, const Cloud::Account& account, const std::string& node)
{
	const std::optional<Pages> pages = ReadPages(node);
	if (!pages || !Device::Get().preferences.Has(Keys::page))
		return false;
	player.FindLost(*pages);
	Follow(player, account);
	return true;
}
