#include "app/dialogs/ItemCells.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"

static const auto itemInfoControlDescription = Describe<ItemInfoControl>("ItemInfoControl");
static const auto systemItemControlDescription = Describe<SystemItemControl>("SystemItemControl")
                                                     .Field("ItemBg", &SystemItemControl::ItemBg)
                                                     .Field("ItemNum", &SystemItemControl::ItemNum)
                                                     .Field("IconObj", &SystemItemControl::IconObj);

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
