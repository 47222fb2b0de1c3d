#include "map/testers/DebugPanel.h"

#include "app/dialogs/URLManager.h"
#include "app/testers/AutoTestFactory.h"
#include "app/testers/Displays.h"
#include "app/windows/WindowController.h"
#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/Amount.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "data/settings/Choices.h"
#include "data/tables/JsonLoader.h"
#include "economy/rewards/GiftController.h"
#include "economy/rewards/StarRewardController.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/draw/Screen.h"
#include "engine/run/Runner.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "map/end/TestRun.h"
#include "map/world/MapController.h"
#include "platform/Device.h"

#include <algorithm>
#include <cmath>
#include <sstream>

static const auto debugPanelDescription =
    Describe<DebugPanel>("DebugPanel")
        .Field("GM_WIN2", &DebugPanel::GM_WIN2)
        .Field("Pages", &DebugPanel::Pages)
        .Field("ItemIdText", &DebugPanel::ItemIdText)
        .Field("ItemNumText", &DebugPanel::ItemNumText)
        .Field("FilePathText", &DebugPanel::FilePathText)
        .Field("FileOutText", &DebugPanel::FileOutText)
        .Field("RateToggles", &DebugPanel::RateToggles)
        .Field("PowerToggle", &DebugPanel::PowerToggle)
        .Field("CounterToggle", &DebugPanel::CounterToggle)
        .Field("FrameCustomText", &DebugPanel::FrameCustomText)
        .Field("ScreenWText", &DebugPanel::ScreenWText)
        .Field("ScreenHText", &DebugPanel::ScreenHText)
        .Field("SelfRunToggle", &DebugPanel::SelfRunToggle)
        .Field("LevelText", &DebugPanel::LevelText)
        .Field("LevelStartText", &DebugPanel::LevelStartText)
        .Field("LevelEndText", &DebugPanel::LevelEndText)
        .Field("LoopText", &DebugPanel::LoopText)
        .Field("FailText", &DebugPanel::FailText)
        .Field("PassStartLevelText", &DebugPanel::PassStartLevelText)
        .Field("DropFields", &DebugPanel::DropFields)
        .Operation("ShowPage", &DebugPanel::ShowPage)
        .Operation("ShowWin2", &DebugPanel::ShowWin2)
        .Operation("OnClick_AddMoney", &DebugPanel::OnClick_AddMoney)
        .Operation("OnClick_AddLife", &DebugPanel::OnClick_AddLife)
        .Operation("OnClick_AddStar", &DebugPanel::OnClick_AddStar)
        .Operation("OnClick_addItem", &DebugPanel::OnClick_addItem)
        .Operation("OnClick_ListItem", &DebugPanel::OnClick_ListItem)
        .Operation("OnClick_addCollect", &DebugPanel::OnClick_addCollect)
        .Operation("AddSeasonItem", &DebugPanel::AddSeasonItem)
        .Operation("AddSeasonItemFull", &DebugPanel::AddSeasonItemFull)
        .Operation("ChangeLanguage", &DebugPanel::ChangeLanguage)
        .Operation("ChangeOtherConf", &DebugPanel::ChangeOtherConf)
        .Operation("ChangeFile", &DebugPanel::ChangeFile)
        .Operation("OnRateChanged", &DebugPanel::OnRateChanged)
        .Operation("OnClick_SetFrameCustom", &DebugPanel::OnClick_SetFrameCustom)
        .Operation("OnPowerSaving", &DebugPanel::OnPowerSaving)
        .Operation("OnFrameCounter", &DebugPanel::OnFrameCounter)
        .Operation("OnSetResolutionClick", &DebugPanel::OnSetResolutionClick)
        .Operation("OnSelfRun", &DebugPanel::OnSelfRun)
        .Operation("OnClick_Level", &DebugPanel::OnClick_Level)
        .Operation("OnClick_AutoRunLevel", &DebugPanel::OnClick_AutoRunLevel)
        .Operation("StartTestPass", &DebugPanel::StartTestPass)
        .Operation("OnClick_AI", &DebugPanel::OnClick_AI)
        .Operation("OnClick_OpenLevelFile", &DebugPanel::OnClick_OpenLevelFile)
        .Operation("OnClick_OpenLevelFile2", &DebugPanel::OnClick_OpenLevelFile2)
        .Operation("LevelPass", &DebugPanel::LevelPass)
        .Operation("LevelFail", &DebugPanel::LevelFail)
        .Operation("OnClick_SetDrop", &DebugPanel::OnClick_SetDrop)
        .Operation("OnClick_DropContinuityToggle", &DebugPanel::OnClick_DropContinuityToggle);

namespace {

// By toggle; the last one takes any other number.
constexpr int Rates[] = {30, 60, -1};
constexpr std::size_t UsualRate = 1;
constexpr std::size_t CustomRate = std::size(Rates);
constexpr int SuggestedRate = 45;

// Numbers beyond the items that the item cheat knows.
constexpr int SeasonPoints = 100;
constexpr int WeeklyItems = 101;
constexpr int RiverTier = 102;
constexpr int FullSeason = 150;

template <class T = int>
std::optional<T> NumberIn(const InputField& field)
{
	const std::optional<T> number = ::NumberIn<T>(field.text);
	return number && *number >= -MostOfAnything && *number <= MostOfAnything ? number : std::nullopt;
}

std::optional<int> NumberIn(const InputField& field, int ifEmpty)
{
	return field.text.empty() ? ifEmpty : NumberIn(field);
}

int AsLevel(int number)
{
	return std::clamp(number, 1, BaseConfig::Instance()->maxLevel);
}

void Store(const char* key, int value)
{
	Device::Get().preferences.SetInt(key, value);
}

} // namespace

void DebugPanel::Start()
{
	ShowPage(0);
	ShowScreenSettings();
	DataBase::Instance()->selfrunlevel = Device::Get().preferences.GetInt(Keys::string_selfrunlevel) == 1;
	SelfRunToggle->SetQuietly(DataBase::Instance()->selfrunlevel);
	ShowFall();
}

void DebugPanel::ShowPage(int page)
{
	GM_WIN2->SetActive(true);
	for (int i = 0; i < std::ssize(Pages); i++)
		Pages[i]->SetActive(i == page);
}

// ---- Gifts and files ----

void DebugPanel::OnClick_AddMoney()
{
	DataBase::Instance()->firstPay = 1;
	DataBase::Instance()->ItemsUpdate(ItemId::Gold, MostOfAnything);
}

void DebugPanel::OnClick_AddLife()
{
	DataBase::Instance()->ItemsUpdate(ItemId::Life, 10);
}

void DebugPanel::OnClick_AddStar()
{
	DataBase& data = *DataBase::Instance();
	const int last = AsLevel(data.GetMapMaxLevel(data.ChooseMap));
	for (int level = 1; level <= last; level++)
		data.SaveLevelStatistics(level, 10000, 3, false, false);
}

void DebugPanel::OnClick_addItem()
{
	const auto id = NumberIn(*ItemIdText), count = NumberIn(*ItemNumText);
	if (!id || !count)
		return;
	if (*id == RiverTier) {
		DataBase::Instance()->EndlessGetId = *count;
		DataBase::Instance()->SaveCycle();
	} else if (*id == WeeklyItems) {
		OnClick_addCollect(*count);
	} else if (*id == SeasonPoints) {
		AddSeasonItem(*count);
	} else {
		const std::string award = AwardText({{*id, *count}});
		Log::Info("curAward:" + award);
		GiftController::Give(award);
	}
}

void DebugPanel::OnClick_ListItem()
{
	const auto id = NumberIn(*ItemIdText), count = NumberIn(*ItemNumText);
	if (!id || !count || !MapController::instance)
		return;
	if (const WindowController* list = MapController::instance->OpenWindow("StarAward_1"))
		list->Get<StarRewardResultController>()->SetInfo(AwardText({{*id, *count}}));
}

void DebugPanel::OnClick_addCollect(int count)
{
	DataBase::Instance()->AddRedCandyNum(count);
	DataBase::Instance()->AddButterflyNum(count);
}

void DebugPanel::AddSeasonItem(int count)
{
	const EventProgress& data = *DataBase::Instance();
	data.collect02 = std::max(data.collect02 + count, 0);
}

void DebugPanel::AddSeasonItemFull()
{
	AddSeasonItem(FullSeason - DataBase::Instance()->collect02);
}

void DebugPanel::ChangeLanguage()
{
	JsonLoader::LoadText();
}

void DebugPanel::ChangeOtherConf()
{
	JsonLoader::LoadText2();
}

void DebugPanel::ChangeFile()
{
	JsonLoader::LoadTextChange(FilePathText->text, FileOutText->text);
}

// ---- The screen ----

void DebugPanel::ShowScreenSettings()
{
	const int rate = Device::Get().preferences.GetInt(Keys::string_frameratemode, Rates[UsualRate]);
	const auto choice = static_cast<std::size_t>(std::ranges::find(Rates, rate) - Rates);
	// Before the toggle, which reads it.
	if (choice == CustomRate)
		FrameCustomText->SetText(std::to_string(rate));
	RateToggles[choice]->Set(true);
	PowerToggle->SetQuietly(Choices::powersavingmode == 1);
	CounterToggle->SetQuietly(FrameCounter::IsOn());
	ScreenWText->SetText(std::to_string(std::lround(Screen::Size().x)));
	ScreenHText->SetText(std::to_string(std::lround(Screen::Size().y)));
}

void DebugPanel::OnRateChanged()
{
	std::size_t choice = 0;
	while (choice < RateToggles.size() && !RateToggles[choice]->isOn)
		choice++;
	if (choice == RateToggles.size()) {
		RateToggles[UsualRate]->Set(true);
		return;
	}
	if (choice == CustomRate && FrameCustomText->text.empty())
		FrameCustomText->SetText(std::to_string(SuggestedRate));
	const std::optional<int> rate = choice == CustomRate ? NumberIn(*FrameCustomText) : Rates[choice];
	if (!rate)
		return;
	BaseConfig::Instance()->frame_number = *rate;
	Runner::SetFrameRate(*rate);
	Store(Keys::string_frameratemode, *rate);
}

void DebugPanel::OnClick_SetFrameCustom()
{
	if (const auto rate = NumberIn(*FrameCustomText, SuggestedRate)) {
		Store(Keys::string_frame_custom, *rate);
		RateToggles[CustomRate]->Set(true);
		OnRateChanged();
	}
}

void DebugPanel::OnPowerSaving(bool on)
{
	Choices::powersavingmode = on;
}

void DebugPanel::OnFrameCounter(bool on)
{
	FrameCounter::Show(on);
}

void DebugPanel::OnSetResolutionClick()
{
	if (const auto width = NumberIn(*ScreenWText), height = NumberIn(*ScreenHText); width && height)
		Screen::SetResolution(*width, *height);
}

// ---- Levels ----

void DebugPanel::OnSelfRun(bool on)
{
	DataBase::Instance()->selfrunlevel = on;
	Store(Keys::string_selfrunlevel, on);
}

void DebugPanel::CloseSettings() const
{
	object->GetInParents<WindowController>()->Close();
}

void DebugPanel::GoTo(int level) const
{
	CloseSettings();
	LevelFactory::CurrentLevel = level;
	DataBase::Instance()->SaveOpendedLevel(level);
	WindowController::Open(Paths::ObjectivesNew, "Canvas");
}

void DebugPanel::OnClick_Level()
{
	if (const auto level = NumberIn(*LevelText))
		GoTo(AsLevel(*level));
}

void DebugPanel::OnClick_AutoRunLevel()
{
	const auto first = NumberIn(*LevelStartText, 1), last = NumberIn(*LevelEndText, 10);
	const auto rounds = NumberIn(*LoopText, 1), tries = NumberIn(*FailText, 1);
	if (!first || !last || !rounds || !tries)
		return;
	TestRun::Begin(*first, *last, *rounds, *tries);
	GoTo(LevelFactory::CurrentLevel);
}

void DebugPanel::StartTestPass()
{
	if (const auto first = NumberIn(*PassStartLevelText, 1); first && MapController::instance)
		MapController::instance->OnClick_AILevel_TestPass(AsLevel(*first));
}

void DebugPanel::OnClick_AI()
{
	CloseSettings();
	WindowController::Open(Paths::AiUi, "Canvas");
}

void DebugPanel::OnClick_OpenLevelFile()
{
	AutoTestFactory::MailReport(TestRun::LogFile, URLManager::Instance().Email);
}

void DebugPanel::OnClick_OpenLevelFile2()
{
	AutoTestFactory::MailReport(TestRun::WatchedLogFile, URLManager::Instance().EmailLevelTest);
}

// The pause beneath the settings lets the level go on when it closes, and would undo an end that came sooner.
static Routine EndLevel(void (MainGamePlay::*end)())
{
	while (WindowController* window = WindowController::Topmost())
		window->Close();
	co_await Until([] { return MainGamePlay::current->GameMode == GameModes::Play; });
	(MainGamePlay::current->*end)();
}

void DebugPanel::LevelPass()
{
	if (MainGamePlay::current)
		MainGamePlay::current->Run(EndLevel(&MainGamePlay::LevelWin));
}

void DebugPanel::LevelFail()
{
	if (MainGamePlay::current)
		MainGamePlay::current->Run(EndLevel(&MainGamePlay::LevelLose));
}

// ---- How pieces fall ----

// In the order of the fields.
static std::vector<std::variant<float*, int*>> DropValues()
{
	Tuning& tuning = *BaseConfig::Instance();
	return {&tuning.drop_speed.y, &tuning.drop_speed_max, &tuning.drop_gravity.y, &tuning.drop_speed_springback[0],
	    &tuning.drop_speed_springback[1], &tuning.drop_speed_springback[2], &tuning.drop_gravity_springback.y,
	    &tuning.drop_number_springback, &tuning.drop_time_springback};
}

void DebugPanel::ShowFall()
{
	const auto values = DropValues();
	for (std::size_t field = 0; field < values.size(); field++) {
		std::ostringstream text;
		std::visit([&](const auto* value) { text << *value; }, values[field]);
		DropFields.at(field)->SetText(text.str());
	}
}

void DebugPanel::OnClick_SetDrop(int field)
{
	const InputField& input = *DropFields.at(static_cast<std::size_t>(field));
	std::visit([&]<class T>(T* value) { *value = NumberIn<T>(input).value_or(*value); },
	    DropValues().at(static_cast<std::size_t>(field)));
}

void DebugPanel::OnClick_DropContinuityToggle(bool on)
{
	BaseConfig::Instance()->drop_continuity = on;
	Store(Keys::string_drop_continuity, on);
}
