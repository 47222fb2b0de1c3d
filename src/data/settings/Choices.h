#pragma once

// What the player has chosen, and the device remembers.

#include "data/settings/Keys.h"
#include "data/settings/Stored.h"

#include <string>

namespace Choices {

constexpr Stored PrivacyPolicyOK{Keys::privacy_policy}; // 1 once it was accepted
constexpr Stored powersavingmode{Keys::string_powersavingmode};
constexpr Stored UserHeadId{Keys::string_head_id};
constexpr Stored UserHeadSideId{Keys::string_head_side_id};
// Empty until the player has given one.
std::string UserNameShow();

// Whether a switch is on: music_on, sound_on or notice_on.
bool IsOn(const char* key);
// How fast levels run. The switch for it is stored as "notice_on".
float speed_multiple();

} // namespace Choices
