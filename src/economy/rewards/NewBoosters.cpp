#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/settings/Keys.h"
#include "economy/rewards/AwardRow.h"
#include "economy/rewards/GiftController.h"
#include "platform/Device.h"

#include <algorithm>

// The reward window introduces boosters that a level has just unlocked.

void GiftController::IntroduceLater(const Award& boosters)
{
	if (!boosters.empty())
		Device::Get().preferences.SetText(Keys::new_boosters, AwardText(boosters));
}

Routine GiftController::IntroduceNow()
{
	Preferences& store = Device::Get().preferences;
	if (!store.Has(Keys::new_boosters) || DataBase::Instance()->AutoRunLevel)
		co_return;
	const Award boosters = ReadAward(store.GetText(Keys::new_boosters));
	store.Delete(Keys::new_boosters);
	if (boosters.empty())
		co_return;
	GiftController* gift = Open();
	gift->Introduce(boosters);
	co_await gift->Get<WindowController>()->Closed();
}

void GiftController::Introduce(const Award& award)
{
	ItemParent->ShowsCards = false;
	LayOut(award);
	std::vector<std::string> keys;
	for (const AwardItem& booster : award)
		keys.push_back("IDS_COMMON_SHOPPROP_WIN_2_" + std::to_string(booster.id));
	Explain(keys);
}

void GiftController::SetInfo(int level)
{
	const auto index = std::size_t(std::ranges::find(ItemOpenLevel, level) - ItemOpenLevel.begin());
	if (index < std::min(ItemIdList.size(), ItemNumList.size()))
		Introduce({{ItemIdList[index], ItemNumList[index]}});
}
