#include "data/settings/Settings.h"

#include "catalogue/LevelFactory.h"
#include "data/save/GameUtil.h"
#include "data/settings/Keys.h"
#include "engine/core/World.h"
#include "platform/Device.h"

#include <algorithm>
#include <map>

void Settings::InitPlayerPrefs()
{
	Preferences& store = Device::Get().preferences;
	for (const char* on : {Keys::music_on, Keys::sound_on, Keys::notice_on})
		if (!store.Has(on))
			store.SetInt(on, 1);
	PrivacyPolicyOK = store.GetInt(Keys::privacy_policy);
	speed_multiple = store.GetInt(Keys::notice_on, 1) == 1 ? 1 : 1.8f;
	powersavingmode = store.GetInt(Keys::string_powersavingmode);
	AdsTimesFreegift = store.GetInt(Keys::ads_times_freegift);
	AdsTimesShopcoin = store.GetInt(Keys::ads_times_shopcoin);
	AdsTimesTG = store.GetInt(Keys::ads_times_tgcoin);
	EndlessGetId = store.GetInt(Keys::endless_getid);
	UserNameShow = store.GetText(Keys::string_name_ingame, UserNameShow);
	UserHeadId = store.GetInt(Keys::string_head_id, UserHeadId);
	UserHeadSideId = store.GetInt(Keys::string_head_side_id, UserHeadSideId);
	Item18EndTime = store.GetText(Keys::item_18_endtime);
	SetItem18EndTimeInt();
	LevelFactory::MaxTopLevel = store.GetInt(Keys::TopVersion + std::to_string(versionDebug), 1);
	LoadLives();
}

void Settings::ForgetPlayer()
{
	registerDateTime.clear();
	seasonOpenDateTime.clear();
	LastSevenDayTime.clear();
	alreadyBuyId.clear();
	UserNameShow.clear();
	UserHeadId = UserHeadSideId = 0;
	SevenDayId = SevenDayIsGet = 0;
	SevenDayIsOpened = false;
	challengeAwardId = 0;
	InitPlayerPrefs();
}

void Settings::OtherDayCheck()
{
	Preferences& store = Device::Get().preferences;
	DateTime now = Device::Get().calendar.Now();
	std::string today = std::to_string(now.Month()) + std::to_string(now.Day());
	std::string before = store.GetText(Keys::string_other_day_date);
	if (!before.empty() && before != today) {
		AdsTimesShopcoin = AdsTimesFreegift = AdsTimesTG = 0;
		SaveAdsTimes();
	}
	store.SetText(Keys::string_other_day_date, today);
}

void Settings::SaveAdsTimes() const
{
	Preferences& store = Device::Get().preferences;
	store.SetInt(Keys::ads_times_freegift, AdsTimesFreegift);
	store.SetInt(Keys::ads_times_shopcoin, AdsTimesShopcoin);
	store.SetInt(Keys::ads_times_tgcoin, AdsTimesTG);
}

void Settings::AddItem18EndTime(int minutes)
{
	DateTime now = Device::Get().calendar.Now();
	DateTime base = std::max(now, DateTime::ParseAny(Item18EndTime).value_or(now));
	// More than an hour ahead is not built upon: the buff cannot be piled up for days.
	if (base > now.PlusSeconds(3600))
		base = now;
	Item18EndTime = base.PlusSeconds(minutes * 60).Text();
	Device::Get().preferences.SetText(Keys::item_18_endtime, Item18EndTime);
	SetItem18EndTimeInt();
}

void Settings::SetItem18EndTimeInt()
{
	auto end = DateTime::ParseAny(Item18EndTime);
	Item18EndTimeInt = end ? int(end->SecondsSince(Device::Get().calendar.Now())) : 0;
}

void Settings::CountDoubleBuff()
{
	if (RefreshTime >= 1) {
		Item18EndTimeInt = std::max(0, Item18EndTimeInt - 1);
		RefreshTime -= 1;
	} else {
		RefreshTime += Time::FixedStep;
	}
}

void Settings::SetMaxLifeAdd(bool seasonRuns, std::string_view seasonIds)
{
	maxLifeAdd = seasonRuns && seasonIds.find('-') != seasonIds.npos ? 3 : 0;
}

int Settings::TargetIndex(std::string_view goal)
{
	static const std::map<std::string_view, int> indices = {{"blue", 0}, {"red", 1}, {"green", 2}, {"pink", 3},
	    {"yellow", 4}, {"white", 5}, {"Crate", 6}, {"SoftRock", 7}, {"HardRock", 8}, {"Leaves", 9}, {"lilipad", 10},
	    {"Fire", 11}, {"Skull", 12}, {"FireSkull", 12}, {"BlazeSkull", 12}, {"InfernoSkull", 12}, {"LeavesSpread", 13},
	    {"BlackGhost", 14}, {"LadybugBomb", 14}, {"Eye", 15}, {"Snake", 16}, {"HairBall", 17}, {"Penguin", 18},
	    {"GiftBox", 19}, {"CageBox", 20}, {"ColorCrate", 21}, {"Spider", 24}, {"Angry", 25}, {"BombJewel", 26},
	    {"Dirt", 27}, {"Flower", 28}, {"EggBox", 29}, {"Web", 30}, {"lilipad2", 31}, {"Mail", 32}, {"random", 33}};
	auto found = indices.find(goal);
	return found == indices.end() ? 0 : found->second;
}
