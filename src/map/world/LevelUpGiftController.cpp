#include "map/world/LevelUpGiftController.h"

#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "economy/rewards/ActLevelGiftController.h"
#include "economy/rewards/PageGifts.h"
#include "engine/core/Describe.h"
#include "engine/draw/Image.h"
#include "map/world/MapController.h"

#include <algorithm>
#include <cmath>

static const auto levelUpGiftControllerDescription = Describe<LevelUpGiftController>("LevelUpGiftController")
                                                         .Field("Present", &LevelUpGiftController::Present)
                                                         .Field("Wheel", &LevelUpGiftController::Wheel)
                                                         .Field("Taken", &LevelUpGiftController::Taken)
                                                         .Field("Tip", &LevelUpGiftController::Tip)
                                                         .Operation("BtnClick", &LevelUpGiftController::BtnClick)
                                                         .MayLack("Taken");

static constexpr float TipReach = 220; // from the middle of the screen, so that all of the tip is seen

void LevelUpGiftController::SetLevelId(int level, float side)
{
	LevelId = level;
	for (Object* mark : {object, Taken.Get()})
		if (mark)
			mark->position.x = std::copysign(mark->position.x, side);
	Get<Image>()->sprite = PageGifts::BringsTurn(level) ? Wheel : Present;
	Refresh();
}

// While the map is seen, a gift can only be taken.
void LevelUpGiftController::Update()
{
	if (DataBase::Instance()->GetLevelAwardStatistics(LevelId))
		Refresh();
	// The map has been scrolled.
	if (tip && object->Parent()->WorldPosition() != tipPlace)
		tip->Destroy();
}

void LevelUpGiftController::Refresh() const
{
	const bool left = PageGifts::IsLeft(LevelId);
	if (Taken)
		Taken->SetActive(!left && !PageGifts::Of(LevelId).empty());
	object->SetActive(left);
}

void LevelUpGiftController::BtnClick()
{
	if (PageGifts::BringsTurn(LevelId) && PageGifts::IsWaiting(LevelId)) {
		MapController::instance->OpenWindow("LuckySpinPopup");
		return;
	}
	if (tip)
		return;
	auto* shown = WindowController::Open<ActLevelGiftController>(Tip.Path(), "Canvas", true);
	tipPlace = object->Parent()->WorldPosition();
	shown->object->SetWorldPosition(tipPlace);
	shown->object->position.x = std::clamp(shown->object->position.x, -TipReach, TipReach);
	// Automatic players look for it by this name.
	shown->object->SetName("ChallengeLevelAwardShow");
	shown->init(LevelId);
	tip = shown->object;
}

void LevelUpGiftController::OnDisable()
{
	if (tip)
		tip->Destroy();
}
