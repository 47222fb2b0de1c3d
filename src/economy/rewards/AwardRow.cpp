#include "economy/rewards/AwardRow.h"

#include "data/player/Items.h"
#include "data/settings/BaseConfig.h"
#include "economy/rewards/StarRewardItemController.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"

static const auto awardRowDescription = Describe<AwardRow>("AwardRow")
                                            .Field("ItemPrefab", &AwardRow::ItemPrefab)
                                            .Field("Columns", &AwardRow::Columns)
                                            .Field("Spacing", &AwardRow::Spacing)
                                            .Field("ShowsCards", &AwardRow::ShowsCards)
                                            .Field("PopsAfter", &AwardRow::PopsAfter);
static const auto itemCommonControlDescription = Describe<ItemCommonControl>("ItemCommonControl")
                                                     .Field("ItemIcon", &ItemCommonControl::ItemIcon)
                                                     .Field("ItemNumText", &ItemCommonControl::ItemNumText);
static const auto itemCommonTipsDescription =
    Describe<ItemCommonTips>("ItemCommonTips").Field("Icon", &ItemCommonTips::Icon).Field("Num", &ItemCommonTips::Num);

static constexpr float OnePop = 0.3f;
static constexpr float BetweenPops = 0.09f;

void AwardRow::Show(const Award& award)
{
	for (const auto& cell : std::exchange(ItemList, {}))
		if (cell)
			cell->object->Destroy();
	const int count = int(award.size());
	const int rows = std::max(1, (count + Columns - 1) / Columns);
	const int perRow = (count + rows - 1) / rows;
	for (int i = 0; i < count; i++) {
		const int row = i / perRow;
		const int inRow = std::min(perRow, count - row * perRow);
		const Vec3 place = {
		    (float(i % perRow) - float(inRow - 1) / 2) * Spacing.x, (float(rows - 1) / 2 - float(row)) * Spacing.y};
		auto* cell = ItemPrefab.Make<StarRewardItemController>(place, object);
		const AwardItem& item = award[std::size_t(i)];
		cell->SetInfo(item.id, item.count, ShowsCards, PopsAfter >= 0);
		ItemList.emplace_back(cell);
		if (PopsAfter >= 0) {
			cell->object->scale = {0, 0};
			Tween(cell->object).Wait(PopsAfter + BetweenPops * float(i)).ScaleTo(1, OnePop).Ease(Ease::OutBack);
		}
	}
}

float AwardRow::PopTime() const
{
	return PopsAfter < 0 ? 0 : PopsAfter + BetweenPops * float(ItemList.size()) + OnePop;
}

void AwardRow::Collect()
{
	for (const auto& cell : std::exchange(ItemList, {}))
		if (cell)
			cell->GoToBtn();
}

void ItemCommonControl::SetInfo(const Award& award)
{
	object->SetActive(!award.empty());
	if (award.size() > 1) {
		const std::vector<Sprite>& chests = BaseConfig::Instance()->ItemBoxRes;
		ItemNumText->text = "1";
		ItemIcon->sprite = chests[std::min(award.size() - 1, chests.size()) - 1];
	} else if (!award.empty()) {
		Item = award.front();
		ItemNumText->text = std::to_string(Item.count) + (Item.id == ItemId::DoubleBuff ? "min" : "");
		ItemIcon->sprite = PictureOf(Item.id);
	}
}

void ItemCommonTips::Init(AwardItem item)
{
	Num->text = "+" + std::to_string(item.count);
	Icon->sprite = PictureOf(item.id);
	object->DestroyAfter(Get<ClipPlayer>()->Length());
}
