#pragma once

// Ropes are strung in a few straight, mirrored strokes, best along the edge of something: a figure, or the room behind
// teleporters.

#include "layout/Drawing.h"

#include <optional>

// Those of one direction that the brief still lacks. None if they do not go in.
std::optional<Carving> StringRopes(
    const Drawing& drawing, const Brief& brief, const Site& site, bool horizontal, Chance& chance);
