/*
 * Shows one page of the map, scaled to the width of the screen, with its lands stacked upwards.
 * Awake picks the page and works out its first and last level, on which the drawing, the buttons
 * and the scrolling rest. Start then scales the page and scrolls to the player, and Update repeats
 * that when the width changes. Heights are counted from the land that holds the first level. The
 * small controllers at the end pass taps on to MapController, or show whether the next page is
 * open.
 */
#include "map/pages/FixedPage.h"

#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "engine/draw/Layout.h"
#include "engine/ui/ScrollArea.h"
#include "map/world/MapController.h"
#include "map/world/MapList.h"
#include "map/world/MapPicture.h"

#include <algorithm>

static const auto fixedPageDescription = Describe<FixedPage>("FixedPage")
                                             .Field("Levels", &FixedPage::Levels)
                                             .Field("Picture", &FixedPage::Picture)
                                             .Field("NextBtn", &FixedPage::NextBtn)
                                             .Field("BackBtn", &FixedPage::BackBtn)
                                             .Field("Pin", &FixedPage::Pin)
                                             .Field("GuideHand", &FixedPage::GuideHand)
                                             .Field("OpenEffect", &FixedPage::MaplevelPrefab)
                                             .Field("GiftLesson", &FixedPage::GiftLesson);
static const auto nextMapBtnControlDescription = Describe<NextMapBtnControl>("NextMapBtnControl")
                                                     .Field("LockBtn", &NextMapBtnControl::LockBtn)
                                                     .Field("OpenBtn", &NextMapBtnControl::OpenBtn)
                                                     .Operation("BtnClick", &NextMapBtnControl::BtnClick)
                                                     .Operation("BackClick", &NextMapBtnControl::BackClick)
                                                     .MayLack("LockBtn", "OpenBtn");
static const auto guideFingerControllerDescription =
    Describe<GuideFingerController>("GuideFingerController")
        .Operation("HandObjMapClick", &GuideFingerController::HandObjMapClick);

// Land beyond the first and the last level, so that they come clear of what stands at the edges of the screen.
static constexpr float RoomBelow = 800;
static constexpr float RoomAbove = 800;

// The page stays what it was, unless something is about to happen on another one.
static void ChoosePage()
{
	DataBase& data = *DataBase::Instance();
	// A level just passed goes before one that waits to pop up.
	if (data.curPassLevel > 0 && data.curPassLevel < data.openedLevel)
		data.ChooseMap = data.MapOfLevel(data.curPassLevel);
	else if (data.autoPopup > 0)
		data.ChooseMap = data.MapOfLevel(data.autoPopup);
	// Keeps the page from lying beyond the one with the newest opened level.
	data.ChooseMap = std::clamp(data.ChooseMap, 1, data.MapOfLevel(data.openedLevel));
}

void FixedPage::Awake()
{
	ChoosePage();
	const DataBase& data = *DataBase::Instance();
	// If the page before ends at level 20, this one begins at 21. ChoosePage must have run by now,
	// since both ends come from ChooseMap.
	first = data.GetMapMaxLevel(data.ChooseMap - 1) + 1;
	last = std::min(data.GetMapMaxLevel(data.ChooseMap), BaseConfig::Instance()->maxLevel);
	DrawLand();
	BackBtn->SetActive(first > 1);
	if (first > 1)
		BackBtn->position = PlaceOf(first - 1);
	// The button stands where the next page's first level would be, so it needs a level after the
	// last one here.
	NextBtn->SetActive(last < BaseConfig::Instance()->maxLevel);
	if (last < BaseConfig::Instance()->maxLevel)
		NextBtn->position = PlaceOf(last + 1);
}

// The lands have pages of their own: those with the levels, and one more at either end, since the screen shows beyond.
void FixedPage::DrawLand() const
{
	const int lowest = MapList::PageOf(first);
	// Levels on lands 3 and 4 draw lands 2 to 5: land 3 lies at height 0, and land 2 one page
	// height below it.
	for (int page = lowest - 1; page <= MapList::PageOf(last) + 1; page++) {
		const Vec3 place = {0, static_cast<float>(page - lowest) * Lands::PageSize.y};
		Picture.Make<MapPicture>(place, Levels->Children().front())->Show(page);
	}
}

Vec2 FixedPage::PlaceOf(int level) const
{
	// Levels just outside the page work too: one on the land below gets a negative shift. The
	// buttons to the neighbouring pages rely on this.
	const int page = MapList::PageOf(level);
	Vec2 place = Lands::PageAt(page).levels.at(static_cast<std::size_t>(MapList::ButtonOf(level)));
	place.y += static_cast<float>(page - MapList::PageOf(first)) * Lands::PageSize.y;
	return place;
}

void FixedPage::Start()
{
	Fit();
	DataBase::Instance()->LoadingMapOk = true;
}

void FixedPage::Update()
{
	// Only on a change, because Fit also scrolls: run on each update, it would keep pulling the
	// player back to their level.
	if (Get<ScrollArea>()->ViewSize().x != width)
		Fit();
}

// As wide as the screen, with the level nearest to the player in the middle.
void FixedPage::Fit()
{
	auto* area = Get<ScrollArea>();
	width = area->ViewSize().x;
	// What is scrolled hangs from its upper edge. Heights are those of the land until they are scaled.
	const float scale = width / Lands::PageSize.x;
	// With the first level at 300 and the last at 2300, top is 3100 and bottom is -500. That makes
	// 3600 of land, or 1800 at a scale of 0.5.
	const float top = PlaceOf(last).y + RoomAbove;
	const float bottom = PlaceOf(first).y - RoomBelow;
	area->content->Get<Layout>()->size = {width, (top - bottom) * scale};
	Levels->scale = {scale, scale};
	// Lowers the land by its own top, so that this height meets the upper edge of the content.
	Levels->position = {0, -top * scale};

	// A player who is past this page gets its last level: on levels 21 to 40, an opened level of
	// 57 gives 40.
	const int nearest = std::clamp(DataBase::Instance()->openedLevel, first, last);
	const float belowTop = (top - PlaceOf(nearest).y) * scale;
	// The offset counts down from the upper edge. A level 400 below it, in a view 1000 high, would
	// ask for -100 and gets 0.
	area->SetOffset({0, std::clamp(belowTop - area->ViewSize().y / 2, 0.0f, area->Range().y)});
}

void NextMapBtnControl::Start()
{
	DataBase& data = *DataBase::Instance();
	// A page that ends at level 40 keeps the next one locked while 40 is the newest level, and
	// opens it at 41. ChooseMap has to be settled before this, which FixedPage does in Awake.
	const bool open = data.openedLevel > data.GetMapMaxLevel(data.ChooseMap);
	if (LockBtn)
		LockBtn->SetActive(!open);
	if (OpenBtn)
		OpenBtn->SetActive(open);
}

void NextMapBtnControl::BtnClick()
{
	MapController::instance->MapDeliveryBtn(false);
}

void NextMapBtnControl::BackClick()
{
	MapController::instance->MapDeliveryBtn(true);
}

void GuideFingerController::HandObjMapClick()
{
	MapController& map = *MapController::instance;
	// Only a player still on the very first level skips the start window.
	if (LevelFactory::CurrentLevel == 1 && DataBase::Instance()->openedLevel == 1)
		return map.GoToPlayNew();
	map.ShowStartWindow();
}
