/*
 * Keeps a map from account to saved text as one JSON object under a single preference, which Save
 * replaces as a whole.
 */
#include "app/account/GamesAside.h"

#include "data/settings/Keys.h"
#include "engine/core/OutsideJson.h"
#include "platform/Device.h"

GamesAside GamesAside::Load()
{
	GamesAside aside;
	const auto stored = ParseOutsideJson(Device::Get().preferences.GetText(Keys::games_aside, "{}"));
	// Entries that are not strings are skipped, so they do not survive a Load followed by a Save.
	for (const auto& [account, game] : stored.items())
		if (game.is_string())
			aside.games.emplace(account, game.get<std::string>());
	return aside;
}

void GamesAside::Save() const
{
	Device::Get().preferences.SetText(Keys::games_aside, nlohmann::ordered_json(games).dump());
}
