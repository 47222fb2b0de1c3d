/*
 * Fades and scales a part together, and switches it off once it is invisible.
 */
#include "hud/Fade.h"

#include "engine/draw/Canvas.h"
#include "engine/motion/Tween.h"

void Fade(const Ref<Object>& part, bool shown, float size)
{
	constexpr float FadeTime = 0.2f;
	if (!shown && !part->IsActive())
		return;
	auto* group = part->Get<CanvasGroup>();
	if (!group)
		group = part->Add<CanvasGroup>();
	if (!part->IsActive()) {
		group->alpha = 0;
		part->scale = {size, size};
		part->SetActive(true);
	}
	// Otherwise the end of an earlier hiding could still switch off a part that is being shown
	// again.
	Tween::StopAll(part);
	Tween(group).FadeTo(shown ? 1.0f : 0.0f, FadeTime).Then([part, shown] { part->SetActive(shown); });
	Tween(part).ScaleTo(shown ? 1 : size, FadeTime);
}
