/*
 * Links the fields of the testers' window with the settings of AutoTestFactory. Start fills the
 * fields from the preferences, and each Save method writes one group back, both by way of two
 * helpers that pair fields and settings by their place in the list. Starting a run only announces
 * it; whoever listens to TestRunWanted does the playing.
 */
#include "app/testers/AutoTestController.h"

#include "app/dialogs/URLManager.h"
#include "app/testers/AutoTestFactory.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/ui/InputField.h"

#include <span>

using Fields = std::vector<Ref<InputField>>;
using Settings = std::span<const AutoTestFactory::Setting>;

static const auto autoTestControllerDescription =
    Describe<AutoTestController>("AutoTestController")
        .Field("Levels", &AutoTestController::Levels)
        .Field("MatchTypeTextList", &AutoTestController::MatchTypeTextList)
        .Field("MatchTypeFindText", &AutoTestController::MatchTypeFindText)
        .Field("Threshold", &AutoTestController::Threshold)
        .Field("HelpWin", &AutoTestController::HelpWin)
        .Operation("Save_LevelBase", &AutoTestController::Save_LevelBase)
        .Operation("Save_MatchType", &AutoTestController::Save_MatchType)
        .Operation("Save_MatchTypeFind", &AutoTestController::Save_MatchTypeFind)
        .Operation("Save_Threshold", &AutoTestController::Save_Threshold)
        .Operation("StartTest", &AutoTestController::StartTest)
        .Operation("GetTestData", &AutoTestController::GetTestData)
        .Operation("Help_Win_Show", &AutoTestController::Help_Win_Show)
        .Operation("Help_Win_Hide", &AutoTestController::Help_Win_Hide);

// Field i shows setting i, so the order of the fields in the window must be that of the tables in
// AutoTestFactory. The shorter list ends the loop: with three fields for Levels, level_failtimes
// would not be shown. A place without a field is skipped and shifts none of the others.
static void Show(const Fields& fields, Settings settings)
{
	for (std::size_t i = 0; i < fields.size() && i < settings.size(); i++)
		if (fields[i])
			fields[i]->SetText(AutoTestFactory::ReadString(settings[i]));
}

// Pairs as Show does. The text is written as typed, with no check; what is no number is dealt with
// when it is read.
static void Save(const Fields& fields, Settings settings)
{
	for (std::size_t i = 0; i < fields.size() && i < settings.size(); i++)
		if (fields[i])
			AutoTestFactory::WriteString(settings[i], fields[i]->text);
}

void AutoTestController::Start()
{
	Show(Levels, AutoTestFactory::Levels);
	Show(MatchTypeTextList, AutoTestFactory::MatchTypes);
	Show(MatchTypeFindText, AutoTestFactory::MatchTypeFinds);
	Show(Threshold, AutoTestFactory::Thresholds);
}

void AutoTestController::Save_LevelBase()
{
	Save(Levels, AutoTestFactory::Levels);
}
void AutoTestController::Save_MatchType()
{
	Save(MatchTypeTextList, AutoTestFactory::MatchTypes);
}
void AutoTestController::Save_MatchTypeFind()
{
	Save(MatchTypeFindText, AutoTestFactory::MatchTypeFinds);
}
void AutoTestController::Save_Threshold()
{
	Save(Threshold, AutoTestFactory::Thresholds);
}

// Saves nothing: what was typed counts for the run only if its Save method was called before.
void AutoTestController::StartTest()
{
	Log::Info("开始测试..... (The test starts)");
	TestRunWanted.Announce();
	object->Destroy();
}

void AutoTestController::GetTestData()
{
	Log::Info("提取测试数据..... (Fetching the test data)");
	// Without a log file MailReport opens nothing.
	AutoTestFactory::MailReport(AutoTestFactory::LogFile, URLManager::Instance().EmailLevelTest);
}

void AutoTestController::Help_Win_Show()
{
	HelpWin->SetActive(true);
}
void AutoTestController::Help_Win_Hide()
{
	HelpWin->SetActive(false);
}
