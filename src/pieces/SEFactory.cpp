/*
 * Measures an effect's age from the moment it is enabled and ends it when its animation or its set
 * time is over. Ending means hiding for an effect that is used again and destroying for any other.
 * The descriptions register the operations by name.
 */
#include "pieces/SEFactory.h"

#include "engine/core/World.h"
#include "engine/motion/ClipPlayer.h"
#include "pieces/Effects.h"

namespace {

const auto sEFactoryDescription = Describe<SEFactory>("SEFactory")
                                      .Field("UsedAgain", &SEFactory::UsedAgain)
                                      .Field("TimeTotal", &SEFactory::TimeTotal)
                                      .Field("GetAnimation", &SEFactory::GetAnimation)
                                      .Field("ParentCell", &SEFactory::ParentCell)
                                      .Operation("DestoryByKey", &SEFactory::DestoryByKey)
                                      .Operation("ShakeBomb", &SEFactory::ShakeBomb)
                                      .Operation("ShakeBombOrb", &SEFactory::ShakeBombOrb)
                                      .MayLack("GetAnimation", "ParentCell");
const auto destroyObjSelfDescription =
    Describe<DestroyObjSelf>("DestroyObjSelf").Operation("DestorySelf", &DestroyObjSelf::DestorySelf);

// An animation's last moment is not shown, lest it begins anew.
constexpr float LastMoment = 0.02f;

} // namespace

void SEFactory::Update()
{
	age += Time::Delta();
	const float length = GetAnimation ? GetAnimation->Length() : 0;
	// The animation's length goes before TimeTotal: a clip of 1 second ends the effect once its
	// age is past 0.98. With neither, end is 0 and Update leaves the effect alone.
	const float end = length > 0 ? length - LastMoment : TimeTotal;
	if (end > 0 && age > end)
		StopEffect();
}

void SEFactory::StopEffect()
{
	// ParentCell may be empty and is then skipped. The effect's own object comes last.
	for (const Ref<Object>& one : {ParentCell, Ref<Object>(object)}) {
		if (one && UsedAgain)
			one->SetActive(false);
		else if (one)
			one->Destroy();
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
