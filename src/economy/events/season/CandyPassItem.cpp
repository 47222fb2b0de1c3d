/*
 * Draws the rows of the pass and handles clicks on their gifts. The scroll list hands a row its
 * index; the row looks up the step, passes it to the gift of each lane and sets its line to full
 * or empty. Season decides the state of a gift and records claims, so the items keep only the step
 * and a companion's id. A row just reached plays BarRun, for as long as ActivityCollectCanGetId in
 * DataBase is set.
 */
#include "economy/events/season/CandyPassItem.h"

#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "economy/events/MapRequests.h"
#include "economy/rewards/GiftController.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"

static const auto candyPassItemDescription = Describe<CandyPassItem>("CandyPassItem")
                                                 .Field("IsVip", &CandyPassItem::IsVip)
                                                 .Field("Icon", &CandyPassItem::Icon)
                                                 .Field("Num", &CandyPassItem::Num)
                                                 .Field("CanGetPic", &CandyPassItem::CanGetPic)
                                                 .Field("GetPic", &CandyPassItem::GetPic)
                                                 .Field("LockPic", &CandyPassItem::LockPic)
                                                 .Field("Guang", &CandyPassItem::Guang)
                                                 .Field("FriendChange", &CandyPassItem::FriendChange)
                                                 .Operation("GetClick", &CandyPassItem::GetClick);
static const auto candyPassItemBarDescription = Describe<CandyPassItemBar>("CandyPassItemBar")
                                                    .Field("text", &CandyPassItemBar::text)
                                                    .Field("Bar", &CandyPassItemBar::Bar)
                                                    .Field("Reached", &CandyPassItemBar::Reached)
                                                    .Field("Item", &CandyPassItemBar::Item)
                                                    .Field("ItemVip", &CandyPassItemBar::ItemVip)
                                                    .Field("Cheer", &CandyPassItemBar::Cheer);

// An empty line is full after about 50 frames.
static constexpr float FillPerFrame = 0.02f;

void CandyPassItem::SetInfo(const ActivityStep& newStep)
{
	step = newStep;
	const Award award = ReadAward(Season::AwardOf(step, Lane()));
	// The extra lane's gift is hidden until that lane is open. A step without an award is hidden
	// too, and the return below keeps `front()` away from an empty list.
	const bool isOpen = !award.empty() && (Lane() == Season::Lane::Free || Season::IsVip());
	object->SetActive(isOpen);
	if (!isOpen)
		return;
	// Several things are shown as one box, without a number and without companion handling, even
	// if a companion is among them. A single thing with a count of 5 shows "x5".
	const bool isBox = award.size() > 1;
	const AwardItem& thing = award.front();
	const bool isFriend = !isBox && thing.IsCompanion();
	// Rows are reused, so the id of an earlier companion has to be cleared.
	FriendId = isFriend ? thing.Companion() : 0;
	Icon->sprite = isBox ? BaseConfig::Instance()->ItemBoxRes.front() : PictureOf(thing.id);
	Num->text = isBox || isFriend ? "" : "x" + std::to_string(thing.count);
	Guang->SetActive(isFriend);
	const bool isClaimed = Season::StateOf(step, Lane()) == Season::State::Claimed;
	FriendChange->SetActive(isFriend && !isClaimed && DataBase::Instance()->IsFriendOpen(FriendId));
	ShowOpen();
}

void CandyPassItem::ShowOpen()
{
	UpdateWithType(Season::StateOf(step, Lane()));
}

void CandyPassItem::UpdateWithType(Season::State state) const
{
	LockPic->SetActive(state == Season::State::Locked);
	CanGetPic->SetActive(state == Season::State::Claimable);
	GetPic->SetActive(state == Season::State::Claimed);
}

void CandyPassItem::GetClick()
{
	// Claim returns true once for a gift, so a second click cannot give it again and falls through
	// to the companion's window. SetInfo comes after the award, so the row is drawn from the new
	// state.
	if (Season::Claim(step, Lane())) {
		GiftController::Give(Season::AwardOf(step, Lane()));
		SetInfo(step);
		EventsChanged.Announce();
	} else if (FriendId != 0 && !WindowController::IsOpen("Gift")) {
		const auto* window = WindowController::Open(Paths::LoadFriendsInfoPopup(0), "CanvasH");
		CallOperation(*window->object, "SetInfo", FriendId);
	}
}

void CandyPassItemBar::ScrollCellIndex(int index)
{
	// A reused row may still be running BarRun for its former step, which would go on to fill the
	// line of the new one.
	StopRoutines();
	Cheer->Play("rest");
	const std::vector<ActivityStep> steps = Season::Steps();
	// The index counts from 0 and must lie below the number of steps, or `at` throws.
	const ActivityStep& step = steps.at(static_cast<std::size_t>(index));
	object->SetName("Cell " + std::to_string(index));
	text->text = std::to_string(index);
	Item->SetInfo(step);
	ItemVip->SetInfo(step);
	const bool reached = Season::IsReached(step);
	Bar->fill = reached ? 1 : 0;
	Reached->SetActive(reached);

	const DataBase& data = *DataBase::Instance();
	// Equality picks out the step reached by the very last shell: with steps at 10 and 12 and 12
	// shells, only the second runs.
	if (data.ActivityCollectCanGetId != 0 && data.GetCollectItemNumByType(step.type1) == step.condition1)
		Run(BarRun());
}

// The last level has just reached this step.
Routine CandyPassItemBar::BarRun()
{
	// Only the pictures change. A click meanwhile still goes by the real state in Season.
	Item->SetLockPic();
	ItemVip->SetLockPic();
	Reached->SetActive(false);
	for (Bar->fill = 0; Bar->fill < 1; Bar->fill += FillPerFrame)
		co_await NextFrame();
	Bar->fill = 1;
	// Cleared only at the end, so a row refilled halfway starts its run again, while a later
	// refill no longer does.
	DataBase::Instance()->ActivityCollectCanGetId = 0;
	Reached->SetActive(true);
	// The state is asked for afresh, so a gift claimed during the run shows as claimed.
	Item->ShowOpen();
	ItemVip->ShowOpen();
	Cheer->Play("reached");
}
