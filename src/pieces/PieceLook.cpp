/*
 * Moves, scales and tints the picture of a piece while its object stays where the rules put it.
 * Offsets are thus relative to the object, and a target place has the object's position subtracted
 * first. Animations that need a known start go through ResetPicture, which also places the
 * picture, or StopPicture, which ends what runs but leaves place and size; others are simply added
 * to what is running. A picture with z at -1 stands in front of its neighbours.
 */
#include "pieces/PieceLook.h"

#include "engine/core/Template.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "pieces/Board.h"
#include "pieces/Colors.h"
#include "pieces/Effects.h"

#include <algorithm>
#include <string>
#include <utility>

// Only the flat offset counts: the picture's z is there for drawing order and would falsify the
// place.
Vec3 PieceLook::SeenAt() const
{
	return object->position + Vec3(Picture->position.Flat());
}

void PieceLook::Wear(std::string_view color, int face, int hitPoints)
{
	// An index that the list lacks, such as -1 for an unknown colour, leaves the sprite as it is.
	const auto pick = [this](const std::vector<Sprite>& sprites, int index) {
		if (index >= 0 && index < static_cast<int>(sprites.size()))
			Face->sprite = sprites[static_cast<std::size_t>(index)];
	};
	pick(ColorFaces, Colors::Index(Colors::Pictures, color));
	pick(Faces, face);
	// Hit points are clamped to the pictures there are: with three of them, 0 shows the first and
	// 5 the last. Without a Wrap this comes last on the face and replaces what was picked above.
	const int most = static_cast<int>(LilipadRes.size());
	if (SpriteRenderer* shown = Wrap ? Wrap : Face; shown && most > 0)
		shown->sprite = LilipadRes[static_cast<std::size_t>(std::clamp(hitPoints, 1, most) - 1)];
}

void PieceLook::ResetPicture(Vec3 way, Vec2 size)
{
	if (!Effects::Shown)
		return;
	// Tweens go first; one still running would overwrite the values set here.
	Tween::StopAll(Picture);
	Picture->position = way;
	Picture->scale = size;
	Picture->rotation = 0;
	Picture->SetActive(true);
}

void PieceLook::StopPicture(bool inFront)
{
	if (!Effects::Shown)
		return;
	Tween::StopAll(Picture);
	Picture->position.z = inFront ? -1.0f : 0.0f;
}

void PieceLook::HidePicture()
{
	if (Effects::Shown)
		Picture->SetActive(false);
}

void PieceLook::SetJewelTipsAni(Vec2 way)
{
	// Lean is a share of the way: a hint to move one cell right shifts the picture by 0.17. Each
	// And() pairs a move with its scaling, so both go out in 0.4 s and return in 0.6 s.
	constexpr float Lean = 0.17f;
	Effects::Move(Picture)
	    .ScaleTo(1.2f, 0.4f)
	    .And()
	    .MoveTo(Vec3(way * Lean), 0.4f)
	    .ScaleTo(1, 0.6f)
	    .And()
	    .MoveTo({}, 0.6f)
	    .Repeat(2);
}

void PieceLook::ShowTouch()
{
	Effects::Move(Picture).ScaleTo(1.12f, 0.06f).ScaleTo(1, 0.16f);
}

void PieceLook::ShowLanding(float strength)
{
	constexpr float Feet = 0.42f; // below its middle
	StopPicture();
	Picture->position = {};
	const Fall& fall = Board().fall;
	const float time = fall.bounceTime;
	// The three parts add up to the whole bounce time. At strength 1 the picture is squashed to
	// 1.2 by 0.76, stretched to 0.92 by 1.1, then back at 1.
	Effects::Move(Picture)
	    .ScaleTo({1 + 0.2f * strength, 1 - 0.24f * strength}, 0.24f * time)
	    .ScaleTo({1 - 0.08f * strength, 1 + 0.1f * strength}, 0.36f * time)
	    .ScaleTo(1, 0.4f * time);
	// The jump sets the height and is added before the correction for the feet, which only
	// subtracts from it. At a height of 0.76 the picture sinks by 0.24 * 0.42, about 0.1.
	Effects::Move(Picture).JumpTo({}, strength * fall.bounceHeight, time).Ease(Ease::InOutCubic);
	// However flat or tall it is meanwhile, its feet stay where they are.
	Effects::Move(Picture).Each(time, [this](float) { Picture->position.y -= (1 - Picture->scale.y) * Feet; });
}

void PieceLook::ShowArrival(float size)
{
	ResetPicture({}, {size, size});
	Effects::Move(Picture).ScaleTo(1.25f, 0.12f).ScaleTo(1, 0.2f).Ease(Ease::OutBack);
}

void PieceLook::ShowGather()
{
	Effects::Move(Picture).ScaleTo(1.15f, 0.1f);
}

void PieceLook::ShowCharge(float seconds)
{
	// The last 0.1 s are taken out of the given time, so seconds has to be more than that: 0.5
	// means 0.4 s of swelling.
	constexpr float DrawBreath = 0.1f;
	Effects::Move(Picture).ScaleTo(1.35f, seconds - DrawBreath).Ease(Ease::InOutSine).ScaleTo(0.75f, DrawBreath);
}

void PieceLook::ShowSlide(Vec3 to, float seconds)
{
	Effects::Move(Picture).MoveTo(to - object->position, seconds).Ease(Ease::InQuad).And().ScaleTo(0.85f, seconds);
}

void PieceLook::ShowSwap(Vec3 to, float seconds, bool inFront)
{
	const Vec3 way = to - object->position;
	StopPicture(inFront); // a hint may still move it
	// The target keeps the z that StopPicture has just set, so the piece in front stays there all
	// the way. The scaling is a tween of its own and runs alongside.
	Effects::Move(Picture)
	    .MoveTo({way.x, way.y, Picture->position.z}, seconds)
	    .Ease(inFront ? Ease::OutBack : Ease::OutQuint);
	Effects::Move(Picture).ScaleTo(inFront ? 1.12f : 0.9f, seconds * 0.5f).ScaleTo(1, seconds * 0.5f);
}

void PieceLook::ShowAt(Vec3 place, float seconds, bool inFront)
{
	// With the piece's own position as the place this brings the picture home; HitLock uses it so
	// to undo a swelling.
	const Vec3 way = place - object->position;
	StopPicture(inFront);
	Effects::Move(Picture)
	    .MoveTo({way.x, way.y, Picture->position.z}, seconds)
	    .Ease(Ease::Linear)
	    .And()
	    .ScaleTo(1, seconds);
}

// It runs on the piece, not on its picture: a swap or a landing would stop it there.
void PieceLook::ShowColorChange(std::string_view color, std::function<void()> change)
{
	constexpr float HalfTime = 0.2f;
	// Static, so that the steps below, which run after this method has returned, can use it
	// without a capture.
	static constexpr Color Grey = {0.5f, 0.5f, 0.5f};
	Effects::Show("change-colour", object->position, color);
	Effects::Move(object)
	    .Each(HalfTime, [this](float part) { Face->color = Mix(Color(), Grey, part); })
	    .Then(std::move(change))
	    .Each(HalfTime, [this](float part) { Face->color = Mix(Grey, Color(), part); });
}

void PieceLook::ShowShrink(float seconds, float turn)
{
	Effects::Move(Picture).ScaleTo(0, seconds).Ease(Ease::InBack).And().TurnBy(turn, seconds).Ease(Ease::InQuad);
}

void PieceLook::ShowGrow(float seconds)
{
	ResetPicture({}, {});
	Effects::Move(Picture).ScaleTo(1, seconds).Ease(Ease::OutBack);
}

void PieceLook::ShowDrop(Vec3 from, Vec2 size)
{
	constexpr float DropTime = 0.2f;
	const Vec3 way = from - object->position;
	// Starts in front of the other pieces and gets back to z 0 only on arrival.
	ResetPicture({way.x, way.y, -1}, size);
	Effects::Move(Picture).MoveTo({}, DropTime).Ease(Ease::InQuad).And().ScaleTo(1, DropTime);
}

void PieceLook::SetJewelShakeAni()
{
	Effects::Move(Picture).Shake(0.4f, 6, {0.1f, 0});
}

void PieceLook::ShowHops(float seconds)
{
	StopPicture(true);
	Effects::Move(Picture).JumpTo({}, 0.3f, seconds, 2).Ease(Ease::Linear);
}

void PieceLook::SetJewelOrbShakeAni()
{
	ShowGather();
	Effects::Move(Picture).Shake(1, 30, {0.06f, 0.06f});
}

void PieceLook::SetJewelVerticalAni()
{
	ShowStretch({0.8f, 1.25f});
}

void PieceLook::SetJewelHorizontalAni()
{
	ShowStretch({1.25f, 0.8f});
}

void PieceLook::ShowStretch(Vec2 size)
{
	Effects::Move(Picture).ScaleTo(size, 0.25f).ScaleTo(1, 0.15f).Ease(Ease::OutBack);
}

void PieceLook::ShowLaser(bool isShow)
{
	constexpr int lift = 200;
	// Asking twice for the same state must change nothing, or the order would be raised or lowered
	// twice and never return to its old value.
	if (isShow == (LaserBar != nullptr))
		return;
	Face->order += isShow ? lift : -lift;
	if (isShow) {
		LaserBar = Template("UI/Play/Jewel/LaserBar").Make(Picture);
	} else {
		LaserBar->Destroy();
		LaserBar = nullptr;
	}
}

void PieceLook::ShowTimeBonus(int seconds)
{
	if (seconds > 0) {
		// Made at the first bonus and kept from then on; 0 only hides it. As a child of the
		// picture it follows all its movements.
		if (!badge) {
			Object* made = Object::Make("TimeBonus", Picture);
			made->position = {0.27f, 0.27f, -0.1f};
			badge = made->Add<SpriteRenderer>();
			badge->layer = Face->layer;
		}
		badge->sprite = Sprite("pieces/time-bonus-" + std::to_string(seconds));
	}
	if (badge)
		badge->object->SetActive(seconds > 0);
}
