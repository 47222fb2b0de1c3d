#include "app/testers/AutoTestFactory.h"

#include "level/Matching.h"
#include "platform/Device.h"

#include <cctype>
#include <charconv>

static int ToNumber(std::string_view text, int otherwise)
{
	int number = 0;
	const char* end = text.data() + text.size();
	const auto [stopped, error] = std::from_chars(text.data(), end, number);
	return error == std::errc() && stopped == end ? number : otherwise;
}

std::string AutoTestFactory::ReadString(const Setting& setting)
{
	return Device::Get().preferences.GetText(setting.name, setting.text);
}

int AutoTestFactory::ReadNumber(const Setting& setting)
{
	return ToNumber(ReadString(setting), ToNumber(setting.text, 0));
}

void AutoTestFactory::WriteString(const Setting& setting, std::string_view text)
{
	Device::Get().preferences.SetText(setting.name, text);
	InitData();
}

void AutoTestFactory::InitData()
{
	for (std::size_t kind = 0; kind < std::size(MatchTypes); kind++) {
		moveSettings.priority[kind] = ReadNumber(MatchTypes[kind]);
		moveSettings.find[kind] = ReadNumber(MatchTypeFinds[kind]);
	}
}

std::string AutoTestFactory::ReportLink()
{
	const std::optional<std::string> log = Device::Get().files.Read(LogFile);
	if (!log)
		return {};
	std::string link = "mailto:" + Mailbox + "?subject=";
	const auto add = [&link](std::string_view text) {
		static constexpr char digits[] = "0123456789ABCDEF";
		for (const char c : text) {
			const auto byte = static_cast<unsigned char>(c);
			if (std::isalnum(byte) || c == '-' || c == '.' || c == '_')
				link += c;
			else
				link += {'%', digits[byte >> 4], digits[byte & 15]};
		}
	};
	add("关卡测试");
	link += "&body=";
	add(*log);
	return link;
}
