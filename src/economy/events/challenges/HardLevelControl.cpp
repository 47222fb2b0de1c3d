#include "economy/events/challenges/HardLevelControl.h"

#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "data/save/GameUtil.h"
#include "data/text/LocalizedText.h"
#include "economy/ads/AdsFactory.h"
#include "economy/events/challenges/Challenges.h"
#include "economy/events/MapRequests.h"
#include "economy/rewards/AwardRow.h"
#include "engine/core/Log.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"

#include <algorithm>

static const auto hardLevelButtonControlDescription =
    Describe<HardLevelButtonControl>("HardLevelButtonControl")
        .Field("StarBg", &HardLevelButtonControl::StarBg)
        .Field("StarPic", &HardLevelButtonControl::StarPic)
        .Field("BtnPic", &HardLevelButtonControl::BtnPic)
        .Field("NameText", &HardLevelButtonControl::NameText)
        .Field("OnOpen", &HardLevelButtonControl::OnOpen)
        .Operation("OpenLevelWin", &HardLevelButtonControl::OpenLevelWin);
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

void HardLevelButtonControl::Init(int level, const std::string& name, int stars, bool open)
{
	levelId = level;
	isOpen = open;
	NameText->text = name;
	StarBg->SetActive(stars > 0);
	for (const Ref<Object>& star : StarPic)
		star->SetActive(stars-- > 0);
}

void HardLevelButtonControl::OpenLevelWin()
{
	if (isOpen)
		OnOpen.Fire(levelId);
}

void HardLevelControl::Init(const HardLevel& record, bool isFirst)
{
	hardLevel = record;
	ShowWindow(true);
	StopRoutines();
	Tween::StopAll(HeadPic);
	for (const Ref<Image>& road : RoadPic)
		Tween::StopAll(road->object);
	id->Fill({record.number});
	GiftItem->Show(ReadAward(record.award));
	CloseItemWin();

	const auto position = static_cast<std::size_t>(Challenges::Position(record));
	std::vector<std::string_view> levels = GameUtil::Split(record.levellist, ':');
	std::vector<std::string_view> names = GameUtil::Split(record.numberb, ':');
	levels.resize(Levels);
	names.resize(Levels);
	for (std::size_t i = 0; i < Levels; i++)
		LevelBtnList[i]->Init(GameUtil::StrToInteger(levels[i], 0), record.number + "-" + std::string(names[i]),
		    record.star[i], i <= position);
	const bool walks = isFirst && position > 0;
	UpdateHeadPos(walks ? position - 1 : position);
	if (walks)
		Run(RoadMove(position - 1));
}

void HardLevelControl::UpdateHeadPos(std::size_t level)
{
	UpdateBtnPic(level);
	HeadPic->position = HeadPicDi->position = LevelBtnList[std::min(level, Levels - 1)]->object->position;
	HeadPicDi->SetActive(true);
	OpenEffect->SetActive(false);
	ShowBox(level == Levels);
	for (std::size_t i = 0; i < Levels; i++) {
		GhostPic[i]->object->SetActive(i >= level);
		GhostPic[i]->Play("float");
		RoadPic[i]->fill = i < level ? 1 : 0;
	}
}

void HardLevelControl::UpdateBtnPic(std::size_t level)
{
	for (std::size_t i = 0; i < Levels; i++)
		LevelBtnList[i]->BtnPic->sprite = LevelBtnRes[i < level ? 0 : i == level ? 1 : 2];
}

void HardLevelControl::ShowBox(bool opened) const
{
	BoxClosed->SetActive(!opened);
	BoxOpened->SetActive(opened);
	BoxShine->SetActive(Challenges::IsChestReady(hardLevel));
}

Routine HardLevelControl::RoadMove(std::size_t index)
{
	const std::size_t next = index + 1;
	if (next < Levels) {
		HeadPicDi->SetActive(false);
		LevelBtnList[index]->BtnPic->sprite = LevelBtnRes.front();
	}
	GhostPic[index]->Play(index == 0 ? "siwang1" : "siwang");
	co_await Seconds(DeadTime[index]);
	if (next < Levels)
		Tween(HeadPic.Get()).MoveTo(LevelBtnList[next]->object->position, WalkTime).Ease(Ease::Linear);
	co_await Tween(RoadPic[index].Get()).FillTo(1, WalkTime).Ease(Ease::Linear);
	UpdateHeadPos(next);
	if (next == Levels) {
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
	if (!Challenges::IsChestReady(hardLevel)) {
		std::string state;
		for (const int stars : hardLevel.star)
			state += std::to_string(stars) + " ";
		return Log::Info("不符合领取条件 " + state + std::to_string(hardLevel.isGet) + " (the chest cannot be taken)");
	}
	Log::Info("手动领取宝箱 (the chest is taken by hand)");
	TakeBox();
}

void HardLevelControl::TakeBox()
{
	hardLevel.isGet = 1;
	Challenges::UpdateHardLevelIsGet(hardLevel.id);
	ShowBox(true);
	MusicFactory::Current()->GiftGetAudio();
}

void HardLevelControl::ShowItemWin()
{
	ItemWin->SetActive(true);
}

void HardLevelControl::CloseItemWin()
{
	ItemWin->SetActive(false);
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
	if (const Ref<Object>& ground = Get<WindowController>()->m_background)
		ground->SetActive(shown);
}
