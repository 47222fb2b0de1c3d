#pragma once

// Every star of a new level drops coins into the piggy bank, until it is full. Once it is heavy enough, or no new level
// is left, the player can open it and has them all. What is enough and what a star is worth stands in the settings.

namespace PiggyBank {

// The next level has been opened with so many stars.
void Fill(int stars);
bool CanBreak();
// Pays its coins out and tells how many; none if it is too light.
int Break();

} // namespace PiggyBank
