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

static constexpr int FirstPackCompanion = AwardItem::Companions + 3;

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
	Advertisement->SetActive(DataBase::Instance()->firstPay == 0);
	ShopItemGiftList->DestroyChildren();
	const std::vector<const PaymentItem*> baskets = Packs::Load().Baskets();
	const int count = int(baskets.size());
	for (int i = 0; i < (all ? count : std::min(count, showNumber)); i++) {
		const PaymentItem* basket = baskets[std::size_t(i)];
		const auto place = std::size_t(basket - JsonLoader::Instance().PayGiftList.data());
		BasketSlot.Make<ShopSlot>({}, ShopItemGiftList)->SetInit(*basket, place);
	}
	ShopItemGiftList->SetActive(count > 0);
	ShowMore->SetActive(count > showNumber && !all);
	ShowOne->SetActive(count > showNumber && all);
	// Nobody sees them in a heap.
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
	Packs packs = Packs::Load();
	const PaymentItem* pack = Packs::Find(itemid);
	if (!pack || !packs.IsOffered(*pack))
		co_return;
	const CounterHold hold;
	const bool isFirst = DataBase::Instance()->firstPay != 1;
	const Award award = packs.Take(*pack);
	const Ref<GiftController> first = isFirst ? GiftController::Open() : GiftController::Show(award);
	if (isFirst)
		first->SetFriendInfo(FirstPackCompanion);
	co_await Get<WindowController>()->Covered();
	ShowBaskets(showsAll);
	co_await Until([first] { return !first; });
	if (isFirst)
		co_await GiftController::Show(award)->Get<WindowController>()->Closed();
}

void ShopController::CloseFun()
{
	if (!DataBase::Instance()->IsShowCoinEffect)
		Get<WindowController>()->Close();
}
