/*
 * Tells when the autumn packs are on offer and which can still be taken, from the dates in the
 * settings and one stored mark for each pack.
 */
#include "economy/events/AutumnOffer.h"

#include "data/settings/BaseConfig.h"
#include "data/settings/Stored.h"
#include "economy/events/EventTimes.h"
#include "platform/Device.h"

// In which offer the packs were last marked. The marks of an earlier one count no more.
static constexpr Stored MarkedOffer{Keys::activity_shop_id};

static std::string TakenKey(std::size_t pack)
{
	// Keys count from 1: pack 0 has the suffix 1.
	return Keys::thanksgiving + std::to_string(pack + 1);
}

static bool IsTaken(std::size_t pack)
{
	return MarkedOffer == AutumnOffer::ACTIVITY_SHOP_ID && Device::Get().preferences.GetInt(TakenKey(pack)) != 0;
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
	const std::size_t last = Packs.size() - 1;
	// The last pack is free of marks; an index beyond it is refused.
	return pack == last || (pack < last && !IsTaken(pack));
}

bool AutumnOffer::Take(std::size_t pack)
{
	if (!CanTake(pack))
		return false;
	Preferences& store = Device::Get().preferences;
	// Old marks are cleared before the number changes, or they would count for the new offer.
	if (MarkedOffer != ACTIVITY_SHOP_ID) {
		for (std::size_t other = 0; other < Packs.size(); other++)
			store.SetInt(TakenKey(other), 0);
		MarkedOffer = ACTIVITY_SHOP_ID;
	}
	store.SetInt(TakenKey(pack), 1);
	return true;
}
