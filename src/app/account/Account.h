#pragma once

// The account whose copy in the cloud follows the player's game. From the moment that Player::UserId is set, every
// change is written into that copy. So it is set here only, and only once the two games have become one: a sign-in that
// fails, or is killed half way, has touched neither.

#include "platform/Cloud.h"

#include <optional>

class Player;

namespace Account {

// A sign-in begins. Until it is joined, a later start does not take the device's game for that account's.
void Begin();
// Merges the device's game with this copy (empty if there is none) and remembers the account. False if the copy cannot
// be used, and then nothing has changed.
bool Join(Player& player, const Cloud::Account& account, const std::string& copy);
// The account of the last run. None if there is none, or its sign-in never ended.
std::optional<Cloud::Account> Last();
// Goes on with that account, whose copy is this. One that has come further on another device is taken over if the game
// may change just now; it is never written over. False if the copy does not follow the game after this.
bool Resume(Player& player, const std::string& id, const std::string& copy, bool mayChangeGame);
// The game stays on the device, and so does the memory of whose it is.
void Leave(Player& player);

} // namespace Account
