/*
 * Moves the weekly cycle between the device's preferences and the fields, and counts event pieces
 * during a level. SaveCycle writes all five values together, while the two counts for the level
 * stay in memory only.
 */
#include "data/player/EventProgress.h"

#include "data/save/GameUtil.h"
#include "platform/Device.h"

void EventProgress::LoadCycle()
{
	const Preferences& store = Device::Get().preferences;
	CurCollectTime = store.GetText(Keys::collect_time);
	CurCollectId = store.GetInt(Keys::collect_id);
	CurCollectNum = SoundAmount(store.GetInt(Keys::collect_num));
	IsCollectFinish = store.GetInt(Keys::collect_finish);
	EndlessGetId = store.GetInt(Keys::endless_getid);
}

void EventProgress::SaveCycle()
{
	// The first save stamps the beginning of the cycle; later ones keep it.
	if (CurCollectTime.empty())
		CurCollectTime = GameUtil::TimeNowToString();
	Preferences& store = Device::Get().preferences;
	store.SetText(Keys::collect_time, CurCollectTime);
	store.SetInt(Keys::collect_id, CurCollectId);
	store.SetInt(Keys::collect_num, CurCollectNum);
	store.SetInt(Keys::collect_finish, IsCollectFinish);
	store.SetInt(Keys::endless_getid, EndlessGetId);
}

void EventProgress::AddCurCollectNum(int count)
{
	CurCollectNum += count;
	SaveCycle();
}

void EventProgress::AddButterflyNum(int count)
{
	// With another event running, the count is not merely left alone but set to 0.
	CurButterflyAddNum = CurCollectId == ButterflyEvent ? CurButterflyAddNum + count : 0;
}

void EventProgress::AddRedCandyNum(int count)
{
	CurRedCandyAddNum = CurCollectId == RedCandyEvent ? CurRedCandyAddNum + count : 0;
}

void EventProgress::ResetNum()
{
	CurButterflyAddNum = 0;
	CurRedCandyAddNum = 0;
}

void EventGains::addCollectItenNum(int type, int count)
{
	// Other types change nothing. For type 2, `collect02CurAdd` holds the latest gift, not a sum.
	if (type == 1) {
		EventProgress::collect01 += count;
	} else if (type == 2) {
		EventProgress::collect02 += count;
		collect02CurAdd = count;
	}
}
