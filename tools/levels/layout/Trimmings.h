#pragma once

// What is laid over a finished map: entries and exits, seeds, hairballs, loose leaves, crocodiles and ropes.

#include "layout/Composer.h"

// False if the map has no room for them.
bool AddTrimmings(Drawing& drawing, const Brief& brief, const Site& site, const Style& style, Chance& chance);
