/*
 * Brings out particles and draws them, all from within Draw. Each picture first adds those due
 * since the last one, then drops those whose life is over, and works out the rest from their age
 * alone. A particle's chances are drawn once, in Add. With StaysBehind, particles are kept in
 * world units instead of the object's, and Draw takes them back through the object's present
 * place.
 */
#include "engine/motion/Particles.h"

#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/draw/Painter.h"

#include <algorithm>

namespace {

const auto particlesDescription = Describe<Particles, Graphic>("Particles")
                                      .Field("Count", &Particles::Count)
                                      .Field("Rate", &Particles::Rate)
                                      .Field("Duration", &Particles::Duration)
                                      .Field("Life", &Particles::Life)
                                      .Field("Area", &Particles::Area)
                                      .Field("Ring", &Particles::Ring)
                                      .Field("Direction", &Particles::Direction)
                                      .Field("Spread", &Particles::Spread)
                                      .Field("Speed", &Particles::Speed)
                                      .Field("Gravity", &Particles::Gravity)
                                      .Field("Drag", &Particles::Drag)
                                      .Field("Sprites", &Particles::Sprites)
                                      .Field("Size", &Particles::Size)
                                      .Field("Sizes", &Particles::Sizes)
                                      .Field("Tints", &Particles::Tints)
                                      .Field("Colors", &Particles::Colors)
                                      .Field("Angle", &Particles::Angle)
                                      .Field("Turn", &Particles::Turn)
                                      .Field("Glows", &Particles::Glows)
                                      .Field("StaysBehind", &Particles::StaysBehind);

// From 0 to 1, by a chance of its own: whether somebody looks must not change the game.
float Part()
{
	// Must not be 0: shifts and exclusive-ors would then give 0 for ever.
	static std::uint32_t state = 2463534242;
	state ^= state << 13;
	state ^= state >> 17;
	state ^= state << 5;
	// The upper 24 bits fit a float exactly, so the result stays below 1.
	return static_cast<float>(state >> 8) / 16777216.0f;
}

float Within(Vec2 range)
{
	return Mix(range.x, range.y, Part());
}

std::size_t Choose(std::size_t count)
{
	// The product may round up to the count itself, hence the limit. The count must be at least 1,
	// or count - 1 wraps around.
	return std::min(static_cast<std::size_t>(Part() * static_cast<float>(count)), count - 1);
}

// The value at a part of the life, from evenly spaced ones.
template <class T>
T Along(const std::vector<T>& values, float part)
{
	// For the values 1, 1, 0 at part 0.75 this is 1.5: halfway between the second and the third,
	// so 0.5. The list must not be empty.
	const float at = part * static_cast<float>(values.size() - 1);
	const auto index = static_cast<std::size_t>(at);
	return index + 1 < values.size() ? Mix(values[index], values[index + 1], at - static_cast<float>(index))
	                                 : values.back();
}

Affine PlaceOf(const Object& object)
{
	const Vec2 origin = object.ToWorld({}).Flat();
	return {object.ToWorld({1, 0}).Flat() - origin, object.ToWorld({0, 1}).Flat() - origin, origin};
}

} // namespace

void Particles::OnEnable()
{
	flying.clear();
	begun = next = Time::Clock();
	// Without a last place, the next Emit sends out the burst again.
	lastPlace.reset();
}

void Particles::Add(double born, const Affine& place)
{
	Particle& one = flying.emplace_back();
	one.born = born;
	// Never 0, as Draw divides the age by it.
	one.life = std::max(Within(Life), 0.01f);
	one.from = {(Part() - 0.5f) * Area.x, (Part() - 0.5f) * Area.y};
	float way = Direction + (Part() - 0.5f) * Spread;
	if (Ring > 0) {
		const float side = Part() * 360;
		// Position and way are turned by the same angle, so a Direction of 0 leads straight
		// outwards.
		one.from += Affine::Turn(side)({Ring, 0});
		way += side;
	}
	one.speed = Affine::Turn(way)({Within(Speed), 0});
	one.size = Within(Size);
	one.angle = Within(Angle);
	one.turn = Within(Turn);
	one.sprite = Sprites.empty() ? 0 : Choose(Sprites.size());
	if (!Tints.empty())
		one.tint = Tints[Choose(Tints.size())];
	if (StaysBehind) {
		// Taking away the moved start leaves the speed turned and scaled, but not shifted. This
		// has to come before `from` itself is changed, as it needs the start in the object's
		// units.
		one.speed = place(one.from + one.speed) - place(one.from);
		one.from = place(one.from);
		one.size *= place.right.Length();
	}
}

void Particles::Emit(double now)
{
	const Affine place = StaysBehind ? PlaceOf(*object) : Affine();
	if (!lastPlace) {
		lastPlace = place;
		// Born when the show began, not now: if the first picture comes late, they are already on
		// their way.
		for (int i = 0; i < Count; i++)
			Add(begun, place);
	}
	if (Rate > 0)
		EmitStream(now, place);
	lastPlace = place;
}

void Particles::EmitStream(double now, const Affine& place)
{
	// A stream with a Duration ends there, even if the picture comes later.
	const double end = Duration > 0 ? std::min(now, begun + Duration) : now;
	const double since = next;
	// `next` carries the remainder over to the next picture. At a rate of 10, from 1.0 to 1.25,
	// particles set out at 1.0, 1.1 and 1.2, and 1.3 is left for later.
	for (; next < end; next += 1 / Rate) {
		// Who would be gone by now never needs to come.
		if (next + Life.y < now)
			continue;
		Affine then = place;
		// Spreads the starts along the way the object went since the last picture; otherwise a
		// fast one would leave clumps. Only the origin is mixed, while turn and scale are the
		// present ones. The divisor is above 0, since the loop runs only while `next` lies before
		// `now`.
		then.origin = Mix(lastPlace->origin, place.origin, static_cast<float>((next - since) / (now - since)));
		Add(next, then);
	}
}

Vec2 Particles::PlaceAfter(const Particle& one, float age) const
{
	if (Drag <= 0)
		return one.from + one.speed * age + Vec2{0, Gravity * age * age / 2};
	// Speed falls off towards that of an even fall.
	const float gone = (1 - std::exp(-Drag * age)) / Drag;
	// `gone` is the time that counts for the first speed: at a drag of 5, after 0.5 seconds, about
	// 0.18, and never more than 1 / 5. The fall nears the steady speed Gravity / Drag.
	return one.from + one.speed * gone + Vec2{0, Gravity / Drag * (age - gone)};
}

void Particles::Draw(Painter& painter, const Affine& toPixels, float groupAlpha)
{
	const double now = Time::Clock();
	Emit(now);
	// Goes before the drawing, so that no part of a life runs past its end.
	std::erase_if(flying, [now](const Particle& one) { return now >= one.born + one.life; });
	if (Sprites.empty() || flying.empty())
		return;

	// Undoes the object's present placement, which toPixels contains, so that world places stay
	// put while the object moves.
	const Affine view = StaysBehind ? toPixels * PlaceOf(*object).Inverse() : toPixels;
	const Color over = color.WithAlpha(color.a * alpha * groupAlpha);
	for (const Particle& one : flying) {
		const auto age = static_cast<float>(now - one.born);
		const float part = age / one.life;
		const float size = one.size * (Sizes.empty() ? 1 : Along(Sizes, part));
		const Sprite& sprite = Sprites[one.sprite];
		const Vec2 natural = sprite.Size();
		// A picture without width would also make the height below a division by 0.
		if (size <= 0 || natural.x <= 0)
			continue;
		const Color tint = Colors.empty() ? one.tint : one.tint * Along(Colors, part);
		painter.Draw(sprite, view * Affine::Move(PlaceAfter(one, age)) * Affine::Turn(one.angle + one.turn * age),
		    Box::Around({}, {size, size * natural.y / natural.x}), {.color = tint * over, .glows = Glows});
	}
}
