#pragma once

// A number that the device remembers. To read it is to read the preference, so no copy of it can differ:
//
//	constexpr Stored AdsTimesTG{Keys::ads_times_tgcoin};
//	++AdsTimesTG;

#include "data/player/Amount.h"
#include "platform/Device.h"

class Stored
{
public:
	explicit constexpr Stored(const char* key) : key(key) {}

	operator int() const { return SoundAmount(Device::Get().preferences.GetInt(key)); }
	void operator=(int value) const { Device::Get().preferences.SetInt(key, value); }
	void operator+=(int more) const { *this = *this + more; }
	void operator++() const { *this += 1; }

private:
	const char* key;
};
