#include "economy/events/AutumnOffer.h"

#include "data/settings/BaseConfig.h"
#include "economy/events/EventTimes.h"
#include "platform/Device.h"

static std::string TakenKey(std::size_t pack)
{
	return Keys::thanksgiving + std::to_string(pack + 1);
}

static bool MarksAreOfThisOffer()
{
	return Device::Get().preferences.GetInt(Keys::activity_shop_id) == AutumnOffer::ACTIVITY_SHOP_ID;
}

bool AutumnOffer::IsOpen()
{
	const Tuning& tuning = *BaseConfig::Instance();
	return EventTimes::IsBetween(tuning.ThanksgivingStartTime, tuning.ThanksgivingEndTime);
}

int AutumnOffer::SecondsLeft()
{
	return EventTimes::ActHaveTimeInt(BaseConfig::Instance()->ThanksgivingEndTime);
}

bool AutumnOffer::CanTake(std::size_t pack)
{
	if (pack >= Packs.size())
		return false;
	return pack == Packs.size() - 1 || !MarksAreOfThisOffer() || Device::Get().preferences.GetInt(TakenKey(pack)) == 0;
}

bool AutumnOffer::Take(std::size_t pack)
{
	if (!CanTake(pack))
		return false;
	Preferences& store = Device::Get().preferences;
	if (!MarksAreOfThisOffer()) {
		for (std::size_t other = 0; other < Packs.size(); other++)
			store.SetInt(TakenKey(other), 0);
		store.SetInt(Keys::activity_shop_id, ACTIVITY_SHOP_ID);
	}
	store.SetInt(TakenKey(pack), 1);
	return true;
}
