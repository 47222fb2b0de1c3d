/*
 * Takes a tester to a chosen level, starts runs of levels that play themselves, mails their logs
 * and ends the current level as won or lost. The ways into a level meet in GoTo, which closes the
 * settings, places the player and opens the window of objectives. Ending a level works through a
 * routine that first clears the windows away and waits for play to go on. The switch for
 * self-running levels is kept in DataBase for the session and in the preferences for the next
 * start.
 */
#include "app/dialogs/URLManager.h"
#include "app/windows/WindowController.h"
#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "engine/ui/Toggle.h"
#include "map/end/TestRun.h"
#include "map/testers/TypedNumber.h"
#include "map/world/MapController.h"
#include "platform/Device.h"

#include <algorithm>

namespace {

// The third page of the testers' panel: any level, levels that play themselves, and the logs of how they went.
class DebugLevels : public Component
{
public:
	Ref<Toggle> SelfRunToggle;
	Ref<InputField> LevelText;
	Ref<InputField> LevelStartText;
	Ref<InputField> LevelEndText;
	Ref<InputField> LoopText;
	Ref<InputField> FailText;
	Ref<InputField> PassStartLevelText;

	void OnSelfRun(bool on);
	void OnClick_Level();
	void OnClick_AutoRunLevel();
	void StartTestPass();
	void OnClick_AI();
	void OnClick_OpenLevelFile();
	void OnClick_OpenLevelFile2();
	void LevelPass();
	void LevelFail();

	void Start() override;

private:
	void CloseSettings() const;
	void GoTo(int level) const;
};

const auto debugLevelsDescription = Describe<DebugLevels>("DebugLevels")
                                        .Field("SelfRunToggle", &DebugLevels::SelfRunToggle)
                                        .Field("LevelText", &DebugLevels::LevelText)
                                        .Field("LevelStartText", &DebugLevels::LevelStartText)
                                        .Field("LevelEndText", &DebugLevels::LevelEndText)
                                        .Field("LoopText", &DebugLevels::LoopText)
                                        .Field("FailText", &DebugLevels::FailText)
                                        .Field("PassStartLevelText", &DebugLevels::PassStartLevelText)
                                        .Operation("OnSelfRun", &DebugLevels::OnSelfRun)
                                        .Operation("OnClick_Level", &DebugLevels::OnClick_Level)
                                        .Operation("OnClick_AutoRunLevel", &DebugLevels::OnClick_AutoRunLevel)
                                        .Operation("StartTestPass", &DebugLevels::StartTestPass)
                                        .Operation("OnClick_AI", &DebugLevels::OnClick_AI)
                                        .Operation("OnClick_OpenLevelFile", &DebugLevels::OnClick_OpenLevelFile)
                                        .Operation("OnClick_OpenLevelFile2", &DebugLevels::OnClick_OpenLevelFile2)
                                        .Operation("LevelPass", &DebugLevels::LevelPass)
                                        .Operation("LevelFail", &DebugLevels::LevelFail);

} // namespace

// Brings a typed number into the range of levels: with a maxLevel of 500, 0 becomes 1 and 900
// becomes 500. maxLevel must be at least 1, as std::clamp needs its bounds in order.
static int AsLevel(int number)
{
	return std::clamp(number, 1, BaseConfig::Instance()->maxLevel);
}

void DebugLevels::Start()
{
	// OnSelfRun stores true as 1, which is what is compared here. A preference with another value
	// counts as off.
	DataBase::Instance()->selfrunlevel = Device::Get().preferences.GetInt(Keys::string_selfrunlevel) == 1;
	SelfRunToggle->SetQuietly(DataBase::Instance()->selfrunlevel);
}

void DebugLevels::OnSelfRun(bool on)
{
	DataBase::Instance()->selfrunlevel = on;
	Device::Get().preferences.SetInt(Keys::string_selfrunlevel, on);
}

void DebugLevels::CloseSettings() const
{
	// The panel has to stand somewhere inside a window, because the result of the search is used
	// without a test for null.
	object->GetInParents<WindowController>()->Close();
}

void DebugLevels::GoTo(int level) const
{
	CloseSettings();
	// The window below is opened without being told a level, so the player has to be put there
	// first.
	TestRun::PutPlayerAt(level);
	WindowController::Open(Paths::ObjectivesNew, "Canvas");
}

void DebugLevels::OnClick_Level()
{
	// An empty or unreadable field leaves the settings open and the player where they were.
	if (const auto level = TypedNumber(*LevelText))
		GoTo(AsLevel(*level));
}

void DebugLevels::OnClick_AutoRunLevel()
{
	// An empty field takes its default, but one with unusable text stops the whole run. With 5 and
	// 8 typed and the other two empty, Begin gets 5, 8, 1 and 1.
	const auto first = TypedNumber(*LevelStartText, 1), last = TypedNumber(*LevelEndText, 10);
	const auto rounds = TypedNumber(*LoopText, 1), tries = TypedNumber(*FailText, 1);
	if (!first || !last || !rounds || !tries)
		return;
	TestRun::Begin(*first, *last, *rounds, *tries);
	// CurrentLevel is read after Begin, so that a level set there is the one the player goes to.
	GoTo(LevelFactory::CurrentLevel);
}

void DebugLevels::StartTestPass()
{
	// An empty field starts at level 1. Outside the map nothing happens, as the run belongs to
	// MapController.
	if (const auto first = TypedNumber(*PassStartLevelText, 1); first && MapController::instance)
		MapController::instance->OnClick_AILevel_TestPass(AsLevel(*first));
}

void DebugLevels::OnClick_AI()
{
	CloseSettings();
	WindowController::Open(Paths::AiUi, "Canvas");
}

void DebugLevels::OnClick_OpenLevelFile()
{
	// This log and the one below differ in the file and in the address they go to.
	AutoTestFactory::MailReport(TestRun::LogFile, URLManager::Instance().Email);
}

void DebugLevels::OnClick_OpenLevelFile2()
{
	AutoTestFactory::MailReport(TestRun::WatchedLogFile, URLManager::Instance().EmailLevelTest);
}

// The pause beneath the settings lets the level go on when it closes, and would undo an end that came sooner.
static Routine EndLevel(void (MainGamePlay::*end)())
{
	// Topmost is asked anew each time round, so windows close from the top down until none is
	// left, the settings among them.
	while (WindowController* window = WindowController::Topmost())
		window->Close();
	// Waits for the mode itself, as closed windows do not yet mean that the level is being played.
	// The end is called after that.
	co_await Until([] { return MainGamePlay::current->GameMode == GameModes::Play; });
	(MainGamePlay::current->*end)();
}

void DebugLevels::LevelPass()
{
	// The routine runs on the game and not on this panel, whose own window it closes on the way.
	// Without a level in play the button does nothing.
	if (MainGamePlay::current)
		MainGamePlay::current->Run(EndLevel(&MainGamePlay::LevelWin));
}

void DebugLevels::LevelFail()
{
	if (MainGamePlay::current)
		MainGamePlay::current->Run(EndLevel(&MainGamePlay::LevelLose));
}
