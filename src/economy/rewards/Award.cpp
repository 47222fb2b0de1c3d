#include "economy/rewards/Award.h"

#include "data/player/Amount.h"
#include "data/player/Companions.h"
#include "data/player/DataBase.h"
#include "data/save/GameUtil.h"
#include "data/settings/BaseConfig.h"
#include "data/tables/JsonLoader.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"

#include <optional>

static constexpr AwardItem InPlaceOfCompanion = {ItemId::Gold, 100};

using GameUtil::Split;

Award ReadAward(std::string_view text)
{
	Award award;
	if (text.empty())
		return award;
	for (const std::string_view item : Split(text, ':')) {
		const auto pieces = Split(item, '#');
		const auto id = NumberIn(pieces[0]);
		const auto count = pieces.size() > 1 ? NumberIn(pieces[1]) : std::nullopt;
		if (!id || !count) {
			Log::Error("The award \"" + std::string(text) + "\" cannot be read at \"" + std::string(item) + "\"");
			break;
		}
		award.push_back({*id, std::clamp(*count, -MostOfAnything, MostOfAnything)});
	}
	return award;
}

std::string AwardText(const Award& award)
{
	std::string text;
	for (const auto [id, count] : award)
		text += (text.empty() ? "" : ":") + std::to_string(id) + "#" + std::to_string(count);
	return text;
}

Award ContentsOf(const PaymentItem& pack)
{
	// Of a purse, the list means something else.
	Award contents = pack.IsBasket() ? ReadAward(pack.itemList) : Award();
	contents.insert(contents.begin(), {ItemId::Gold, pack.getGold});
	std::erase_if(contents, [](AwardItem item) { return item.count == 0; });
	return contents;
}

static void Add(Award& award, AwardItem item)
{
	const auto same = std::ranges::find(award, item.id, &AwardItem::id);
	if (same != award.end())
		same->count += item.count;
	else if (item.count != 0)
		award.push_back(item);
}

// Companions join at once, and whoever is there already becomes coins.
static Award WelcomeCompanions(const Award& award)
{
	DataBase& player = *DataBase::Instance();
	Award result;
	for (AwardItem item : award) {
		if (item.IsCompanion()) {
			if (player.IsFriendOpen(item.Companion()))
				item = InPlaceOfCompanion;
			else
				player.SaveFriendsOpenedId(item.Companion());
		}
		Add(result, item);
	}
	return result;
}

Award GrantAward(const Award& award)
{
	Award given = WelcomeCompanions(award);
	for (const auto [id, count] : given)
		DataBase::Instance()->ItemsUpdate(id, count);
	return given;
}

Sprite PictureOf(int item)
{
	if (const AwardItem thing{item}; thing.IsCompanion())
		return PortraitOf(thing.Companion());
	const std::vector<Sprite>& pictures = BaseConfig::Instance()->ItemRes;
	return item >= 0 && item < int(pictures.size()) ? pictures[std::size_t(item)] : Sprite("rewards/gift-red");
}

std::string CountText(AwardItem item)
{
	const std::string count = std::to_string(item.count);
	switch (item.id) {
	case ItemId::Gold:
		return count;
	case ItemId::LifeInfinite1:
	case ItemId::LifeInfinite2:
		return count + "H";
	case ItemId::LifeInfinite3:
	case ItemId::DoubleBuff:
		return count + "min";
	default:
		return "x" + count;
	}
}

bool ListHas(std::string_view list, int number)
{
	return std::ranges::any_of(Split(list, ':'), [=](std::string_view piece) { return NumberIn(piece) == number; });
}

bool ActivityCanGet(int activity)
{
	return !ListHas(DataBase::Instance()->activityIds, activity);
}

bool TakeActivityGift(int activity, const Award& award)
{
	if (!ActivityCanGet(activity))
		return false;
	DataBase& player = *DataBase::Instance();
	player.SaveActivityIds(player.activityIds + (player.activityIds.empty() ? "" : ":") + std::to_string(activity));
	player.GiveOnce("event" + std::to_string(activity), [&] { GrantAward(award); });
	ActivityGiftTaken.Announce(activity);
	return true;
}
