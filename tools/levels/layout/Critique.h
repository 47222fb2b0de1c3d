#pragma once

// What can be said of a drawing only when it is whole. All but Openness are costs, like those of the Carver.

#include "layout/Drawing.h"

// No room for a first move, a wall where pieces come in, work above the free cells, teleporters that nothing needs.
float Flaws(const Drawing& drawing, const Brief& brief, const Site& site);

// To be taken off: what gives the player something to think of. A prize behind walls, a fruit above them, two special
// pieces side by side, walls in the room that teleporters fill.
float Ideas(const Drawing& drawing, const Site& site);

// For a board that is meant to be askew: one that is nearly mirrored looks like a mistake.
float Timidity(const Drawing& drawing, const Site& site, Bounds frame);

// A guess at how easily the board gives way, in doublings: much room, and work where many matches reach it.
float Openness(const Drawing& drawing, const Brief& brief, const Site& site);
