#pragma once

// The week's two collections: hearts from Monday to Thursday, butterflies from Friday to Sunday. The pieces of won
// levels fill one floor after another, and each full floor has a gift. A cycle is one such half of a week; what the
// player has of it stands in EventProgress.

#include "data/tables/JsonLoader.h"
#include "economy/rewards/Award.h"

#include <string>
#include <vector>

namespace WeeklyCollection {

// The event of this half of the week, and what is left of that half.
int Today();
int SecondsLeft();

// Sees to it that the player has the cycle of this half of the week: the stored one goes on, or a new one begins. One
// for which pieces still wait stays until they are counted. Answers the cycle's event.
int GetOtherData();
// Those of the player's cycle.
std::vector<ActivityStep> Floors();

// The floor that so many pieces are filling. When all are full, `number` is their count and the rest tells of the last.
struct Floor
{
	int number = 0;
	int have = 0;
	int size = 0;
	std::string award;
	bool operator==(const Floor&) const = default;
};
Floor FloorAt(const std::vector<ActivityStep>& floors, int pieces);

// The level is won: what it has gathered so far is stored, twice if double joy runs, and waits for the map however far
// the way there is.
void KeepPieces();
// Pieces wait to be counted.
bool IsPending();
// Nothing waits any more: it has been counted, or there is no floor left for it.
void DropPieces();
struct Haul
{
	int pieces = 0;
	int byJoy = 0; // of these, what double joy has added
	Award award;   // of all floors that they have filled
};
// Adds them to the cycle. The caller gives the award in the same frame.
[[nodiscard]] Haul CountIn();

} // namespace WeeklyCollection
