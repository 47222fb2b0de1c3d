#include "engine/ui/ScrollArea.h"

#include "engine/core/World.h"
#include "engine/draw/Layout.h"
#include "engine/ui/Input.h"

#include <algorithm>
#include <cmath>

namespace {

const auto scrollAreaDescription = Describe<ScrollArea, Widget>("ScrollArea")
                                       .Field("Content", &ScrollArea::content)
                                       .Field("Horizontal", &ScrollArea::horizontal)
                                       .Field("Vertical", &ScrollArea::vertical)
                                       .Field("Elastic", &ScrollArea::elastic)
                                       .Field("Coasts", &ScrollArea::coasts)
                                       .Field("PlayerMoves", &ScrollArea::playerMoves)
                                       .MayLack("Content");

// What is left of the speed after a second of coasting, and of the way back after a second beyond an end.
constexpr float CoastRest = 0.135f;
constexpr float SpringRest = 1e-6f;
constexpr float SlowestCoast = 50;
constexpr float WheelStep = 160;
constexpr float WheelSeconds = 0.2f;

// Drawn beyond an end it gives way, the less the further, and never by the whole view.
float GivenWay(float beyond, float view)
{
	return view <= 0 ? 0 : std::copysign((1 - 1 / (std::abs(beyond) * 0.55f / view + 1)) * view, beyond);
}

float Slowed(float speed, float beyond, float seconds)
{
	speed *= std::pow(beyond == 0 ? CoastRest : SpringRest, seconds);
	return std::abs(speed) < SlowestCoast ? 0 : speed;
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
	OnMoved();
}

Vec2 ScrollArea::Range() const
{
	if (!content)
		return {};
	const Vec2 room = Layout::BoxOf(*content).Size() * content->scale - ViewSize();
	return {std::max(room.x, 0.0f), std::max(room.y, 0.0f)};
}

void ScrollArea::ScrollTo(Vec2 offset, float seconds)
{
	StopMoving();
	glideEnd = offset;
	glide = Tween(object)
	            .Each(seconds, [this, from = Offset(), offset](float part) { SetOffset(Mix(from, offset, part)); })
	            .Ease(Ease::OutCubic);
}

void ScrollArea::StopMoving()
{
	speed = {};
	glide.Stop();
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
	StopMoving();
}

void ScrollArea::OnBeginDrag(Vec2 place)
{
	StopMoving();
	dragged = true;
	heldStill = false;
	measuredOffset = Offset();
	Grip(place);
}

void ScrollArea::OnDrag(Vec2 place)
{
	if (!dragged)
		return;
	// A second finger holds everything still; when it has gone the content must not jump to the first.
	if (Input::Count() > 1) {
		heldStill = true;
		return;
	}
	if (heldStill) {
		heldStill = false;
		Grip(place);
		return;
	}
	const Vec2 way = Ground()->ToLocal(place).Flat() - gripPlace;
	const Vec2 offset = gripOffset + Vec2{horizontal ? -way.x : 0, vertical ? way.y : 0};
	const Vec2 beyond = Beyond(offset);
	const Vec2 end = offset - beyond;
	const Vec2 view = ViewSize();
	SetOffset(elastic ? end + Vec2{GivenWay(beyond.x, view.x), GivenWay(beyond.y, view.y)} : end);
}

void ScrollArea::OnEndDrag(Vec2)
{
	dragged = false;
	if (!coasts)
		speed = {};
}

void ScrollArea::OnWheel(float turns)
{
	// A finger that draws it goes first.
	if (dragged)
		return;
	const float way = -turns * WheelStep;
	const Vec2 end = (glide.IsOver() ? Offset() : glideEnd) + (vertical ? Vec2{0, way} : Vec2{way, 0});
	ScrollTo(end - Beyond(end), WheelSeconds);
}

void ScrollArea::Update()
{
	const float seconds = std::min(Time::RealDelta(), 0.1f);
	if (!content || seconds <= 0)
		return;
	if (dragged)
		MeasureSpeed(seconds);
	else
		Coast(seconds);
}

// Of the last few frames, since a finger often rests for one before it lets go.
void ScrollArea::MeasureSpeed(float seconds)
{
	const Vec2 offset = Offset();
	speed = Mix(speed, (offset - measuredOffset) * (1 / seconds), std::min(seconds * 10, 1.0f));
	measuredOffset = offset;
}

void ScrollArea::Coast(float seconds)
{
	const Vec2 beyond = Beyond(Offset());
	if (beyond == Vec2() && speed == Vec2())
		return;
	speed = {Slowed(speed.x, beyond.x, seconds), Slowed(speed.y, beyond.y, seconds)};
	const Vec2 next = Offset() + speed * seconds;
	const Vec2 over = Beyond(next);
	// It springs back, the last bit at once.
	const float kept = elastic && over.Length() >= 0.5f ? std::pow(SpringRest, seconds) : 0;
	SetOffset(next - over * (1 - kept));
	// At the end it comes to rest.
	if (kept == 0 && over != Vec2())
		speed = {};
}

void ScrollArea::OnDisable()
{
	dragged = false;
	StopMoving();
}
