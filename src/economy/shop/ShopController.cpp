#include "economy/shop/ShopController.h"

#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/settings/Paths.h"
#include "data/tables/JsonLoader.h"
#include "economy/ads/AdsFactory.h"
#include "economy/rewards/GiftController.h"
#include "economy/shop/Packs.h"
#include "economy/shop/ShopSlots.h"
#include "engine/draw/Stack.h"
#include "engine/ui/ScrollArea.h"

static const auto shopControllerDescription = Describe<ShopController>("ShopController")
                                                  .Field("BasketSlot", &ShopController::BasketSlot)
                                                  .Field("PurseSlot", &ShopController::PurseSlot)
                                                  .Field("ShopItemGiftList", &ShopController::ShopItemGiftList)
                                                  .Field("ShopItemList", &ShopController::ShopItemList)
                                                  .Field("ShowMore", &ShopController::ShowMore)
                                                  .Field("ShowOne", &ShopController::ShowOne)
                                                  .Field("Advertisement", &ShopController::Advertisement)
                                                  .Field("Shelves", &ShopController::Shelves)
                                                  .Field("showNumber", &ShopController::showNumber)
                                                  .Operation("ShowAllGift", &ShopController::ShowAllGift)
                                                  .Operation("ShowOneGift", &ShopController::ShowOneGift)
                                                  .Operation("CloseFun", &ShopController::CloseFun);

void ShopController::Open()
{
	if (!WindowController::IsOpen("ShopWin"))
		WindowController::Open(Paths::ShopWin, "CanvasH");
}

void ShopController::Awake()
{
	DataBase::Instance()->IsShowCoinEffect = false;
	MusicFactory::Current()->Play("ShopBell");
	const auto& purses = JsonLoader::Instance().PayItemList;
	for (std::size_t i = 0; i < purses.size(); i++)
		PurseSlot.Make<ShopSlot>({}, ShopItemList)->SetInit(purses[i], i);
	ShopItemList->SetActive(!purses.empty());
	ShowBaskets(false);
}

void ShopController::ShowBaskets(bool all)
{
	showsAll = all;
	Advertisement->SetActive(!DataBase::Instance()->HasPack());
	ShopItemGiftList->DestroyChildren();
	const auto& baskets = JsonLoader::Instance().PayGiftList;
	int offered = 0;
	for (std::size_t place = 0; place < baskets.size(); place++) {
		if (!Packs::IsOffered(baskets[place]))
			continue;
		if (all || offered < showNumber)
			BasketSlot.Make<ShopSlot>({}, ShopItemGiftList)->SetInit(baskets[place], place);
		offered++;
	}
	ShopItemGiftList->SetActive(offered > 0);
	ShowMore->SetActive(offered > showNumber && !all);
	ShowOne->SetActive(offered > showNumber && all);
	// At once, or they would be seen in a heap for a frame.
	ShopItemGiftList->Get<Stack>()->Arrange();
	ShopItemGiftList->Parent()->Get<Stack>()->Arrange();
}

void ShopController::ShowOneGift()
{
	ShowBaskets(false);
	Shelves->SetOffset({});
}

void ShopController::GrantPack(std::string itemid)
{
	if (AdsFactory::current)
		AdsFactory::current->RemoveAds();
	if (handing.IsOver() && !Get<WindowController>()->IsClosing())
		handing = Run(HandOver(std::move(itemid)));
}

Routine ShopController::HandOver(std::string itemid)
{
	const PaymentItem* pack = Packs::Find(itemid);
	if (!pack || !Packs::IsOffered(*pack))
		co_return;
	const CounterHold hold;
	const bool isFirst = !DataBase::Instance()->HasPack();
	const Award award = Packs::Take(*pack);
	// Without a reward no window covers the shelves, so they change in sight.
	if (award.empty() && !isFirst)
		co_return ShowBaskets(showsAll);
	Run(Restock());
	if (isFirst) {
		GiftController* companion = GiftController::Open();
		companion->SetFriendInfo(AwardItem::Companions + Player::ShopFriend);
		co_await companion->Get<WindowController>()->Closing();
	}
	if (const GiftController* gift = GiftController::Show(award))
		co_await gift->Get<WindowController>()->Closed();
}

// What was taken leaves its shelf while nobody sees it.
Routine ShopController::Restock()
{
	co_await Get<WindowController>()->Covered();
	ShowBaskets(showsAll);
}

void ShopController::CloseFun()
{
	if (!DataBase::Instance()->IsShowCoinEffect)
		Get<WindowController>()->Close();
}
