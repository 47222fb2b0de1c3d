/*
 * Finds the floats behind a name and lets movements read and write them through pointers. The
 * object's own placement is tried first, then the fields of its components. Up to four numbers are
 * handled alike, whatever they mean, so a single Mix serves places, scales and colours.
 */
#include "engine/motion/Property.h"

#include "engine/core/Describe.h"

Property Property::Find(Object& object, std::string_view name, Component* only)
{
	Vec3& place = object.position;
	if (name == "position")
		return {object, {&place.x, &place.y, &place.z}};
	if (name == "place")
		return {object, {&place.x, &place.y}};
	if (name == "x")
		return {object, {&place.x}};
	if (name == "y")
		return {object, {&place.y}};
	if (name == "rotation")
		return {object, {&object.rotation}};
	if (name == "scale")
		return {object, {&object.scale.x, &object.scale.y}};
	static const std::map<std::string, std::string, std::less<>> looks = {
	    {"color", "Color"}, {"fill", "Fill"}, {"alpha", "Alpha"}};
	// Short names become field names; any other is looked up as it was given.
	const auto look = looks.find(name);
	return FindField(object, look == looks.end() ? name : look->second, only);
}

Property Property::FindField(Object& object, std::string_view name, const Component* only)
{
	const Kind* kind = nullptr;
	// "CanvasGroup.Alpha" looks for Alpha only in components of the kind CanvasGroup.
	if (const auto dot = name.find('.'); dot != std::string_view::npos) {
		kind = Kind::Find(name.substr(0, dot));
		name = name.substr(dot + 1);
	}
	for (Component* component : object.Components()) {
		// The first component with a fitting field wins. A field of that name that is neither a
		// float nor a Color does not end the search.
		if ((only && component != only) || (kind && !component->GetKind().Is(*kind)))
			continue;
		const Kind::FieldInfo* field = component->GetKind().FindField(name);
		if (!field)
			continue;
		if (field->Holds(typeid(float)))
			return {object, {static_cast<float*>(field->In(*component))}};
		if (field->Holds(typeid(Color))) {
			auto& color = *static_cast<Color*>(field->In(*component));
			return {object, {&color.r, &color.g, &color.b, &color.a}};
		}
	}
	return {};
}

Property::Values Property::Read() const
{
	Values values{};
	for (std::size_t i = 0; i < values.size(); i++)
		if (numbers[i])
			values[i] = *numbers[i];
	return values;
}

void Property::Write(const Values& values) const
{
	// The object is asked before each number, because the pointers lead into it or its components
	// and must not be used once it has gone.
	for (std::size_t i = 0; i < values.size() && object; i++)
		if (numbers[i])
			*numbers[i] = values[i];
}

Property::Values Mix(const Property::Values& from, const Property::Values& to, float part)
{
	// Mixing could miss the target by a rounding error. Parts beyond 1, as Back gives them, are
	// still mixed and overshoot.
	if (part == 1)
		return to;
	Property::Values mixed;
	for (std::size_t i = 0; i < mixed.size(); i++)
		mixed[i] = Mix(from[i], to[i], part);
	return mixed;
}
