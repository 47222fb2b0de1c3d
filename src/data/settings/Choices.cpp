#include "data/settings/Choices.h"

#include "platform/Device.h"

std::string Choices::UserNameShow()
{
	return Device::Get().preferences.GetText(Keys::string_name_ingame);
}

bool Choices::IsOn(const char* key)
{
	return Device::Get().preferences.GetInt(key, 1) == 1;
}

float Choices::speed_multiple()
{
	return IsOn(Keys::notice_on) ? 1 : 1.8f;
}
