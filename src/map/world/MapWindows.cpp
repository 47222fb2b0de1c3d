// The buttons of the map, and the windows that they open.

#include "app/dialogs/Dialogs.h"
#include "app/start/Transition.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/reports/Reports.h"
#include "data/settings/Paths.h"
#include "economy/ads/AdsFactory.h"
#include "engine/core/Describe.h"
#include "map/world/MapController.h"

#include <algorithm>

namespace {

// One row of the window table. The defaults suit a window on the plain canvas that must not open
// during loading, so a row names the other members only where it differs.
struct MapWindow
{
	const char* button; // the operation of the map that opens it; none if only code does
	const char* path;
	const char* canvas = "Canvas";
	bool waitsForLoading = true;

	// The part of the path after its last slash: "UI/Shop/ShopLife" gives "ShopLife". Without a
	// slash, rfind gives npos, which plus 1 wraps to 0, and the whole path is the name.
	std::string_view Name() const { return std::string_view(path).substr(std::string_view(path).rfind('/') + 1); }
};

// Windows are looked up by the last part of their path and the first match wins, so two rows must
// not end alike.
constexpr MapWindow Windows[] = {
    {nullptr, Paths::ObjectivesNew},
    {nullptr, "UI/LevelMap/Pages/LevelPopup"},
    {"ObjectivesDifficultyButtonClick", "UI/LevelMap/LevelStart/ObjectivesDifficulty"},
    {"ShowQuitWin", Paths::Out, "CanvasH"},
    {"SystemButtonClick", Paths::Setting},
    {"SystemHeadButtonClick", Paths::SystemHead},
    {"FriendButtonClick", "UI/LevelMap/Map/FriendsPopup"},
    {"ListButtonClick", "UI/LevelMap/Package"},
    {"Fuli3ButtonClick", "UI/LevelMap/Info/Fuli_3"},
    {"PingfenButtonClick", Paths::Appraise},
    {"AwardItemPopupButtonClick", "UI/LevelMap/AwardDaily/AwardItemPopup"},

    {nullptr, Paths::ShopWin, "CanvasH"},
    {"ShopLifeButtonClick", "UI/Shop/ShopLife"},
    {"StarMoreButtonClick", "UI/LevelMap/Star/StarMore"},
    {"StarAwardButtonClick", "UI/LevelMap/Star/StarAward"},
    {"StarAward_1ButtonClick", "UI/LevelMap/Star/StarAward_1"},
    {"FreeGiftButtonClick", "UI/LevelMap/AwardAd/AdsGift2"},
    {"FreeGift2ButtonClick", Paths::Gift, "CanvasH"},
    {"DailyRewardsButtonClick", "UI/LevelMap/AwardDaily/DailyRewardsPopup", "CanvasH"},
    {"LuckySpinButtonClick", "UI/LevelMap/AwardDaily/LuckySpinPopup"},

    {"CandyCollectButtonClick", Paths::CandyCollect},
    {"SeasonButtonClick", "UI/LevelMap/AwardDaily/SeasonPopup"},
    {.button = "ThanksgivingClick", .path = Paths::ThangsgivingShop, .waitsForLoading = false},
    {.button = "BuffWiningClick", .path = Paths::BuffWiningWin, .waitsForLoading = false},
    {.button = "EndlessTreasureButtonClick", .path = Paths::EndlessTreasure, .waitsForLoading = false},
    {.button = "ZhuButtonClick", .path = Paths::ZhuBuy, .waitsForLoading = false},
};

// Each operation keeps the place of its window in the table.
void OpenByButton(Component& map, const Argument&, const Kind::Operation::Data& place)
{
	static_cast<MapController&>(map).OpenWindow(Windows[place[0]].Name());
}

// Runs once during static initialisation. Each operation carries its row's index, so "ShowQuitWin"
// carries 3; rows may be moved freely, as the indices are computed anew at every start.
const bool buttonsDescribed = [] {
	for (std::ptrdiff_t place = 0; place < std::ssize(Windows); place++)
		if (Windows[place].button)
			KindOf<MapController>().AddOperation(Windows[place].button, {OpenByButton, {place}});
	return true;
}();

constexpr float VideoDelay = 0.1f;
constexpr float SeeingTime = 1.3f;

} // namespace

// Buttons and code both come through here, so the same checks hold for both. An unknown name
// throws; null means that the window was not opened now, and callers must expect it.
WindowController* MapController::OpenWindow(std::string_view name)
{
	const MapWindow* window = std::ranges::find(Windows, name, &MapWindow::Name);
	if (window == std::end(Windows))
		throw std::logic_error("the map has no window " + std::string(name));
	if (WindowController::IsOpen(name) || (window->waitsForLoading && DataBase::WaitLoading()))
		return nullptr;
	return WindowController::Open(window->path, window->canvas);
}

// The views point into constant paths, so they stay valid after the vector is gone.
std::vector<std::string_view> MapController::WindowNames()
{
	std::vector<std::string_view> names;
	for (const MapWindow& window : Windows)
		names.push_back(window.Name());
	return names;
}

// Ends only when the map is free again, so several of these can be awaited one after another. The
// name is a view kept across the waits: its characters must outlive the routine.
Routine MapController::OpenByItself(std::string_view name)
{
	co_await WaitUntilFree();
	// Whoever has just tapped on the map does not mean it.
	if (WindowController* opened = OpenWindow(name)) {
		// Skipped when nothing was opened, since there is then no window to protect from a stray
		// tap.
		opened->ShowTime = SeeingTime;
		WindowController::CatchSecondTap(opened->object->Parent());
	}
	co_await WaitUntilFree();
}

void MapController::ShopWinButtonClick()
{
	IsGetPicShop->SetActive(false);
	OpenWindow("ShopWin");
}

Routine MapController::PlayVideoAd()
{
	if (!AdsFactory::current)
		co_return;
	// Without a loaded video this call only requests one and shows nothing; a later call can show
	// it.
	if (!AdsFactory::IsVideoLoaded()) {
		AdsFactory::current->RequestVideo();
		co_return;
	}
	co_await Seconds(VideoDelay);
	LogEventOpenedLevel(GameEvents::AdMob_Quest);
	AdsFactory::current->ShowVideoFast();
}

void MapController::MapDeliveryBtn(bool returnMap)
{
	DataBase& data = *DataBase::Instance();
	if (DataBase::WaitLoading())
		return;
	// Only the way forward is barred. If the chosen map ends at level 100, an openedLevel of 100
	// is refused (99 < 100) and 101 passes.
	if (!returnMap && data.openedLevel - 1 < data.GetMapMaxLevel(data.ChooseMap))
		return ErrorShow("IDS_COMMON_ERRORSHOW_1", true);
	data.ChooseMap += returnMap ? -1 : 1;
	Transition::LoadMap();
}
