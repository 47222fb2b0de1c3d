#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/settings/Paths.h"
#include "engine/core/Describe.h"
#include "engine/core/Template.h"
#include "map/world/MapController.h"

#include <algorithm>

static const auto buttonDescription =
    Describe<MapButton>("MapButton").Field("Window", &MapButton::Window).Operation("Click", &MapButton::Click);

namespace {

struct MapWindow
{
	const char* path;
	const char* canvas = "Canvas";
	// The others hold nothing up.
	bool becomesCurrent = true;
	bool waitsForLoading = true;

	std::string_view Name() const { return std::string_view(path).substr(std::string_view(path).rfind('/') + 1); }
};

// Everything that opens from the map. A window that is still to be made needs only its template at this place: then its
// button appears.
constexpr MapWindow Windows[] = {
    {Paths::ObjectivesNew},
    {Paths::Out, "CanvasH"},
    {Paths::Setting},
    {Paths::SystemHead},
    {"UI/LevelMap/Package"},
    {"UI/LevelMap/LifePopup"},
    {Paths::ShopWin, "CanvasH"},
    {"UI/Shop/ShopLife"},
    {"UI/LevelMap/Map/Friend"},
    {"UI/LevelMap/Star/StarMore"},
    {"UI/LevelMap/Star/StarAward"},
    {"UI/LevelMap/AwardAd/AdsGift2"},
    {Paths::Gift, "CanvasH"},
    {Paths::CandyCollect},
    {"UI/LevelMap/AwardDaily/SeasonPopup"},
    {"UI/LevelMap/AwardDaily/DailyRewardsPopup", "CanvasH"},
    {"UI/LevelMap/AwardDaily/LuckySpinPopup"},
    {"UI/LevelMap/AwardDaily/AwardItemPopup", "Canvas", false},
    {Paths::Appraise},
    {.path = Paths::ThangsgivingShop, .waitsForLoading = false},
    {.path = Paths::BuffWiningWin, .waitsForLoading = false},
    {.path = Paths::EndlessTreasure, .waitsForLoading = false},
    {.path = Paths::ZhuBuy, .waitsForLoading = false},
};

const MapWindow* FindWindow(std::string_view name)
{
	const auto* found = std::find_if(
	    std::begin(Windows), std::end(Windows), [&](const MapWindow& window) { return window.Name() == name; });
	return found == std::end(Windows) ? nullptr : found;
}

} // namespace

bool MapController::HasWindow(std::string_view name)
{
	const MapWindow* window = FindWindow(name);
	return window && Template(window->path).Exists();
}

WindowController* MapController::OpenWindow(const std::string& name)
{
	if (!HasWindow(name) || WindowController::IsOpen(name))
		return nullptr;
	const MapWindow& window = *FindWindow(name);
	if (window.waitsForLoading && DataBase::WaitLoading())
		return nullptr;
	WindowController* opened = WindowController::Open(window.path, window.canvas);
	if (opened && window.becomesCurrent)
		CurOpenWin = opened->object;
	return opened;
}

void MapController::ShowQuitWin()
{
	OpenWindow("QuiteGame");
}

void MapButton::Awake()
{
	if (!MapController::HasWindow(Window))
		object->SetActive(false);
}

void MapButton::Click()
{
	if (MapController::instance)
		MapController::instance->OpenWindow(Window);
}
