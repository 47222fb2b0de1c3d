/*
 * Keeps the state of the season: when it began, how many shells have come, which gifts are claimed
 * and whether the extra lane is open. A won level enters through AddShell, which either begins a
 * season or counts a shell. StateOf is the one place that judges a gift, and Claimable, IsDone and
 * Claim all build on it. The start time and the claims are in the device's preferences, while the
 * shells and the current ids are reached through DataBase.
 */
#include "economy/events/season/Season.h"

#include "data/player/DataBase.h"
#include "data/save/GameUtil.h"
#include "data/settings/BaseConfig.h"
#include "economy/events/EventCalendar.h"
#include "economy/events/EventTimes.h"
#include "platform/Device.h"

#include <algorithm>

namespace {

constexpr int FirstId = 1001;

Preferences& Store()
{
	return Device::Get().preferences;
}

// An id of 7, an idtype of 3 and the extra lane give "7-3-2". Changing this form, or the numbers
// of Lane, would make gifts that are already claimed claimable again.
std::string ClaimKey(const ActivityStep& step, Season::Lane lane)
{
	return step.id + "-" + std::to_string(step.idtype) + "-" + std::to_string(static_cast<int>(lane));
}

// The value in memory and the stored one are set together, so they agree after a restart.
void SaveVip(int open)
{
	DataBase& data = *DataBase::Instance();
	data.CurOpenSeasonVip = open;
	Store().SetInt(Keys::is_curopen_season_vip, open);
	data.Changed();
}

// The text is the pictures, "-", the frames; each of the two is a list joined by "#".
void AddOwned(bool isFrame, int id)
{
	// From an empty text, picture 5 gives "5-", then frame 9 gives "5-9" and picture 6 gives
	// "5#6-9". The "-" is written each time, and GetMaxLife relies on it.
	DataBase& data = *DataBase::Instance();
	const auto lists = GameUtil::Split(data.seasonIds, '-');
	std::string icons(lists[0]);
	std::string frames(lists.size() > 1 ? lists[1] : "");
	std::string& list = isFrame ? frames : icons;
	list += (list.empty() ? "" : "#") + std::to_string(id);
	data.SaveSeasonIds(icons + "-" + frames);
}

bool IsInSeasonLevel()
{
	const Activity* row = Season::Row();
	if (!row)
		return false;
	const int level = DataBase::Instance()->openedLevel;
	const int upper = GameUtil::StrToInteger(row->levelend, 0);
	// The upper bound is exclusive and 0 means none: bounds of 10 and 20 admit levels 10 to 19.
	return level >= GameUtil::StrToInteger(row->leveltype, 0) && (upper == 0 || level < upper);
}

// What the player has done in the last one counts no more.
void Begin()
{
	Store().SetText(Keys::open_season_date_time, GameUtil::TimeNowToString());
	DataBase::Instance()->collect02 = 0;
	SaveVip(0);
	// The season keeps its id, so its keys are the same as last time, and old marks would make the
	// new gifts look claimed.
	for (const ActivityStep& step : Season::Steps())
		for (const Season::Lane lane : {Season::Lane::Free, Season::Lane::Vip})
			Store().SetInt(ClaimKey(step, lane), 0);
}

} // namespace

int Season::Id()
{
	int& id = DataBase::Instance()->CurOpenSeasonId;
	// Also replaces a stored id that is too low, and saves the first one at the first question.
	if (id < FirstId) {
		id = FirstId;
		Store().SetInt(Keys::is_curopen_season, id);
	}
	return id;
}

const Activity* Season::Row()
{
	return EventCalendar::GetActivityInfo(Id());
}

std::vector<ActivityStep> Season::Steps()
{
	return EventCalendar::GetActivityListInfo(Row());
}

bool Season::HasOpened()
{
	// A start time that cannot be read counts as no season at all.
	return DateTime::ParseAny(Store().GetText(Keys::open_season_date_time)).has_value();
}

bool Season::IsOver()
{
	const Activity* row = Row();
	// Without a row or a start time nothing can be over.
	return row && HasOpened() && !EventTimes::RunsSince(Keys::open_season_date_time, row->timestart, row->timeend);
}

bool Season::IsOpen()
{
	return HasOpened() && (!IsOver() || Claimable() > 0);
}

int Season::Claimable()
{
	int count = 0;
	for (const ActivityStep& step : Steps())
		for (const Lane lane : {Lane::Free, Lane::Vip})
			count += StateOf(step, lane) == State::Claimable;
	return count;
}

void Season::AddShell()
{
	// The win that begins a season brings no shell. The level range is asked only for the very
	// first season; later ones begin at any level.
	if (!IsOpen()) {
		if (HasOpened() || IsInSeasonLevel())
			Begin();
	} else if (!std::ranges::all_of(Steps(), IsReached)) {
		// Comparing the counts leaves the flag alone when the shell reaches no step, or one whose
		// gifts this player cannot claim.
		const int before = Claimable();
		DataBase::Instance()->addCollectItenNum(Shell, 1);
		if (Claimable() > before)
			DataBase::Instance()->ActivityCollectCanGetId = Id();
	}
}

bool Season::IsVip()
{
	return DataBase::Instance()->CurOpenSeasonVip == 1;
}

bool Season::IsReached(const ActivityStep& step)
{
	return DataBase::Instance()->GetCollectItemNumByType(step.type1) >= step.condition1;
}

const std::string& Season::AwardOf(const ActivityStep& step, Lane lane)
{
	return lane == Lane::Free ? step.award : step.award2;
}

Season::State Season::StateOf(const ActivityStep& step, Lane lane)
{
	// Also where a newer table asks for more shells: it is not promised again.
	if (Store().GetInt(ClaimKey(step, lane)) != 0)
		return State::Claimed;
	if (!IsReached(step))
		return State::Locked;
	const bool isForPlayer = lane == Lane::Free || IsVip();
	// A reached step stays locked in the extra lane without the pass, and in either lane without
	// an award, so it is not counted as waiting.
	return isForPlayer && !AwardOf(step, lane).empty() ? State::Claimable : State::Locked;
}

bool Season::IsDone()
{
	return std::ranges::all_of(
	    Steps(), [](const ActivityStep& step) { return StateOf(step, Lane::Free) == State::Claimed; });
}

bool Season::Claim(const ActivityStep& step, Lane lane)
{
	// The mark is written before the caller gives anything, so a second call for the same gift
	// returns false.
	if (StateOf(step, lane) != State::Claimable)
		return false;
	Store().SetInt(ClaimKey(step, lane), 1);
	return true;
}

// With steps at 5, 12 and 20 shells, 14 shells give level 2 with 2 of 8. The last step is never
// passed, so 25 shells give 8 of 8.
Season::Progress Season::ProgressOf(const std::vector<ActivityStep>& steps, int shells)
{
	if (steps.empty())
		return {};
	std::size_t next = 0;
	while (next + 1 < steps.size() && shells >= steps[next].condition1)
		next++;
	const int base = next == 0 ? 0 : steps[next - 1].condition1;
	const int goal = steps[next].condition1;
	return {static_cast<int>(next), std::min(shells, goal) - base, goal - base};
}

int Season::GetCandyPassLevelByType(const std::vector<ActivityStep>& steps, int shells)
{
	const auto reached =
	    std::ranges::count_if(steps, [shells](const ActivityStep& step) { return step.condition1 <= shells; });
	// One is taken off to turn the count into an index and one more to start a row earlier: 3
	// reached steps give index 1, and fewer than 3 give 0.
	return std::max(static_cast<int>(reached) - 2, 0);
}

void Season::SaveSeasonIocn(int icon)
{
	SaveVip(1);
	AddOwned(false, icon);
}

void Season::SaveSeasonSide(int frame)
{
	AddOwned(true, frame);
}

int Season::GetMaxLife()
{
	// The "-" is there as soon as one picture or frame has been saved. Gifts that still wait after
	// the end do not prolong the 3 extra lives.
	const bool hasMore = HasOpened() && !IsOver() && DataBase::Instance()->seasonIds.find('-') != std::string::npos;
	return BaseConfig::Instance()->maxLife + (hasMore ? 3 : 0);
}
