#pragma once

// One pack on the shop's shelves.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

class AwardRow;
class Image;
class LocalizedText;
class Text;
struct PaymentItem;

class ShopSlot : public Component
{
public:
	Ref<Image> Icon;
	std::vector<Sprite> Pictures; // by the pack's place in its table; the last one serves for all further ones

	// The slot takes the pack's `itemId` as its name.
	virtual void SetInit(const PaymentItem& pack, std::size_t place);
	void Choose();
};

class ShopCoinController : public ShopSlot
{
public:
	Ref<Text> GoldText;
	Ref<Object> AddPerIcon;
	Ref<Text> AddPerText;

	void SetInit(const PaymentItem& pack, std::size_t place) override;
};

class ShopGiftControlle : public ShopSlot
{
public:
	Ref<LocalizedText> NameText;
	Ref<AwardRow> Items;

	void SetInit(const PaymentItem& pack, std::size_t place) override;
};
