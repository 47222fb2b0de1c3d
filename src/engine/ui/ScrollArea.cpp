#include "engine/ui/ScrollArea.h"

#include "engine/core/World.h"
#include "engine/draw/Layout.h"
#include "engine/motion/Ease.h"
#include "engine/ui/Input.h"

#include <algorithm>
#include <cmath>

namespace {

const auto scrollAreaDescription = Describe<ScrollArea, Widget>("ScrollArea")
                                       .Field("Content", &ScrollArea::content)
                                       .Field("Horizontal", &ScrollArea::horizontal)
                                       .Field("Vertical", &ScrollArea::vertical)
                                       .Field("Elastic", &ScrollArea::elastic)
                                       .Field("Glides", &ScrollArea::glides)
                                       .Field("PlayerMoves", &ScrollArea::playerMoves)
                                       .Field("OnScroll", &ScrollArea::OnScroll)
                                       .MayLack("Content");

// What is left of the speed after a second of gliding, and of the way back after a second beyond an end.
constexpr float GlideRest = 0.135f;
constexpr float SpringRest = 1e-6f;
constexpr float SlowestGlide = 5;
constexpr float WheelStep = 160;

float Stretched(float beyond, float view)
{
	return view <= 0 ? 0 : std::copysign((1 - 1 / (std::abs(beyond) * 0.55f / view + 1)) * view, beyond);
}

} // namespace

const Object* ScrollArea::Ground() const
{
	return content && content->Parent() ? content->Parent() : object;
}

Vec2 ScrollArea::ViewSize() const
{
	return Layout::BoxOf(*Ground()).Size();
}

Vec2 ScrollArea::Offset() const
{
	if (!content)
		return {};
	const Box view = Layout::BoxOf(*Ground());
	const Box box = Layout::BoxOf(*content);
	const Vec2 at = content->position.Flat();
	return {view.from.x - at.x - box.from.x * content->scale.x, at.y + box.to.y * content->scale.y - view.to.y};
}

void ScrollArea::SetOffset(Vec2 offset)
{
	if (!content)
		return;
	const Box view = Layout::BoxOf(*Ground());
	const Box box = Layout::BoxOf(*content);
	content->position.x = view.from.x - offset.x - box.from.x * content->scale.x;
	content->position.y = view.to.y + offset.y - box.to.y * content->scale.y;
	Notice();
}

void ScrollArea::Notice()
{
	const Vec2 offset = Offset();
	if (offset == lastOffset)
		return;
	lastOffset = offset;
	OnMoved();
	OnScroll.Fire();
}

Vec2 ScrollArea::Range() const
{
	if (!content)
		return {};
	const Vec2 room = Layout::BoxOf(*content).Size() * content->scale - ViewSize();
	return {std::max(room.x, 0.0f), std::max(room.y, 0.0f)};
}

Vec2 ScrollArea::NormalizedPosition() const
{
	const Vec2 range = Range();
	const Vec2 offset = Offset();
	return {range.x > 0 ? offset.x / range.x : 0, range.y > 0 ? 1 - offset.y / range.y : 1};
}

void ScrollArea::SetNormalizedPosition(Vec2 position)
{
	const Vec2 range = Range();
	const Vec2 offset = Offset();
	SetOffset({horizontal ? range.x * position.x : offset.x, vertical ? range.y * (1 - position.y) : offset.y});
}

void ScrollArea::ScrollTo(Vec2 offset, float seconds)
{
	StopMoving();
	if (seconds <= 0) {
		SetOffset(offset);
		return;
	}
	glideFrom = Offset();
	glideTo = offset;
	glideSeconds = seconds;
	glideTime = 0;
}

void ScrollArea::StopMoving()
{
	speed = {};
	glideSeconds = 0;
}

Vec2 ScrollArea::Beyond(Vec2 offset) const
{
	const Vec2 lowest = Lowest();
	const Vec2 range = Range();
	return offset - Vec2{std::clamp(offset.x, lowest.x, range.x), std::clamp(offset.y, lowest.y, range.y)};
}

void ScrollArea::Grip(Vec2 place)
{
	gripPlace = Ground()->ToLocal(place).Flat();
	gripOffset = Offset();
}

void ScrollArea::OnPress(Vec2)
{
	if (playerMoves)
		StopMoving();
}

void ScrollArea::OnBeginDrag(Vec2 place)
{
	fingers = Input::Count();
	dragged = true;
	dragOffset = Offset();
	speed = {};
	Grip(place);
}

void ScrollArea::OnDrag(Vec2 place)
{
	if (!dragged || !playerMoves)
		return;
	// A second finger holds everything still; when it has gone the content must not jump to the first.
	const bool wasAlone = fingers <= 1;
	fingers = Input::Count();
	if (fingers > 1)
		return;
	if (!wasAlone) {
		Grip(place);
		return;
	}
	const Vec2 way = Ground()->ToLocal(place).Flat() - gripPlace;
	Vec2 offset = gripOffset + Vec2{horizontal ? -way.x : 0, vertical ? way.y : 0};
	const Vec2 beyond = Beyond(offset);
	offset = offset - beyond;
	if (elastic) {
		const Vec2 view = ViewSize();
		offset += {Stretched(beyond.x, view.x), Stretched(beyond.y, view.y)};
	}
	SetOffset(offset);
}

void ScrollArea::OnEndDrag(Vec2)
{
	dragged = false;
	if (!glides)
		speed = {};
}

void ScrollArea::OnWheel(float turns)
{
	if (!playerMoves)
		return;
	StopMoving();
	Vec2 offset = Offset() + (vertical ? Vec2{0, -turns * WheelStep} : Vec2{-turns * WheelStep, 0});
	SetOffset(offset - Beyond(offset));
}

void ScrollArea::Update()
{
	const float seconds = std::min(Time::RealDelta(), 0.1f);
	if (!content || seconds <= 0)
		return;
	if (glideSeconds > 0) {
		glideTime += seconds;
		const float part = std::min(glideTime / glideSeconds, 1.0f);
		if (part >= 1)
			glideSeconds = 0;
		SetOffset(Mix(glideFrom, glideTo, Eased(Ease::OutCubic, part)));
	} else if (dragged) {
		// Of the last few frames, since a finger often rests for one before it lets go.
		const Vec2 offset = Offset();
		speed = Mix(speed, (offset - dragOffset) * (1 / seconds), std::min(seconds * 10, 1.0f));
		dragOffset = offset;
	} else {
		Glide(seconds);
	}
	Notice();
}

void ScrollArea::Glide(float seconds)
{
	const Vec2 offset = Offset();
	const Vec2 beyond = Beyond(offset);
	if (beyond == Vec2() && speed == Vec2())
		return;
	const auto slow = [&](float& along, float over) {
		along *= std::pow(over == 0 ? GlideRest : SpringRest, seconds);
		if (std::abs(along) < SlowestGlide)
			along = 0;
	};
	slow(speed.x, beyond.x);
	slow(speed.y, beyond.y);
	Vec2 next = offset + speed * seconds;
	const Vec2 over = Beyond(next);
	if (!elastic) {
		next = next - over;
	} else if (over != Vec2()) {
		const float kept = over.Length() < 0.5f ? 0 : std::pow(SpringRest, seconds);
		next = next - over * (1 - kept);
	}
	SetOffset(next);
}

void ScrollArea::OnDisable()
{
	dragged = false;
	StopMoving();
}
