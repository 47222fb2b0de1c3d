/*
 * Registers the monster by name and offers its neighbors flag.
 */
#include "obstacles/FlyingMonster.h"

#include "engine/Describe.h"

static const auto description = Describe<FlyingMonster>("FlyingMonster").Field("Neighbors", &FlyingMonster::neighbors);
