#include "data/settings/Choices.h"

#include "platform/Device.h"

std::string Choices::UserNameShow()
{
	return Device::Get().preferences.GetText(Keys::string_name_ingame);
}

float Choices::speed_multiple()
{
	return Device::Get().preferences.GetInt(Keys::notice_on, 1) == 1 ? 1 : 1.8f;
}
