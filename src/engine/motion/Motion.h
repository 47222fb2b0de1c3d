#pragma once

// What moves by itself: tweens, clips, shakes. Everything that is on its way stands in one list and is carried on once
// a frame, in the order in which it began, after the components' Update and before the routines that wait. A movement
// and a wait of the same length that begin together end in the same frame, the movement first.

#include "engine/core/Component.h"

#include <array>
#include <functional>

class Movement : public Managed
{
public:
	// Carries it on to that moment of Time::Clock(). False once it is over.
	virtual bool Advance(double now) = 0;

	// Puts it at the end of the list of the present world, which owns it from then on and deletes it once it is over.
	void Begin();
	static void Visit(const std::function<void(Movement&)>& visit);
};

// Lets a component carry on by itself what it moves, for as long as its own `Advance` says so.
template <class Mover>
class MovementOf final : public Movement
{
public:
	explicit MovementOf(Mover* mover) : mover(mover) { Begin(); }
	bool Advance(double now) override { return mover && mover->Advance(now); }

private:
	Ref<Mover> mover;
};

// A number, place or colour that a movement changes: a part of an object's placement, or a described field of one of
// its components. It becomes none when its owner goes, or lives on as something else.
class Property
{
public:
	using Values = std::array<float, 4>;
	enum class What : std::uint8_t
	{
		None,
		Position,
		Place,
		X,
		Y,
		WorldPosition,
		Rotation,
		Scale,
		Number,
		Color
	};

	Property() = default;
	Property(Object& object, What what) : what(what), object(&object) {}
	// "position", "place" (without the depth), "x", "y", "rotation", "scale"; "alpha", "color" and "fill" of whatever
	// the object shows; or a described field of any component: "CanvasGroup.Alpha". None if there is no such thing.
	static Property Find(Object& object, std::string_view name, Component* only = nullptr);

	explicit operator bool() const { return what != What::None && object && (!field || component); }
	Values Read() const;
	void Write(const Values& values) const;

private:
	What what = What::None;
	Ref<Object> object;
	Ref<Component> component;
	void* field = nullptr;
};

// What lies between two states of a property, and exactly `to` at the end of the way.
Property::Values Mix(const Property::Values& from, const Property::Values& to, float part);
