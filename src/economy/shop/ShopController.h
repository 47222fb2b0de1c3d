#pragma once

// The shop: baskets, purses of coins, and some coins for a video. It opens from the map and wherever coins are missing.
// What may be had, and what that gives, is said by Packs.

#include "engine/core/Template.h"

class ScrollArea;

class ShopController : public Component
{
public:
	// Over whatever is there; an open one stays.
	static void Open();

	void GrantPack(std::string itemid);
	// The list of baskets is short at first.
	void ShowAllGift() { ShowBaskets(true); }
	void ShowOneGift();
	void CloseFun();

	Template BasketSlot;
	Template PurseSlot;
	Ref<Object> ShopItemGiftList;
	Ref<Object> ShopItemList;
	Ref<Object> ShowMore;
	Ref<Object> ShowOne;
	Ref<Object> Advertisement; // what the first pack brings besides
	Ref<ScrollArea> Shelves;
	int showNumber = 1; // baskets in the short list

	void Awake() override;

private:
	void ShowBaskets(bool all);
	Routine HandOver(std::string itemid);
	Routine Restock();

	bool showsAll = false;
	Running handing;
};
