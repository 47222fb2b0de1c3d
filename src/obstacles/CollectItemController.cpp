/*
 * Counts a broken object towards its goal when it is disabled, provided MarkBroken was called
 * before.
 */
#include "obstacles/CollectItemController.h"

#include "board/Goals.h"
#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"

static const auto collectItemControllerDescription = Describe<CollectItemController>("CollectItemController")
                                                         .Field("ObstacleName", &CollectItemController::ObstacleName);

void CollectItemController::MarkBroken(const Object& broken)
{
	if (auto* marker = broken.Get<CollectItemController>())
		marker->IsHitDestroy = true;
}

void CollectItemController::OnDisable()
{
	if (!IsHitDestroy)
		return;
	// Cleared first, so that a second disabling cannot count again.
	IsHitDestroy = false;
	// A hidden or dying ancestor means that the object goes along with something larger, which
	// earns nothing.
	for (const Object* at = object->Parent(); at; at = at->Parent())
		if (!at->IsShown() || at->IsDying())
			return;
	if (MainGamePlay::current && MainGamePlay::current->level)
		MainGamePlay::current->goals->Collect(object, ObstacleName);
}
