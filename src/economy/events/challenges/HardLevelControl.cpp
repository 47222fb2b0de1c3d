/*
 * Draws one challenge's window from its record and plays the step that follows a won level. Init
 * keeps a copy of the record and either draws the present state at once or draws the state one win
 * earlier and runs RoadMove, which ends in that same present state through UpdateHeadPos. The
 * road, the ghosts and the buttons follow from a single number, the count of beaten levels, from 0
 * to Levels. The chest is taken in TakeBox, which RoadMove reaches after the last level and
 * GetGiftBtn reaches by hand.
 */
#include "economy/events/challenges/HardLevelControl.h"

#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "data/save/GameUtil.h"
#include "data/text/LocalizedText.h"
#include "economy/ads/AdsFactory.h"
#include "economy/events/challenges/Challenges.h"
#include "economy/events/challenges/HardLevelButtonControl.h"
#include "economy/events/MapRequests.h"
#include "economy/rewards/AwardRow.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/draw/Image.h"
#include "engine/motion/ClipPlayer.h"

#include <algorithm>

static const auto hardLevelControlDescription = Describe<HardLevelControl>("HardLevelControl")
                                                    .Field("DeadTime", &HardLevelControl::DeadTime)
                                                    .Field("RoadPic", &HardLevelControl::RoadPic)
                                                    .Field("GhostPic", &HardLevelControl::GhostPic)
                                                    .Field("LevelBtnList", &HardLevelControl::LevelBtnList)
                                                    .Field("LevelBtnRes", &HardLevelControl::LevelBtnRes)
                                                    .Field("BoxClosed", &HardLevelControl::BoxClosed)
                                                    .Field("BoxOpened", &HardLevelControl::BoxOpened)
                                                    .Field("BoxShine", &HardLevelControl::BoxShine)
                                                    .Field("HeadPic", &HardLevelControl::HeadPic)
                                                    .Field("HeadPicDi", &HardLevelControl::HeadPicDi)
                                                    .Field("OpenEffect", &HardLevelControl::OpenEffect)
                                                    .Field("id", &HardLevelControl::id)
                                                    .Field("ItemWin", &HardLevelControl::ItemWin)
                                                    .Field("GiftItem", &HardLevelControl::GiftItem)
                                                    .Operation("GetGiftBtn", &HardLevelControl::GetGiftBtn)
                                                    .Operation("ShowItemWin", &HardLevelControl::ShowItemWin)
                                                    .Operation("CloseItemWin", &HardLevelControl::CloseItemWin)
                                                    .Operation("CloseWin", &HardLevelControl::CloseWin);

static constexpr float WalkTime = 1;
static constexpr float OpensAfter = 0.5f;

void HardLevelControl::Init(const HardLevel& record, bool isFirst)
{
	// The window is reused, so a step still playing from an earlier showing would go on moving the
	// head and filling the road over the new state.
	StopRoutines();
	Tween::StopAll(HeadPic);
	for (const Ref<Image>& road : RoadPic)
		Tween::StopAll(road->object);
	// ShowBox reads this copy, so it must be in place before UpdateHeadPos runs below.
	hardLevel = record;
	ShowWindow(true);
	CloseItemWin();
	id->Fill({record.Number});
	GiftItem->Show(ReadAward(record.Award));

	const auto beaten = static_cast<std::size_t>(Challenges::Position(record));
	std::vector<std::string_view> levels = GameUtil::Split(record.LevelList, ':');
	std::vector<std::string_view> names = GameUtil::Split(record.NumberB, ':');
	// Lists that are too short gain empty entries and longer ones are cut, so the loop can index
	// each level.
	levels.resize(Levels);
	names.resize(Levels);
	// The count of beaten levels is also the index of the current one, hence `<=`: with 1 beaten,
	// buttons 0 and 1 are open and button 2 is not.
	for (std::size_t i = 0; i < Levels; i++)
		LevelBtnList[i]->Init(GameUtil::StrToInteger(levels[i], 0), record.Number + "-" + std::string(names[i]),
		    record.star[i], i <= beaten);
	// With 2 beaten, the window first looks as it did with 1, and RoadMove(1) plays the way to 2.
	// The test for zero matters because the count is unsigned and `beaten - 1` would wrap.
	if (isFirst && beaten > 0) {
		UpdateHeadPos(beaten - 1);
		Run(RoadMove(beaten - 1));
	} else {
		UpdateHeadPos(beaten);
	}
}

void HardLevelControl::UpdateHeadPos(std::size_t beaten)
{
	// When all 3 are beaten there is no next button, so the head stays at index 2, the last one.
	const std::size_t current = std::min(beaten, Levels - 1);
	HeadPic->position = HeadPicDi->position = LevelBtnList[current]->object->position;
	HeadPicDi->SetActive(true);
	OpenEffect->SetActive(false);
	ShowBox(beaten == Levels);
	UpdateBtnPic(beaten);
}

// With 1 beaten, button 0 has the beaten picture, a full road and no ghost; button 1 is current
// and button 2 locked, both with ghosts.
void HardLevelControl::UpdateBtnPic(std::size_t beaten)
{
	const auto& [beatenPic, currentPic, lockedPic] = LevelBtnRes;
	for (std::size_t i = 0; i < Levels; i++) {
		const bool isBeaten = i < beaten;
		LevelBtnList[i]->BtnPic->sprite = isBeaten ? beatenPic : lockedPic;
		GhostPic[i]->object->SetActive(!isBeaten);
		GhostPic[i]->Play("float");
		RoadPic[i]->fill = isBeaten ? 1 : 0;
	}
	// The loop gave the current level the locked picture, which is replaced here. When all are
	// beaten no level is current, and the index would be past the end.
	if (beaten < Levels)
		LevelBtnList[beaten]->BtnPic->sprite = currentPic;
}

void HardLevelControl::ShowBox(bool opened) const
{
	BoxClosed->SetActive(!opened);
	BoxOpened->SetActive(opened);
	BoxShine->SetActive(Challenges::IsChestReady(hardLevel));
}

Routine HardLevelControl::RoadMove(std::size_t level)
{
	// `level` is an index, so the one after it is also the number of levels now beaten.
	const std::size_t next = level + 1;
	const bool isLast = next == Levels;
	if (!isLast) {
		// The head is about to leave, so what lies beneath it is hidden until UpdateHeadPos shows
		// it at the new place.
		HeadPicDi->SetActive(false);
		LevelBtnList[level]->BtnPic->sprite = LevelBtnRes.front();
	}
	GhostPic[level]->Play(level == 0 ? "siwang1" : "siwang");
	co_await Seconds(DeadTime[level]);
	// This is not awaited: the head walks while the road fills, and both are linear over WalkTime,
	// so they arrive together.
	if (!isLast)
		Tween(HeadPic.Get()).MoveTo(LevelBtnList[next]->object->position, WalkTime).Ease(Ease::Linear);
	co_await Tween(RoadPic[level].Get()).FillTo(1, WalkTime).Ease(Ease::Linear);
	// This also switches OpenEffect off, so the effect may only be started after it.
	UpdateHeadPos(next);
	if (isLast) {
		TakeBox();
		co_return;
	}
	OpenEffect->position = HeadPicDi->position;
	OpenEffect->SetActive(true);
	co_await Seconds(OpensAfter);
	LevelBtnList[next]->OpenLevelWin();
}

void HardLevelControl::GetGiftBtn()
{
	if (Challenges::IsChestReady(hardLevel)) {
		Log::Info("手动领取宝箱 (the chest is taken by hand)");
		return TakeBox();
	}
	// Stars of 3, 1 and 0 with the chest not taken are logged as "3 1 0 0"; the last number is
	// isGet.
	std::string state;
	for (const int stars : hardLevel.star)
		state += std::to_string(stars) + " ";
	Log::Info("不符合领取条件 " + state + std::to_string(hardLevel.isGet) + " (the chest cannot be taken)");
}

void HardLevelControl::TakeBox()
{
	// The copy and the saved record are both marked, and before ShowBox, which asks Challenges
	// about the copy to decide on the shine.
	hardLevel.isGet = 1;
	Challenges::UpdateHardLevelIsGet(hardLevel.Id);
	ShowBox(true);
	MusicFactory::Current()->GiftGetAudio();
}

void HardLevelControl::CloseWin()
{
	MusicFactory::Current()->MenuCloseClickAudio();
	ShowWindow(false);
	EventsChanged.Announce();
	AdsFactory::ShowBannerIfAllowed();
}

void HardLevelControl::ShowWindow(bool shown) const
{
	object->SetActive(shown);
	// The window is hidden and not closed, so the shared background has to be switched along with
	// it here.
	if (const Ref<Object>& ground = Get<WindowController>()->m_background)
		ground->SetActive(shown);
}
