#pragma once

// A number, place or colour that a movement changes: a part of an object's placement, or a described field of one of
// its components. It becomes none when the object goes, or lives on as something else.

#include "engine/core/Component.h"

#include <array>

class Property
{
public:
	// As many as it has, the rest 0.
	using Values = std::array<float, 4>;

	Property() = default;
	// "position", "place" (without the depth), "x", "y", "rotation", "scale"; "alpha", "color" and "fill" of whatever
	// the object shows; or a described field of any component: "CanvasGroup.Alpha". None if there is no such thing.
	static Property Find(Object& object, std::string_view name, Component* only = nullptr);

	explicit operator bool() const { return object != nullptr; }
	Values Read() const;
	// Changes nothing if it is none.
	void Write(const Values& values) const;

private:
	using Numbers = std::array<float*, 4>;
	Property(Object& object, const Numbers& numbers) : object(&object), numbers(numbers) {}
	static Property FindField(Object& object, std::string_view name, const Component* only);

	Ref<Object> object;
	// Where they stand, in the object or in a component, which lives as long; the rest are null.
	Numbers numbers{};
};

// What lies between two states of a property, and exactly `to` at the end of the way.
Property::Values Mix(const Property::Values& from, const Property::Values& to, float part);
