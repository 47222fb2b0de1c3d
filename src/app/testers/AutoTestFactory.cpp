/*
 * Reads and writes the test settings as texts in the preferences and hands the move settings on to
 * the search for moves. WriteString runs InitData after each write, so moveSettings never lags
 * behind a setting written here.
 */
#include "app/testers/AutoTestFactory.h"

#include "data/save/GameUtil.h"
#include "engine/core/Log.h"
#include "level/Matching.h"
#include "platform/Device.h"

std::string AutoTestFactory::ReadString(const Setting& setting)
{
	return Device::Get().preferences.GetText(setting.name, setting.text);
}

int AutoTestFactory::ReadNumber(const Setting& setting)
{
	// With "abc" stored for level_end, the inner call turns the setting's own "10" into 10, and
	// that is returned.
	return GameUtil::StrToInteger(ReadString(setting), GameUtil::StrToInteger(setting.text, 0));
}

void AutoTestFactory::WriteString(const Setting& setting, std::string_view text)
{
	Device::Get().preferences.SetText(setting.name, text);
	InitData();
}

void AutoTestFactory::InitData()
{
	// One index serves four tables, so MatchTypes and MatchTypeFinds must list the same kinds in
	// the same order as moveSettings.
	for (std::size_t kind = 0; kind < std::size(MatchTypes); kind++) {
		moveSettings.priority[kind] = ReadNumber(MatchTypes[kind]);
		moveSettings.find[kind] = ReadNumber(MatchTypeFinds[kind]);
	}
}

std::string AutoTestFactory::ReportLink(const std::string& file, const std::string& mailbox)
{
	const std::optional<std::string> log = Device::Get().files.Read(file);
	// The subject is "Level test".
	return log ? Links::Mail(mailbox, "关卡测试", *log) : "";
}

void AutoTestFactory::MailReport(const std::string& file, const std::string& mailbox)
{
	if (const std::string link = ReportLink(file, mailbox); !link.empty()) {
		Log::Info("url to open : " + link);
		Device::Get().links->Open(link);
	}
}
