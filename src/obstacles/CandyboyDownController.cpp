#include "obstacles/CandyboyDownController.h"

#include "engine/Describe.h"

static const auto description = Describe<CandyboyDownController>("CandyboyDownController");
