#include "pieces/SEFactory.h"

#include "engine/core/World.h"
#include "engine/motion/ClipPlayer.h"
#include "pieces/Effects.h"

namespace {

const auto sEFactoryDescription = Describe<SEFactory>("SEFactory")
                                      .Field("ParentCell", &SEFactory::ParentCell)
                                      .Field("GetAnimation", &SEFactory::GetAnimation)
                                      .Field("TimeTotal", &SEFactory::TimeTotal)
                                      .Field("AutoDestroy", &SEFactory::AutoDestroy)
                                      .Field("AddToPool", &SEFactory::AddToPool)
                                      .Operation("DestoryByKey", &SEFactory::DestoryByKey)
                                      .Operation("ShakeBomb", &SEFactory::ShakeBomb)
                                      .Operation("ShakeBombOrb", &SEFactory::ShakeBombOrb);
const auto destroyObjSelfDescription =
    Describe<DestroyObjSelf>("DestroyObjSelf").Operation("DestorySelf", &DestroyObjSelf::DestorySelf);

// An animation's last moment is not shown, lest it begins anew.
constexpr float LastMoment = 0.02f;

} // namespace

void SEFactory::Awake()
{
	if (GetAnimation)
		length = GetAnimation->Length();
}

void SEFactory::Update()
{
	TimeElapse += Time::Delta();
	const float limit = length > 0 ? length - LastMoment : TimeTotal;
	if (limit > 0 && TimeElapse > limit)
		DestoryGameObject();
}

void SEFactory::DestoryGameObject()
{
	if (AddToPool)
		return;
	for (const Ref<Object>& one : {ParentCell, Ref<Object>(object)}) {
		if (!one)
			continue;
		if (AutoDestroy)
			one->Destroy();
		else
			one->SetActive(false);
	}
}

void SEFactory::ShakeBomb()
{
	if (IsShown())
		Effects::Shake();
}

void SEFactory::ShakeBombOrb()
{
	if (IsShown())
		Effects::Shake(1, 30, 1, 1);
}
