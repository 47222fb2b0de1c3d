#pragma once

// Who is signed in. The device has a place for each player (Preferences::TakeTurns), and a sign-in makes that of its
// account the present one. A game that was never signed in belongs to nobody yet: it becomes part of the first account,
// unless that has a game already and whoever signs in says that this one is not theirs. Then it keeps a place of its
// own, and whoever signs in here for the first time is asked. From the moment that Player::UserId is set, the account's
// place in the cloud follows the game (PageWriter).

#include "platform/Cloud.h"

#include <optional>

class Player;

namespace Account {

// A sign-in begins. Until it is joined, a later start does not take the device's game for that account's.
void Begin();
// The account to go on with in a new run. None if there is none, or its sign-in never ended.
std::optional<Cloud::Account> Last();
// The level of the game that was never signed in, if only the player knows whether it is theirs, too.
std::optional<int> LevelToAskFor(const Cloud::Account& account, const Cloud::Node& copies);
// Makes the game what all of the account's computers say together, here and in this run. `isTheirs` is the player's
// answer, if there was a question. True if another game has come in place of the present one.
bool Join(Player& player, const Cloud::Account& account, const Cloud::Node& copies, std::optional<bool> isTheirs = {});
// The same while the game is on screen, which then stays as it is.
void GoOn(Player& player, const Cloud::Account& account, const Cloud::Node& copies);

} // namespace Account
