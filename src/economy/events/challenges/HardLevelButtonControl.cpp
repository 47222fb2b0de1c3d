/*
 * Shows one level of a challenge as a button and reports a tap on it. Init stores the level and
 * whether it is open, and OpenLevelWin later passes that level to whoever listens to OnOpen, so
 * Init has to come first.
 */
#include "economy/events/challenges/HardLevelButtonControl.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"

static const auto hardLevelButtonControlDescription =
    Describe<HardLevelButtonControl>("HardLevelButtonControl")
        .Field("StarBg", &HardLevelButtonControl::StarBg)
        .Field("StarPic", &HardLevelButtonControl::StarPic)
        .Field("BtnPic", &HardLevelButtonControl::BtnPic)
        .Field("NameText", &HardLevelButtonControl::NameText)
        .Field("OnOpen", &HardLevelButtonControl::OnOpen)
        .Operation("OpenLevelWin", &HardLevelButtonControl::OpenLevelWin);

void HardLevelButtonControl::Init(int level, const std::string& name, int stars, bool open)
{
	levelId = level;
	isOpen = open;
	NameText->text = name;
	StarBg->SetActive(stars > 0);
	// With 2 stars the first two pictures show and the rest are hidden, which also clears what an
	// earlier Init left.
	for (int star = 0; star < std::ssize(StarPic); star++)
		StarPic[std::size_t(star)]->SetActive(star < stars);
}

void HardLevelButtonControl::OpenLevelWin()
{
	// A tap on a locked level ends here without a sign.
	if (isOpen)
		OnOpen.Fire(levelId);
}
