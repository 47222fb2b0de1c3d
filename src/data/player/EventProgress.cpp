#include "data/player/EventProgress.h"

#include "data/player/Amount.h"
#include "data/settings/Keys.h"
#include "platform/Device.h"

void EventProgress::LoadEvents()
{
	const Preferences& store = Device::Get().preferences;
	*this = {};
	collect01 = SoundAmount(store.GetInt(Keys::collect01));
	collect02 = SoundAmount(store.GetInt(Keys::collect02));
	CurCollectTime = store.GetText(Keys::collect_time);
	CurCollectId = store.GetInt(Keys::collect_id);
	CurCollectNum = CurCollectShowNum = SoundAmount(store.GetInt(Keys::collect_num));
	IsCollectFinish = store.GetInt(Keys::collect_finish);
}

void EventProgress::AddButterflyNum(int count)
{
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

void EventProgress::addCollectItenNum(int type, int count)
{
	if (type == 1) {
		collect01 += count;
		Device::Get().preferences.SetInt(Keys::collect01, collect01);
	} else if (type == 2) {
		collect02 += count;
		collect02CurAdd = count;
		Device::Get().preferences.SetInt(Keys::collect02, collect02);
	}
}

void EventProgress::AddCurCollectNum(int count)
{
	CurCollectNum += count;
	Device::Get().preferences.SetInt(Keys::collect_num, CurCollectNum);
}

void EventProgress::SetCollectFinish(int event)
{
	IsCollectFinish = event;
	Device::Get().preferences.SetInt(Keys::collect_finish, IsCollectFinish);
}
