#include "app/dialogs/ItemCells.h"

#include "data/player/Items.h"
#include "data/save/GameUtil.h"
#include "data/settings/BaseConfig.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"

#include <algorithm>

static const auto itemCommonControlDescription = Describe<ItemCommonControl>("ItemCommonControl")
                                                     .Field("ItemIcon", &ItemCommonControl::ItemIcon)
                                                     .Field("ItemNumText", &ItemCommonControl::ItemNumText);
static const auto itemCommonTipsDescription =
    Describe<ItemCommonTips>("ItemCommonTips").Field("Icon", &ItemCommonTips::Icon).Field("Num", &ItemCommonTips::Num);
static const auto itemInfoControlDescription = Describe<ItemInfoControl>("ItemInfoControl");
static const auto systemItemControlDescription = Describe<SystemItemControl>("SystemItemControl")
                                                     .Field("ItemBg", &SystemItemControl::ItemBg)
                                                     .Field("ItemNum", &SystemItemControl::ItemNum)
                                                     .Field("IconObj", &SystemItemControl::IconObj);

// An image without a picture would be a plain field.
static void ShowOneOf(const std::vector<Sprite>& pictures, int index, Image& image)
{
	image.enabled = index >= 0 && index < std::ssize(pictures);
	image.sprite = image.enabled ? pictures[index] : Sprite();
}

void ItemCommonControl::SetInfo(const std::string& award)
{
	const BaseConfig& config = *BaseConfig::Instance();
	if (const auto more = std::ranges::count(award, ':'); more > 0) {
		ItemNumText->text = "1";
		ShowOneOf(config.ItemBoxRes, static_cast<int>(std::min(more, std::ssize(config.ItemBoxRes)) - 1), *ItemIcon);
		return;
	}
	const std::size_t mark = award.find('#');
	if (mark == award.npos)
		SetInfo(-1, 0);
	else
		SetInfo(GameUtil::StrToInteger(award.substr(0, mark), -1), GameUtil::StrToInteger(award.substr(mark + 1), 0));
	ItemNumText->text = ItemId < 0 ? "" : std::to_string(ItemNum) + (ItemId == ItemId::DoubleBuff ? "min" : "");
	ShowOneOf(config.ItemRes, ItemId, *ItemIcon);
}

void ItemCommonControl::SetInfo(int id, int count)
{
	ItemId = id;
	ItemNum = count;
}

void ItemCommonTips::Init(int id, int count)
{
	Num->text = "+" + std::to_string(count);
	ShowOneOf(BaseConfig::Instance()->ItemRes, id, *Icon);
	if (const auto* clips = Get<ClipPlayer>())
		object->DestroyAfter(clips->Length());
}

void ItemInfoControl::PlayShow()
{
	if (auto* clips = Get<ClipPlayer>())
		clips->Play("ItemInfo");
}

void SystemItemControl::SetInfo(int newId, const Sprite& picture, int count)
{
	id = newId;
	IconObj->SetActive(true);
	ItemBg->sprite = picture;
	ItemNum->text = "x" + std::to_string(count);
}
