/*
 * Draws the window of the daily gifts and gives out today's. getUpdate loads the stored SevenDays,
 * moves that copy on to the present date and hands it to the cells, which derive their look from
 * it. Update writes the countdown and draws again when the stored state no longer agrees with
 * CanGet, as after midnight. A claim is saved first; then a routine grants the award, plays the
 * opening, closes the window and shows what was won. From the claim on, claimed holds back both
 * redraws and further claims.
 */
#include "economy/daily/SevenDayController.h"

#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/save/GameUtil.h"
#include "data/text/LocalizedText.h"
#include "economy/daily/SevenDays.h"
#include "economy/rewards/AwardRow.h"
#include "economy/rewards/GiftController.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "platform/Device.h"

static const auto signInGiftControllerDescription = Describe<SignInGiftController>("SignInGiftController")
                                                        .Field("curDay", &SignInGiftController::curDay)
                                                        .Field("Gift", &SignInGiftController::Gift)
                                                        .Field("FriendId", &SignInGiftController::FriendId)
                                                        .Field("DayText", &SignInGiftController::DayText)
                                                        .Field("Items", &SignInGiftController::Items)
                                                        .Field("Blue", &SignInGiftController::Blue)
                                                        .Field("Gary", &SignInGiftController::Gary)
                                                        .Field("IsGetPic", &SignInGiftController::IsGetPic)
                                                        .Field("BoxObj", &SignInGiftController::BoxObj)
                                                        .Field("GiftObj", &SignInGiftController::GiftObj)
                                                        .Field("PetObj", &SignInGiftController::PetObj);
static const auto sevenDayControllerDescription = Describe<SevenDayController>("SevenDayController")
                                                      .Field("DailyReawrdList", &SevenDayController::DailyReawrdList)
                                                      .Field("GetObj", &SevenDayController::GetObj)
                                                      .Field("GetOkObj", &SevenDayController::GetOkObj)
                                                      .Field("NextTimeText", &SevenDayController::NextTimeText)
                                                      .Field("CleanTime", &SevenDayController::CleanTime)
                                                      .Operation("GetAwardBtn", &SevenDayController::GetAwardBtn);

static constexpr float UnwrapTime = 0.7f;

// A negative FriendId means that nobody comes. The answer depends on what the player has now, so
// it can change once the companion is open.
bool SignInGiftController::BringsFriend() const
{
	return FriendId >= 0 && !DataBase::Instance()->IsFriendOpen(FriendId);
}

Award SignInGiftController::ItemInfo() const
{
	Award award = ReadAward(Gift);
	if (BringsFriend())
		award.push_back({AwardItem::Companions + FriendId, 1});
	return award;
}

// With SevenDayId 4 not yet taken, days 1 to 3 are past and taken, 4 is due, and 5 to 7 are
// neither. Once 4 is taken it is not past, so it gets neither Blue nor Gary, only the opened box.
void SignInGiftController::getUpdate(const SevenDays& days) const
{
	const bool past = curDay < days.SevenDayId;
	const bool taken = past || (curDay == days.SevenDayId && days.SevenDayIsGet);
	const bool due = curDay == days.SevenDayId && !taken;
	DayText->Fill({std::to_string(curDay)});
	// Lists only what Gift says; the companion, which ItemInfo adds to the award, is seen through
	// PetObj instead.
	Items->Show(ReadAward(Gift));
	Blue->SetActive(due);
	Gary->SetActive(past);
	IsGetPic->SetActive(taken);
	GiftObj->SetActive(taken);
	BoxObj->object->SetActive(!taken);
	if (due)
		BoxObj->Play("Waiting");
	PetObj->SetActive(BringsFriend());
	if (BringsFriend())
		PetObj->Get<Image>()->sprite = PictureOf(AwardItem::Companions + FriendId);
}

void SevenDayController::getUpdate()
{
	const DateTime now = Device::Get().calendar.Now();
	SevenDays days = SevenDays::Load();
	// Changes only this copy and saves nothing. Claim makes the same step for itself, so the day
	// marked as due is the one that it gives.
	days.Advance(now);
	CanGet = days.CanGet(now);
	GetObj->SetActive(CanGet);
	GetOkObj->SetActive(!CanGet);
	for (const Ref<SignInGiftController>& day : DailyReawrdList)
		day->getUpdate(days);
}

void SevenDayController::Update()
{
	NextTimeText->text = GameUtil::HoursText(GameUtil::SecondsLeftToday());
	if (CleanTime)
		SevenDays().Save();
	// Compared in each frame, so a window left open over midnight offers the next gift by itself.
	const bool isOutdated = CleanTime || CanGet != SevenDays::Load().CanGet(Device::Get().calendar.Now());
	CleanTime = false;
	// After a claim the stored state differs from CanGet, so without claimed the cells would be
	// drawn again in the midst of the opening.
	if (isOutdated && !claimed)
		getUpdate();
}

void SevenDayController::GetAwardBtn()
{
	SevenDays days = SevenDays::Load();
	// Claim stands last because it changes days; the tests before it must have passed.
	if (claimed || WindowController::IsOpen("StarAward_1") || !days.Claim(Device::Get().calendar.Now()))
		return;
	// Saved before the routine starts, so a restart during the opening finds the day taken.
	days.Save();
	claimed = true;
	// Claim may have moved the number on: a stored day 3 that was taken yesterday gives 4 here.
	Run(GetAward(days.SevenDayId));
}

Routine SevenDayController::GetAward(int day)
{
	const CounterHold hold;
	// Days count from 1 and the list from 0, so the cells must stand in the order of their days.
	// If the list is too short, at throws.
	const SignInGiftController& cell = *DailyReawrdList.at(std::size_t(day - 1));
	// ItemInfo is read before the grant, while BringsFriend still tells whether the companion is
	// new. The result is kept for the window that follows the wait.
	const Award award = GrantAward(cell.ItemInfo());
	Get<WindowController>()->StayOpen(UnwrapTime);
	GetObj->SetActive(false);
	cell.BoxObj->Play("GiftBoxGet");
	// The companion grows for 0.35 seconds, half of the time before the window closes.
	Tween(cell.PetObj.Get()).ScaleTo(1.4f, UnwrapTime / 2).Ease(Ease::OutBack);
	MusicFactory::Current()->Play("DailyGift");
	co_await Seconds(UnwrapTime);
	Get<WindowController>()->Close();
	GiftController::Show(award);
}
