#pragma once

// Who is signed in. The device has a place for each player (Preferences::TakeTurns), and a sign-in makes that of its
// account the present one. A game that was never signed in belongs to nobody, and becomes part of the first account.
// From the moment that Player::UserId is set, the account's page in the cloud follows the game (PageWriter).

#include "platform/Cloud.h"

#include <optional>

class Player;

namespace Account {

// A sign-in begins. Until it is joined, a later start does not take the device's game for that account's.
void Begin();
// The account to go on with in a new run. None if there is none, or its sign-in never ended.
std::optional<Cloud::Account> Last();
// Makes the game what all of the account's pages say together, here and in this run. False if they cannot be read, and
// then nothing has changed.
bool Join(Player& player, const Cloud::Account& account, const std::string& node);
// The same while the game is on screen, which then stays as it is. False if its page must not be written yet.
bool GoOn(Player& player, const Cloud::Account& account, const std::string& node);

} // namespace Account
