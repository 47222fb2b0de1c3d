/*
 * Registers the arrow's component by name, with no fields described.
 */
#include "obstacles/CandyboyDownController.h"

#include "engine/core/Describe.h"

static const auto description = Describe<CandyboyDownController>("CandyboyDownController");
