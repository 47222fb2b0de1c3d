#include "economy/events/weekly/AniUtils.h"

#include "engine/core/Describe.h"
#include "engine/motion/ClipPlayer.h"

static const auto aniUtilsDescription = Describe<AniUtils>("AniUtils");

void AniUtils::PlayAnim(ClipPlayer* anim, const std::string& name, std::function<void()> callBack)
{
	if (anim)
		anim->Play(name);
	if (!callBack)
		return;
	if (!anim)
		return callBack();
	static Ref<AniUtils> instance;
	if (!instance)
		instance = Object::Make("AniUtils")->Add<AniUtils>();
	instance->After(anim->Length(name), std::move(callBack));
}
