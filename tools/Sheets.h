#pragma once

// Overviews for whoever draws or lays out: one picture with all there is of a kind.

#include "engine/draw/Picture.h"

// Everything that can stand on a board, beside its goal's picture: at each strength, on each kind of cover.
Picture BoardSheet();
// Of each land one screen of the map, and one of a level by day and at evening.
Picture LandsSheet();
// Every window, over the scene that it belongs to.
Picture WindowsSheet();
