#include "data/reports/UserRecords.h"

#include "data/player/DataBase.h"
#include "data/reports/Reports.h"
#include "platform/Device.h"

#include <algorithm>

static void Write(std::span<const int> numbers, std::span<std::string> texts)
{
	std::ranges::transform(numbers, texts.begin(), [](int number) { return std::to_string(number); });
}

static UserData Opinion(const char* type)
{
	return {.message = "Opinion", .level = std::to_string(DataBase::Instance()->openedLevel), .type = type};
}

static std::string Stars()
{
	return std::to_string(DataBase::Instance()->StarLevel);
}

UserStartData::UserStartData(
    std::string message, std::string type, std::string key, std::string level, std::span<const int, 4> items)
    : UserData{.message = std::move(message), .level = std::move(level), .type = std::move(type)}, key(std::move(key))
{
	Write(items, item);
}

void UserEndData::SetUserEndData(std::string newType, std::string newStep, std::string newStar, std::string newScore,
    std::span<const int, 3> targets, std::span<const int, 8> items)
{
	type = std::move(newType);
	step = std::move(newStep);
	star = std::move(newStar);
	score = std::move(newScore);
	Write(targets, target);
	Write(items, item);
}

UserOpinionData::UserOpinionData(std::string choice, std::string flag)
    : UserData(Opinion("Opinion")), choice(std::move(choice)), star(Stars()), flag(std::move(flag))
{}

UserOpinionOpenData::UserOpinionOpenData() : UserData(Opinion("Open")) {}

UserOpinionCancelData::UserOpinionCancelData() : UserData(Opinion("Cancel")), star(Stars()) {}

bool NeedSendUserData()
{
	return !Device::Get().IsForTesters();
}

void SendUserOpinionOpenDataToWeb(const UserOpinionOpenData&)
{
	LogEventOpenedLevel(GameEvents::OpinionOpen);
}

void SendUserOpinionCancelDataToWeb(const UserOpinionCancelData&)
{
	LogEventOpenedLevel(GameEvents::OpinionCancel);
}
