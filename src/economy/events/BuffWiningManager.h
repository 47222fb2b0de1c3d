#pragma once

// The winning streak, an event between two dates of the settings, every year if these name no year. New levels won in a
// row start the next one with one, two, then three boosters. A level takes the streak into safekeeping when it starts,
// and only its first pass gives it back: whatever else happens, even the end of the game, the streak is over.

namespace BuffWiningManager {

// From this streak on, a level starts with every booster.
constexpr int FullStreak = 3;

bool IsOpen(int level);
int GetTimeLeft(int level);

// How many start boosters the streak gives to a level: the first one, two or three of them.
int BoostersFor(int level);
// The same for a level that starts now, which takes the streak into safekeeping.
int StartLevel(int level);
// The next level has been opened.
void AddWin();

} // namespace BuffWiningManager
