/*
 * Turns what a tester types or taps into changes of the player's data. OnClick_addItem is the
 * broadest way in: it reads a number and a count, sends three special numbers to river, weekly and
 * season progress, and makes an award text for GiftController of the others. Further buttons
 * change DataBase directly, show a reward in a list on the map or call JsonLoader. Where a typed
 * number is needed and cannot be read, the action stops before it changes anything.
 */
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "data/tables/JsonLoader.h"
#include "economy/events/weekly/WeeklyCollection.h"
#include "economy/rewards/GiftController.h"
#include "economy/rewards/StarRewardController.h"
#include "engine/core/Log.h"
#include "map/testers/TypedNumber.h"
#include "map/world/MapController.h"

#include <algorithm>

namespace {

// The first page of the testers' panel: gifts for the player, and packing the files of a release.
class DebugGifts : public Component
{
public:
	Ref<InputField> ItemIdText;
	Ref<InputField> ItemNumText;
	Ref<InputField> FilePathText;
	Ref<InputField> FileOutText;

	void OnClick_AddMoney();
	void OnClick_AddLife();
	void OnClick_AddStar();
	void OnClick_addItem();
	// The same item in the plain list of rewards, on the map.
	void OnClick_ListItem();
	void OnClick_addCollect(int count);
	void AddSeasonItem(int count);
	void AddSeasonItemFull();
	void ChangeLanguage();
	void ChangeOtherConf();
	void ChangeFile();
};

const auto debugGiftsDescription = Describe<DebugGifts>("DebugGifts")
                                       .Field("ItemIdText", &DebugGifts::ItemIdText)
                                       .Field("ItemNumText", &DebugGifts::ItemNumText)
                                       .Field("FilePathText", &DebugGifts::FilePathText)
                                       .Field("FileOutText", &DebugGifts::FileOutText)
                                       .Operation("OnClick_AddMoney", &DebugGifts::OnClick_AddMoney)
                                       .Operation("OnClick_AddLife", &DebugGifts::OnClick_AddLife)
                                       .Operation("OnClick_AddStar", &DebugGifts::OnClick_AddStar)
                                       .Operation("OnClick_addItem", &DebugGifts::OnClick_addItem)
                                       .Operation("OnClick_ListItem", &DebugGifts::OnClick_ListItem)
                                       .Operation("OnClick_addCollect", &DebugGifts::OnClick_addCollect)
                                       .Operation("AddSeasonItem", &DebugGifts::AddSeasonItem)
                                       .Operation("AddSeasonItemFull", &DebugGifts::AddSeasonItemFull)
                                       .Operation("ChangeLanguage", &DebugGifts::ChangeLanguage)
                                       .Operation("ChangeOtherConf", &DebugGifts::ChangeOtherConf)
                                       .Operation("ChangeFile", &DebugGifts::ChangeFile);

} // namespace

// Numbers that are no items, but that OnClick_addItem takes.
static constexpr int SeasonPoints = 100;
static constexpr int WeeklyItems = 101;
static constexpr int RiverTier = 102;
// The total that AddSeasonItemFull aims at. Unlike the three above, it is not compared with a
// typed item number.
static constexpr int FullSeason = 150;

void DebugGifts::OnClick_AddMoney()
{
	DataBase::Instance()->firstPay = 1;
	// The amount is the same limit that TypedNumber sets for what can be typed.
	DataBase::Instance()->ItemsUpdate(ItemId::Gold, MostOfAnything);
}

void DebugGifts::OnClick_AddLife()
{
	DataBase::Instance()->ItemsUpdate(ItemId::Life, 10);
}

void DebugGifts::OnClick_AddStar()
{
	DataBase& data = *DataBase::Instance();
	// The lower limit holds: if the map goes up to level 40 and maxLevel is 30, levels 1 to 30 are
	// saved.
	const int last = std::min(data.GetMapMaxLevel(data.ChooseMap), BaseConfig::Instance()->maxLevel);
	for (int level = 1; level <= last; level++)
		data.SaveLevelStatistics(level, 10000, 3);
}

void DebugGifts::OnClick_addItem()
{
	const auto id = TypedNumber(*ItemIdText), count = TypedNumber(*ItemNumText);
	// Both fields must hold a number, since there is no default here for an empty one.
	if (!id || !count)
		return;
	// This one replaces a value where the others add: 102 with a count of 3 makes EndlessGetId 3,
	// whatever it was. SaveCycle follows the change, so that it finds the new value.
	if (*id == RiverTier) {
		DataBase::Instance()->EndlessGetId = *count;
		DataBase::Instance()->SaveCycle();
	} else if (*id == WeeklyItems) {
		OnClick_addCollect(*count);
	} else if (*id == SeasonPoints) {
		AddSeasonItem(*count);
	} else {
		// Any other number is taken for an item id, without a check here that such an item exists.
		const std::string award = AwardText({{*id, *count}});
		Log::Info("curAward:" + award);
		GiftController::Give(award);
	}
}

void DebugGifts::OnClick_ListItem()
{
	const auto id = TypedNumber(*ItemIdText), count = TypedNumber(*ItemNumText);
	// The list belongs to the map, so nothing happens while there is none. The special numbers of
	// OnClick_addItem are not sorted out here: 101 would go into the award text as it stands.
	if (!id || !count || !MapController::instance)
		return;
	// OpenWindow can come back with null, and then there is no list to fill.
	if (const WindowController* list = MapController::instance->OpenWindow("StarAward_1"))
		list->Get<StarRewardResultController>()->SetInfo(AwardText({{*id, *count}}));
}

void DebugGifts::OnClick_addCollect(int count)
{
	// Both counters get the same count, so 5 adds 5 to each. KeepPieces comes last, when both have
	// changed.
	DataBase::Instance()->AddRedCandyNum(count);
	DataBase::Instance()->AddButterflyNum(count);
	WeeklyCollection::KeepPieces();
}

void DebugGifts::AddSeasonItem(int count)
{
	const EventProgress& data = *DataBase::Instance();
	data.collect02 = std::max(data.collect02 + count, 0);
}

void DebugGifts::AddSeasonItemFull()
{
	// The difference is negative beyond the goal: from 30 it is 120, from 170 it is -20, and both
	// lead to 150.
	AddSeasonItem(FullSeason - DataBase::Instance()->collect02);
}

void DebugGifts::ChangeLanguage()
{
	JsonLoader::LoadText();
}

void DebugGifts::ChangeOtherConf()
{
	JsonLoader::LoadText2();
}

void DebugGifts::ChangeFile()
{
	// Both texts are handed on as typed, so an empty field gives an empty path.
	JsonLoader::LoadTextChange(FilePathText->text, FileOutText->text);
}
