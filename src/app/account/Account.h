#pragma once

// The account whose copy in the cloud follows the player's game. From the moment that Player::UserId is set, every
// change is written into that copy. So it is set here only, and only once the two games have become one: a sign-in that
// fails, or is killed half way, has touched neither.

#include "platform/Cloud.h"

class Player;

namespace Account {

// A sign-in begins. Until it is joined, a later start does not take the device's game for that account's.
void Begin();
// Merges the device's game with this copy (empty if there is none) and remembers the account. False if the copy cannot
// be used, and then nothing has changed.
bool Join(Player& player, const Cloud::Account& account, const std::string& copy);
// Goes on with the account of the last run, without asking the cloud. False if there is none, or its sign-in never
// ended.
bool Resume(Player& player);
// The game stays on the device, and so does the memory of whose it is.
void Leave(Player& player);

} // namespace Account
