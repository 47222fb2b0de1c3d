/*
 * Turns taps into OnClick and animates the object's scale around restScale, its size while idle.
 * Pressing, releasing and swelling all reckon from restScale, which is read from the object only
 * while IsAtRest holds, so a half-finished movement is not taken for the resting size. Disabling
 * puts that size back if something was still under way.
 */
#include "engine/ui/Button.h"

#include "engine/core/World.h"
#include "engine/draw/SpriteGraphic.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/ScrollArea.h"

namespace {

const auto buttonDescription = Describe<Button, Widget>("Button")
                                   .Field("Interactable", &Button::interactable)
                                   .Field("PressedScale", &Button::pressedScale)
                                   .Field("DisabledSprite", &Button::disabledSprite)
                                   .Field("Delay", &Button::delay)
                                   .Field("OnClick", &Button::OnClick);

constexpr float FirstMoment = 0.25f;
constexpr float PressSeconds = 0.06f;
constexpr float ReturnSeconds = 0.22f;

} // namespace

void Button::Click()
{
	if (!interactable || !enabled || !IsShown())
		return;
	// The conditions above are checked at the tap, not again once the delay has passed.
	if (delay > 0)
		After(delay, [this] { OnClick.Fire(); });
	else
		OnClick.Fire();
}

bool Button::CanBeUsed() const
{
	const auto* area = object->GetInParents<ScrollArea>();
	return Time::Clock() >= shownSince + FirstMoment && !(area && area->IsRolling()) && Widget::CanBeUsed();
}

// Templates and clips may have given it another size since. In the middle of a clip it has none of its own.
void Button::NoteRestScale()
{
	const auto* clips = Get<ClipPlayer>();
	if (IsAtRest() && !(clips && clips->IsPlaying()))
		restScale = object->scale;
}

void Button::Swell(float by)
{
	// Has to come before swelling is set: once that is not 0, IsAtRest is false and the size is no
	// longer read.
	NoteRestScale();
	swelling = by;
	object->scale = restScale + Vec2{by, by};
}

void Button::OnPress(Vec2)
{
	if (!interactable)
		return;
	NoteRestScale();
	squashed = true;
	movement.Stop();
	movement = Tween(object).ScaleTo(restScale * pressedScale, PressSeconds);
}

void Button::OnRelease()
{
	if (!squashed)
		return;
	squashed = false;
	// A quick tap is seen too.
	const float rest = movement.IsOver() ? 0 : PressSeconds;
	movement.Stop();
	// If the press was still shrinking, the shrinking gets a full 0.06 s before the 0.22 s of
	// return; otherwise that step takes 0.
	movement =
	    Tween(object).ScaleTo(restScale * pressedScale, rest).ScaleTo(restScale, ReturnSeconds).Ease(Ease::OutBack);
}

void Button::Update()
{
	auto* shown = disabledSprite.IsEmpty() ? nullptr : Get<SpriteGraphic>();
	if (!shown)
		return;
	// An empty usualSprite means the own picture shows, so it is saved once and not overwritten
	// with the disabled one.
	if (!interactable && !usualSprite) {
		usualSprite = shown->sprite;
		shown->sprite = disabledSprite;
	} else if (interactable && usualSprite) {
		shown->sprite = *usualSprite;
		usualSprite.reset();
	}
}

void Button::OnEnable()
{
	shownSince = Time::Clock();
	NoteRestScale();
	Update();
}

void Button::OnDisable()
{
	if (IsAtRest())
		return;
	movement.Stop();
	object->scale = restScale;
	squashed = false;
	swelling = 0;
}
