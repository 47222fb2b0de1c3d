#pragma once

// What a feature hands to the player. Tables and templates write it as "item#count", joined by ":": "0#3:9#50" is three
// hammers and 50 coins. The items are those of Items.h, and 1001 to 1199 for the companions 1 to 199.

#include "engine/core/Notice.h"
#include "engine/draw/Sprite.h"

#include <string>
#include <string_view>
#include <vector>

struct PaymentItem;

struct AwardItem
{
	static constexpr int Companions = 1000;

	int id = 0;
	int count = 0;

	bool IsCompanion() const { return id > Companions && id < Companions + 200; }
	int Companion() const { return id - Companions; }
	bool operator==(const AwardItem&) const = default;
};
using Award = std::vector<AwardItem>;

// An item that cannot be read is an error in the log, and the award ends before it.
Award ReadAward(std::string_view text);
std::string AwardText(const Award& award);
// A pack of the shop: its coins, then the rest.
Award ContentsOf(const PaymentItem& pack);

// Gives it to the player now, and answers what they really got: each thing once, nothing for a count of 0, and 100
// coins in place of a companion that is theirs already. Whoever calls this stores the claim in the same frame.
Award GrantAward(const Award& award);

// A reward window has shown this to the player.
inline Notice<const Award&> AwardShown;

Sprite PictureOf(int item);
// "50" of coins, "2H" or "30min" of what lasts, "x3" of everything else.
std::string CountText(AwardItem item);

// The gifts that an event gives only once.
bool ActivityCanGet(int activity);
// False, and nothing is given, if it has been taken before.
bool TakeActivityGift(int activity, const Award& award);
inline Notice<int> ActivityGiftTaken;

// Whether a text of numbers joined by ":" has this one.
bool ListHas(std::string_view list, int number);
