#pragma once

// The river of gifts: a chain of tiers, of which only the next one can be taken. Each cycle of the weekly collection
// has a chain of its own and starts it again.

#include "data/tables/JsonLoader.h"
#include "economy/rewards/Award.h"

#include <vector>

namespace EndlessTiers {

constexpr int FromLevel = 31;

// None outside a cycle.
const std::vector<EndlessTier>& GetEndlessShopList();
int Count();
const EndlessTier& Tier(int index);
// The tier that can be taken; their count when all are.
int Next();
Award AwardOf(const EndlessTier& tier);

// Notes the claim. If true, the caller gives the tier's award in the same frame.
[[nodiscard]] bool Claim(int tier);

} // namespace EndlessTiers
