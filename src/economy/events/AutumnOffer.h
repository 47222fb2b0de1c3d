#pragma once

// The autumn gifts, offered between two dates of the settings: four packs, of which the last can be taken again and
// again, and the others once in each offer.

#include <array>
#include <string_view>

namespace AutumnOffer {

// A new number is a new offer, whose packs nobody has taken yet.
constexpr int ACTIVITY_SHOP_ID = 3;
constexpr std::array<std::string_view, 4> Packs = {
    "9#240:0#3:1#3:2#3:3#3", "9#2400:0#30:1#30:2#30:3#30", "9#5000:0#70:1#70:2#70:3#70", "9#29999"};

bool IsOpen();
int SecondsLeft();

// Packs count from 0.
bool CanTake(std::size_t pack);
// Notes the claim. If true, the caller gives the pack in the same frame.
[[nodiscard]] bool Take(std::size_t pack);

} // namespace AutumnOffer
