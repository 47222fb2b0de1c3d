/*
 * One booster in the window before a level, which the player can choose, buy or get as a gift for
 * a streak. Update derives the whole look anew from the stock, the lock and the gift, so a
 * purchase shows without any message. Click changes just the wish in `chosen`, and TakeAlong hands
 * that wish to DataBase when the level starts.
 */
#include "map/start/StartBooster.h"

#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/text/LocalizedText.h"
#include "economy/events/BuffWiningManager.h"
#include "economy/rewards/Award.h"
#include "economy/rewards/StarRewardItemController.h"
#include "economy/shop/ShopItemController.h"
#include "engine/core/Describe.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"

static const auto startBoosterDescription = Describe<StartBooster>("StartBooster")
                                                .Field("Item", &StartBooster::Item)
                                                .Field("Icon", &StartBooster::Icon)
                                                .Field("Amount", &StartBooster::Amount)
                                                .Field("Add", &StartBooster::Add)
                                                .Field("Ok", &StartBooster::Ok)
                                                .Field("Streak", &StartBooster::Streak)
                                                .Field("Hand", &StartBooster::Hand)
                                                .Field("Lock", &StartBooster::Lock)
                                                .Field("LockLevel", &StartBooster::LockLevel)
                                                .Operation("Click", &StartBooster::Click)
                                                .MayLack("Lock", "LockLevel");

bool StartBooster::IsLocked() const
{
	return DataBase::Instance()->openedLevel < Player::BeginBoosterUnlockLevels[Place()];
}

// More moves always help; the other boosters need plain pieces.
bool StartBooster::IsOfUse() const
{
	return Item == ItemId::Item8 || LevelFactory::GetLevel(LevelFactory::LevelToPlay()).BeginsWithPlainPieces();
}

bool StartBooster::IsGiven() const
{
	// Gifts are counted from Item7 upwards: if BoostersFor returns 2, the items at distance 0 and
	// 1 from Item7 are given, and the one at distance 2 is not.
	return Item - ItemId::Item7 < BuffWiningManager::BoostersFor(LevelFactory::LevelToPlay());
}

void StartBooster::Awake()
{
	DataBase& data = *DataBase::Instance();
	const int level = Player::BeginBoosterUnlockLevels[Place()];
	Icon->sprite = PictureOf(Item);
	Icon->Get<RewardTarget>()->Receives = std::to_string(Item);
	if (LockLevel)
		LockLevel->Fill({std::to_string(level)});
	// The hand shows on the very level that unlocks the booster, if there is one in stock. It is
	// decided once, and Update leaves it alone, so that Click can put it away for good.
	Hand->SetActive(data.openedLevel == level && data.OneLevelFailCur == 0 && data.Stock(Item) > 0);
	Update();
	// With a Lock picture a locked booster stays visible behind it; without one it is hidden until
	// its level.
	object->SetActive((Lock || !IsLocked()) && IsOfUse());
}

// One may be bought while the window is open.
void StartBooster::Update()
{
	const int stock = DataBase::Instance()->Stock(Item);
	const bool given = IsGiven();
	const bool mayChoose = !given && !IsLocked();
	Amount->text = std::to_string(stock);
	Icon->object->SetActive(!IsLocked());
	// The amount and the plus sign exclude each other: a stock of 0 shows Add, 1 or more shows
	// Amount. A given or locked booster shows neither.
	Amount->object->SetActive(mayChoose && stock > 0);
	Add->SetActive(mayChoose && stock < 1);
	// A booster chosen while the stock is 0 gets its mark as soon as one has been bought, without
	// a second tap.
	Ok->SetActive(given || (chosen && stock > 0));
	Streak->SetActive(given);
	if (Lock)
		Lock->SetActive(IsLocked());
}

void StartBooster::Click()
{
	if (IsLocked() || IsGiven() || DataBase::WaitLoading())
		return;
	MusicFactory::Current()->ButtonClickChooseItemAudio();
	Hand->SetActive(false);
	if (DataBase::Instance()->Stock(Item) > 0) {
		chosen = !chosen;
	} else {
		chosen = true; // as soon as there is one
		ShopItemController::Offer(Item, object->GetInParents<WindowController>()->ParentCanvasName);
	}
}

void StartBooster::TakeAlong() const
{
	// This writes false as well, so that a choice from an earlier window does not linger. Nothing
	// is taken from the stock here.
	DataBase::Instance()->beginChoose[Place()] = chosen;
}
