/*
 * Shows one goal as a picture with a number, a tick and a cross, and plays clips when that number
 * moves. SetCount writes what is left, SetResult writes the part done out of the most. Both keep
 * the remaining amount in Count, which GoalBar compares before and after a refresh to choose
 * between ShowArrival and ShowGrowth.
 */
#include "hud/CollectController.h"

#include "data/text/LocalizedText.h"
#include "engine/core/Describe.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"
#include "hud/GoalPicture.h"

#include <algorithm>

static const auto collectControllerDescription = Describe<CollectController>("CollectController")
                                                     .Field("Icon", &CollectController::Icon)
                                                     .Field("TargetNumber", &CollectController::TargetNumber)
                                                     .Field("How", &CollectController::How)
                                                     .Field("TargetOk", &CollectController::TargetOk)
                                                     .Field("TargetFail", &CollectController::TargetFail)
                                                     .Field("DropEffect", &CollectController::DropEffect)
                                                     .Field("PlayAddEffect", &CollectController::PlayAddEffect)
                                                     .Operation("PlayAni", &CollectController::PlayAni)
                                                     .MayLack("How");

void CollectController::SetObstacleName(std::string_view goal, const LevelDesign& level)
{
	Icon->sprite = GoalPicture(level, goal);
	if (How)
		How->SetKey(GoalHint(level, goal));
}

void CollectController::SetCount(int left)
{
	Count = left;
	// Zero and anything below it count as met, and then the tick stands in for the number.
	const bool met = left < 1;
	TargetNumber->text = met ? "" : std::to_string(left);
	TargetOk->SetActive(met);
	TargetFail->SetActive(false);
}

void CollectController::SetResult(int left, int most)
{
	Count = left;
	// Fires can be more in the end than at the start.
	most = std::max(most, left);
	// Counts up while Count counts down: 3 left of 10 gives "7/10". With 12 left of 10, most has
	// become 12 and the text is "0/12". The inner min holds a negative left at the full number, so
	// -2 of 10 still gives "10/10".
	TargetNumber->text = most < 1 ? "" : std::to_string(std::min(most - left, most)) + "/" + std::to_string(most);
	TargetOk->SetActive(left < 1);
	TargetFail->SetActive(left >= 1);
	// The number stays, so the tick goes where the cross would be.
	TargetOk->position = TargetFail->position;
}

void CollectController::PlayAni()
{
	PlayAddEffect->Play("TargetBigEffectWait");
}

void CollectController::ShowArrival()
{
	PlayAddEffect->Play("TargetBigEffect");
	// An effect still showing from the last arrival has to go off first, since switching on what
	// is already on would not start it again.
	DropEffect->SetActive(false);
	DropEffect->SetActive(true);
}

void CollectController::ShowGrowth()
{
	PlayAddEffect->Play("Growth");
}
