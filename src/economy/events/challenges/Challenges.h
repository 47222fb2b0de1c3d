#pragma once

// The rules of the challenges: three hard levels each, and a chest at their end. They are switched off. To switch them
// on, load their table (JsonLoader::LoadHardLevel) before the player, open their windows from somewhere, let a level's
// button start its level, and note its stars here. A chest only shows what is in it.

#include "data/player/HardLevel.h"

#include <string>
#include <vector>

namespace Challenges {

// None for a number that is no challenge.
const HardLevel* Find(int id);
// Those of the table.
std::vector<int> GetHardLevelShowId();
// "2/12": chests taken, of all; "0/0" before the first is unlocked.
std::string GetHardLevelPro();

bool IsUnlocked(const HardLevel& challenge);
// How many of its levels lie behind the player.
int Position(const HardLevel& challenge);
bool IsChestReady(const HardLevel& challenge);

void UpdateHardLevelData(int id, int starIndex, int starNum); // offered
void UpdateHardLevelIsGet(int id);

} // namespace Challenges
