#pragma once

// What the events' icons and windows tell the map, if there is one.

#include "engine/core/Notice.h"

// The player has tapped the icon of this event.
inline Notice<int> EventTapped;
// Something was claimed or has run out: icons and counters are to be looked at again.
inline Notice<> EventsChanged;
// The player has broken the piggy bank: its button goes until the map is next shown.
inline Notice<> PiggyBankBroken;
// The player wants to go on with their newest level.
inline Notice<> NewestLevelWanted;
