#pragma once

// The packs of the shop: purses of coins, to be had at any time, and baskets, each of which is had once. They cost
// nothing. The first pack of either kind brings the fourth companion and ends banners and interstitials.

#include "economy/rewards/Award.h"

namespace Packs {

// By its `itemId`; none if the shop has no such pack.
const PaymentItem* Find(std::string_view itemId);
bool IsOffered(const PaymentItem& pack);
// Those that are still to be had, in the order of the table.
std::vector<const PaymentItem*> Baskets();
// Stores that it is taken, and grants what is in it.
Award Take(const PaymentItem& pack);

} // namespace Packs
