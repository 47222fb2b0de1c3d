#pragma once

// The season and its pass. Every new level that the player wins brings a shell, and at the end of the road every level
// that comes in place of one. Shells reach one step after another, and each step has a gift for everyone and one in the
// extra lane. A season that has run out stays until its last gift is claimed.
//
// It opens and begins anew with a won level and never by a look at it, so a clock that is wrong for a while ends none.

#include "data/tables/JsonLoader.h"

#include <string>
#include <vector>

namespace Season {

// What shells are, among the things that events count.
constexpr int Shell = 2;

// The current one. A player who has none gets the first.
int Id();
const Activity* Row();
std::vector<ActivityStep> Steps();

bool HasOpened();
// Its time is over, though gifts may still wait.
bool IsOver();
// The player has a season: one that runs, or one whose gifts still wait.
bool IsOpen();
// How many gifts can be claimed now.
int Claimable();
// The newest level was won: that is a shell, or the beginning of a season whose time has come. If the shell brings a
// gift, the map opens the pass by itself (`ActivityCollectCanGetId`).
void AddShell();

// The numbers stand in the keys of the claims.
enum class Lane
{
	Free = 1,
	Vip = 2
};
enum class State
{
	Locked,
	Claimable,
	Claimed
};
bool IsVip();
bool IsReached(const ActivityStep& step);
const std::string& AwardOf(const ActivityStep& step, Lane lane);
State StateOf(const ActivityStep& step, Lane lane);
// Everyone's last gift is claimed.
bool IsDone();
// Notes the claim. If true, the caller gives the award in the same frame.
[[nodiscard]] bool Claim(const ActivityStep& step, Lane lane);

// The step that the player is working towards, and how far that has come.
struct Progress
{
	int level = 0;
	int have = 0;
	int need = 0;
	bool operator==(const Progress&) const = default;
};
Progress ProgressOf(const std::vector<ActivityStep>& steps, int shells);
// Where the pass's list begins: one before the last step that is reached.
int GetCandyPassLevelByType(const std::vector<ActivityStep>& steps, int shells);

// Pictures and frames for the profile. A picture also opens the extra lane.
void SaveSeasonIocn(int icon);  // offered
void SaveSeasonSide(int frame); // offered
// Whoever has any of these has room for more lives while the season runs.
int GetMaxLife(); // offered: they come back up to maxLife

} // namespace Season
