#pragma once

// The account whose copy in the cloud follows the player's game. From the moment that Player::UserId is set, every
// change is written into that copy. So it is set here only, and only once the two games have become one: a sign-in that
// fails, or is killed half way, has touched neither.

#include "app/account/Merge.h"
#include "platform/Cloud.h"

class Player;

namespace Account {

// A sign-in begins. Until it is joined, a later start does not take the device's game for that account's.
void Begin();
// Who was signed in here last, and so owns the device's game. None if nobody ever was.
std::optional<Cloud::Account> Owner();
// What becomes of the device's game when this account signs in. The copies are its own and that of whoever was signed
// in here last, empty if there is none. Nothing if the account's copy cannot be read.
std::optional<Merge> Compare(
    const Player& player, const std::string& account, const std::string& copy, const std::string& ownersCopy);
// Merges the two games and remembers the account. False if the copy cannot be used, and then nothing has changed.
bool Join(Player& player, const std::string& name, const Merge& merge);
// The account to go on with in a new run. None if there is none, or its sign-in never ended.
std::optional<Cloud::Account> Last();
// Goes on with the account of the last run. A copy that has come further on another device is taken over if the game
// may change just now; it is never written over. False if the copy does not follow the game after this.
bool Resume(Player& player, const Merge& merge, bool mayChangeGame);
// The game stays on the device, and so does the memory of whose it is.
void Leave(Player& player);

} // namespace Account
