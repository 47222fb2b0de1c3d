/*
 * Shows challenges in two ways: a scrolling list with a cell for each, and a single button with a
 * chest and ghosts. Start builds the cells and SetInfo picks one of three looks for each. The
 * single button turns a record into a Box state in BoxOf and draws it in Show, which BoxShow also
 * uses to present a challenge without a record. The list's scroll position is kept in DataBase
 * between two openings.
 */
#include "economy/events/challenges/HardLevelMoreControl.h"

#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "economy/events/challenges/Challenges.h"
#include "engine/draw/Stack.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/ScrollArea.h"

static const auto hardLevelMoreControlDescription = Describe<HardLevelMoreControl>("HardLevelMoreControl")
                                                        .Field("List", &HardLevelMoreControl::List)
                                                        .Field("LevelGrid", &HardLevelMoreControl::LevelGrid)
                                                        .Field("LevelBtnPrefab", &HardLevelMoreControl::LevelBtnPrefab)
                                                        .Field("ProgressText", &HardLevelMoreControl::ProgressText)
                                                        .Operation("CloseWin", &HardLevelMoreControl::CloseWin);
static const auto hardLevelMoreBoxBtnControlDescription =
    Describe<HardLevelMoreBoxBtnControl>("HardLevelMoreBoxBtnControl")
        .Field("id", &HardLevelMoreBoxBtnControl::id)
        .Field("OpenObj", &HardLevelMoreBoxBtnControl::OpenObj)
        .Field("ClosedObj", &HardLevelMoreBoxBtnControl::ClosedObj)
        .Field("PassedObj", &HardLevelMoreBoxBtnControl::PassedObj);
static const auto hardLevelBtnGhostControlDescription =
    Describe<HardLevelBtnGhostControl>("HardLevelBtnGhostControl")
        .Field("GhostPic", &HardLevelBtnGhostControl::GhostPic)
        .Field("BoxTypePic", &HardLevelBtnGhostControl::BoxTypePic)
        .Field("BoxShowEffect", &HardLevelBtnGhostControl::BoxShowEffect)
        .Operation("OpenWin", &HardLevelBtnGhostControl::OpenWin);

void HardLevelMoreControl::Start()
{
	// Each id in this list must have a record, as the result of Find is used at once.
	for (const int challenge : Challenges::GetHardLevelShowId())
		LevelBtnPrefab.Make<HardLevelMoreBoxBtnControl>({}, LevelGrid)->SetInfo(*Challenges::Find(challenge));
	LevelGrid->Get<Stack>()->Arrange();
	// The cells are made and arranged first, so that the old position is applied to a list of full
	// length.
	List->SetOffset({0, DataBase::Instance()->HardLevelListPosY});
	ProgressText->text = Challenges::GetHardLevelPro();
}

void HardLevelMoreControl::CloseWin()
{
	// The position is read before the window closes, while the list is still there.
	DataBase::Instance()->HardLevelListPosY = List->Offset().y;
	Get<WindowController>()->Close();
}

void HardLevelMoreBoxBtnControl::SetInfo(const HardLevel& record) const
{
	const bool unlocked = Challenges::IsUnlocked(record);
	// Stars on the last level are enough, whatever the others have: 3, 2, 0 is still open, unless
	// the chest has been taken.
	const bool passed = record.star.back() > 0 || record.isGet != 0;
	id->text = std::to_string(record.Id);
	ClosedObj->SetActive(!unlocked);
	OpenObj->SetActive(unlocked && !passed);
	PassedObj->SetActive(unlocked && passed);
}

void HardLevelBtnGhostControl::Init(const HardLevel& record)
{
	hasRecord = true;
	Show(BoxOf(record), record.star);
}

HardLevelBtnGhostControl::Box HardLevelBtnGhostControl::BoxOf(const HardLevel& record)
{
	// The order decides: a lock hides whatever was won, and a taken chest is never asked whether
	// it is ready.
	if (DataBase::Instance()->IsOpenHardLevel || !Challenges::IsUnlocked(record))
		return Locked;
	if (record.isGet != 0)
		return Taken;
	return Challenges::IsChestReady(record) ? Ready : InProgress;
}

void HardLevelBtnGhostControl::Show(Box box, const std::array<int, 3>& stars) const
{
	// The value of Box is the index of its picture, so the enum and the array must keep the same
	// order.
	for (std::size_t i = 0; i < BoxTypePic.size(); i++)
		BoxTypePic[i]->SetActive(i == box);
	// A ghost stands for a level without stars: 2, 0, 0 leaves the second and third. A taken or
	// locked chest shows none.
	for (std::size_t i = 0; i < GhostPic.size(); i++)
		GhostPic[i]->SetActive((box == InProgress || box == Ready) && stars[i] == 0);
}

void HardLevelBtnGhostControl::OpenWin()
{
	if (hasRecord)
		MusicFactory::Current()->MenuCloseClickAudio();
}

void HardLevelBtnGhostControl::BoxShow()
{
	// Empty braces mean zero stars everywhere, so all three ghosts appear. hasRecord is left
	// alone, so a click stays silent until Init has run.
	Show(InProgress, {});
	BoxShowEffect->Play("HardlevelBtn_chuxian");
}
