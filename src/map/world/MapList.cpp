#include "map/world/MapList.h"

#include "data/player/DataBase.h"
#include "engine/core/World.h"
#include "map/world/LevelBtnController.h"
#include "map/world/MapController.h"
#include "map/world/MapPicture.h"

#include <algorithm>

static const auto mapListDescription = Describe<MapList>("MapList");
static const auto mapListItemDescription = Describe<MapListItem>("MapListItem")
                                               .Field("Map", &MapListItem::Map)
                                               .Field("Tinted", &MapListItem::image)
                                               .Field("Levels", &MapListItem::MapLevelList)
                                               .Field("Foot", &MapListItem::MapDiObj)
                                               .Field("Top", &MapListItem::MapTopObj)
                                               .MayLack("Tinted");

static constexpr float RainbowPages = 50;
static constexpr float ScrollSpeed = 5000;
static constexpr float LongestScroll = 2;

void MapList::Start()
{
	Fill();
	Run(move());
}

// The map opens at the player's page and climbs to their level. Then the loading screen may go.
Routine MapList::move()
{
	auto* list = Get<ScrollList>();
	list->SetOffset({0, std::max(PageOffset(), LevelOffset())});
	co_await NextFrame();
	float offset = list->Offset().y;
	for (float time = 0; offset > LevelOffset() && time <= LongestScroll; time += Time::Delta()) {
		offset = std::max(offset - ScrollSpeed * Time::Delta(), LevelOffset());
		list->SetOffset({0, offset});
		co_await NextFrame();
	}
	DataBase::Instance()->LoadingMapOk = true;
}

// Pages are as wide as the screen, whatever its shape.
void MapList::Fill()
{
	auto* list = Get<ScrollList>();
	pageWidth = list->ViewSize().x;
	list->totalCount = Lands::LastPage();
	list->RefillCells(list->totalCount - PageOf(DataBase::Instance()->openedLevel));
	list->SetOffset({0, LevelOffset()});
}

void MapList::Update()
{
	if (Get<ScrollList>()->ViewSize().x != pageWidth)
		Fill();
}

float MapList::PageScale() const
{
	return pageWidth / Lands::PageSize.x;
}

float MapList::PageOffset() const
{
	const auto* list = Get<ScrollList>();
	const int pagesToFoot = list->totalCount - PageOf(DataBase::Instance()->openedLevel) + 1;
	return static_cast<float>(pagesToFoot) * Lands::PageSize.y * PageScale() - list->ViewSize().y;
}

float MapList::LevelOffset() const
{
	const auto* list = Get<ScrollList>();
	const int level = DataBase::Instance()->openedLevel;
	const float place = Lands::PageAt(PageOf(level)).levels.at(static_cast<std::size_t>(ButtonOf(level))).y;
	const float aboveFoot = (Lands::PageSize.y / 2 + place) * PageScale();
	return std::clamp(PageOffset() + list->ViewSize().y / 2 - aboveFoot, -list->roomBefore, list->Range().y);
}

Color MapListItem::Rainbow(float progress)
{
	const float hue = std::clamp(progress, 0.0f, 1.0f) * 6;
	const auto peak = [hue](float at) { return std::clamp(2 - std::abs(hue - at), 0.0f, 1.0f); };
	return {1 - peak(3), peak(2), peak(4), 1};
}

// While the stars of a level that was just passed are still to be counted, the player's figure stands there and walks
// on afterwards.
static void PutHeaderOn(const LevelBtnController& button)
{
	MapController* map = MapController::instance;
	if (!map || !map->HeaderIcon)
		return;
	const int newest = DataBase::Instance()->openedLevel;
	if (button.level == newest - (map->WalksOn() ? 1 : 0))
		map->PutHeaderOn(button.object);
	if (button.level == newest)
		map->NextLevelBtn = button.object;
}

// The list counts from above, the levels from below.
void MapListItem::ScrollCellIndex(int index)
{
	const int last = Lands::LastPage();
	RealMapId = last - index;
	object->SetName("Map " + std::to_string(RealMapId));
	const float scale = object->GetInParents<MapList>()->PageScale();
	object->scale = {scale, scale};
	if (image)
		image->color = Rainbow(static_cast<float>(index) / RainbowPages);
	MapDiObj->SetActive(RealMapId == 1);
	MapTopObj->SetActive(RealMapId == last);
	// A land's pictures are of no use in the next one.
	const Lands::Land* before = Map->Shown().land;
	Map->Show(RealMapId);
	if (Map->Shown().land != before)
		Sprite::ReleaseUnused();
	for (int i = 0; i < MapList::LevelNum; i++) {
		const Ref<LevelBtnController>& button = MapLevelList[static_cast<std::size_t>(i)];
		button->object->position = Map->Shown().levels.at(static_cast<std::size_t>(i));
		button->Init(MapList::LevelOf(RealMapId, i));
		PutHeaderOn(*button);
	}
}

void MapListItem::ScrollCellReturn()
{
	// The player's figure stays behind when its level leaves the view, and waits for the next button of that level.
	MapController* map = MapController::instance;
	if (map && map->HeaderIcon && map->HeaderIcon->GetInParents<MapListItem>() == this)
		map->PutHeaderAway();
}
