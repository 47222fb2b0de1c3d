/*
 * Moves pictures along curves from a place in the world to a target object. Fly takes an idle icon
 * or makes a new one, sets it up at the start, and chains growing, waiting, flying and landing on
 * one tween. While it flies, PlaceInAir and ScaleInAir work from the target as it is at that step,
 * so one that moves is still reached. Landing makes the icon inactive, and that is what frees it
 * for Take.
 */
#include "hud/Flights.h"

#include "engine/core/Describe.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Layout.h"
#include "engine/motion/Tween.h"
#include "hud/Fade.h"

#include <algorithm>
#include <array>
#include <cmath>

// One of many things shrinks to so many cells on the first part of its way, and to DiveSize of that on the last.
static constexpr float SmallSize = 0.55f;
static constexpr float ShrinkPart = 0.25f;
static constexpr float DivePart = 0.2f;
static constexpr float DiveSize = 0.6f;
static constexpr float PixelsPerCell = 256;
static constexpr float GrowingTime = 0.2f;

static const auto flightsDescription =
    Describe<Flights>("Flights").Field("Icon", &Flights::Icon).Field("Bend", &Flights::Bend);

Object* Flights::Take()
{
	const auto idle =
	    std::find_if(icons.begin(), icons.end(), [](const Ref<Object>& icon) { return icon && !icon->IsActive(); });
	// An icon that left through Fade still has alpha 0 and would fly unseen if that were not set
	// back.
	if (idle != icons.end()) {
		(*idle)->SetActive(true);
		(*idle)->Get<CanvasGroup>()->alpha = 1;
		return *idle;
	}
	Object* icon = Icon.Make(object);
	icons.emplace_back(icon);
	return icon;
}

// All that follows is in the units of the sky, the canvas on which things fly.

static float ScaleAtStart(const Flight& flight, float cell)
{
	const float natural = flight.picture.Size().x;
	if (natural <= 0)
		return 1;
	// With a cell of 100 units, a picture 400 wide and a size of 2 cells, the scale is 0.5.
	// Without a size it is 100 / 256, about 0.39.
	return flight.size == Vec2() ? cell / PixelsPerCell : flight.size.x * cell / natural;
}

static Vec2 PlaceInAir(const Flight& flight, const Object& sky, Vec2 from, float side, float part)
{
	const Vec2 to = sky.ToLocal(flight.to->WorldPosition()).Flat();
	const Vec2 way = to - from;
	// The free control point lies 0.4 along the way and is pushed out at a right angle: for a way
	// of (100, 0) and a side of 0.28 it is (40, 28) from the start.
	const Vec2 bend = flight.over ? sky.ToLocal(*flight.over).Flat() : from + way * 0.4f + Vec2{-way.y, way.x} * side;
	return Mix(Mix(from, bend, part), Mix(bend, to, part), part);
}

static float ScaleInAir(const Flight& flight, const Object& sky, float start, float part)
{
	const Vec2 natural = flight.picture.Size();
	const float cell = 1 / sky.WorldScale().x;
	// The first factor is done shrinking at part 0.25; the second stays 1 until part 0.8 and then
	// falls to 0.6, so at part 0.9 it is 0.8.
	if (flight.small)
		return Mix(start, std::min(start, SmallSize * cell / natural.x), std::min(1.0f, part / ShrinkPart)) *
		    Mix(1.0f, DiveSize, std::max(0.0f, 1 - (1 - part) / DivePart));
	const Vec2 room = Layout::BoxOf(*flight.to).Size() * (flight.to->WorldScale().x / sky.WorldScale().x);
	const float longest = std::max(natural.x, natural.y);
	// The longest side is fitted into the shorter side of the target, so the picture stays inside
	// whatever its shape. A target without width counts as one cell.
	const float fits = longest > 0 && room.x > 0 ? std::min(room.x, room.y) / longest : cell / PixelsPerCell;
	const float swell = 1 + 0.25f * std::sin(part * 3.1416f);
	return Mix(start, std::min(start, fits), part) * swell;
}

void Flights::Fly(const Flight& flight)
{
	if (!IsShown() || !flight.to) {
		// Whoever waits for the arrival must hear of it even when nothing can be shown.
		if (flight.arrived)
			flight.arrived();
		return;
	}
	Object* icon = Take();
	icon->Get<Image>()->sprite = flight.picture;
	if (const Object* shadow = icon->Child("Shadow"))
		shadow->Get<Image>()->sprite = flight.picture;
	const float startScale = ScaleAtStart(flight, 1 / object->WorldScale().x);
	icon->SetWorldPosition(flight.from);
	icon->position.z = 0;
	icon->scale = flight.wait > 0 ? Vec2() : Vec2{startScale, startScale};
	icon->SetSiblingIndex(static_cast<int>(object->Children().size()) - 1);

	// Each one bends another way, so that things that leave one place together fan out.
	constexpr std::array<float, 5> bends = {1, -1, 0.3f, -0.5f, 0.7f};
	const float side = Bend * bends[static_cast<std::size_t>(flown++) % bends.size()];
	const auto fly = [icon = Ref<Object>(icon), flight, from = icon->position.Flat(), side, startScale](float part) {
		const Object* sky = icon->Parent();
		if (!flight.to || !sky)
			return;
		icon->position = Vec3(PlaceInAir(flight, *sky, from, side, part));
		icon->scale = Vec2{1, 1} * ScaleInAir(flight, *sky, startScale, part);
	};
	const auto land = [icon = Ref<Object>(icon), fades = flight.fades, arrived = flight.arrived] {
		if (icon && fades)
			Fade(icon, false, icon->scale.x);
		else if (icon)
			icon->SetActive(false);
		if (arrived)
			arrived();
	};
	// The wait is taken out of the flight's seconds, not added, so the landing stays on time: 1
	// second with a wait of 0.5 grows for 0.2, stands for 0.3 and flies for 0.5.
	const float wait = std::min(flight.wait, flight.seconds);
	const float growing = std::min(GrowingTime, wait);
	Tween(icon)
	    .ScaleTo(startScale, growing)
	    .Ease(Ease::OutBack)
	    .Wait(wait - growing)
	    .Each(flight.seconds - wait, fly)
	    .Ease(flight.small || flight.over ? Ease::Linear : Ease::InOutSine)
	    .Then(land);
}
