/*
 * Turns JSON into the values of component fields. Each Reader here checks the JSON's type first
 * and throws through Wrong, which quotes the offending value, rather than convert it silently;
 * vectors and colours given as lists are read number by number with the Reader for float.
 * Assembly::Find resolves a path to an object or throws.
 */
#include "engine/core/Reader.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace {

[[noreturn]] void Wrong(const Json& json, const char* wanted)
{
	throw std::runtime_error("wants " + std::string(wanted) + ", not " + json.dump());
}

template <std::size_t N>
std::array<float, N> ReadNumbers(const Json& json, std::size_t least, float fill)
{
	// Places that the list leaves out keep fill; fewer than least or more than N numbers are
	// refused.
	if (!json.is_array() || json.size() < least || json.size() > N)
		Wrong(json, "a list of numbers");
	std::array<float, N> values;
	values.fill(fill);
	for (std::size_t i = 0; i < json.size(); i++)
		values[i] = Reader<float>::Read(json[i]);
	return values;
}

} // namespace

template struct ValueTypeOf<bool>;
template struct ValueTypeOf<int>;
template struct ValueTypeOf<float>;
template struct ValueTypeOf<std::string>;
template struct ValueTypeOf<Vec2>;
template struct ValueTypeOf<Vec3>;
template struct ValueTypeOf<Color>;
template struct ValueTypeOf<Ref<Object>>;
template struct ValueTypeOf<std::vector<Ref<Object>>>;
template struct ValueTypeOf<std::vector<std::string>>;

Object* Assembly::Find(const std::string& path) const
{
	// A path starts at self, or at root if it has a leading slash. From a child A of root, "../B"
	// steps up to root and then finds B.
	std::string_view rest = path;
	Object* at = self;
	if (rest.starts_with('/')) {
		at = root;
		rest.remove_prefix(1);
	}
	while (at && (rest == ".." || rest.starts_with("../"))) {
		// Climbing above root gives null, which ends in the error below.
		at = at == root ? nullptr : at->Parent();
		// A bare ".." is one sign shorter than "../".
		rest.remove_prefix(std::min<std::size_t>(rest.size(), 3));
	}
	if (at && !rest.empty() && rest != ".")
		at = at->Child(rest);
	if (!at)
		throw std::runtime_error("there is no object \"" + path + "\"");
	return at;
}

void ExpectArray(const Json& json)
{
	if (!json.is_array())
		Wrong(json, "a list");
}

void ExpectObject(const Json& json)
{
	if (!json.is_object())
		Wrong(json, "named values");
}

std::vector<std::reference_wrapper<const Json>> ItemsOf(const Json& array)
{
	ExpectArray(array);
	// These refer into the array and are no copies, so it must outlive the list.
	return {array.begin(), array.end()};
}

std::vector<std::pair<std::string, std::reference_wrapper<const Json>>> MembersOf(const Json& object)
{
	ExpectObject(object);
	std::vector<std::pair<std::string, std::reference_wrapper<const Json>>> members;
	for (const auto& [name, value] : object.items())
		members.emplace_back(name, value);
	return members;
}

bool Reader<bool>::Read(const Json& json)
{
	if (!json.is_boolean())
		Wrong(json, "true or false");
	return json.get<bool>();
}

int Reader<int>::Read(const Json& json)
{
	// This refuses 3.0 too, since the parser keeps it as a floating-point number.
	if (!json.is_number_integer())
		Wrong(json, "a whole number");
	return json.get<int>();
}

float Reader<float>::Read(const Json& json)
{
	if (!json.is_number())
		Wrong(json, "a number");
	return json.get<float>();
}

std::string Reader<std::string>::Read(const Json& json)
{
	if (!json.is_string())
		Wrong(json, "a text");
	return json.get<std::string>();
}

Vec2 Reader<Vec2>::Read(const Json& json)
{
	// A third number is accepted and dropped, so a place written for a Vec3 can be read here as
	// well.
	const auto v = ReadNumbers<3>(json, 2, 0);
	return {v[0], v[1]};
}

Vec3 Reader<Vec3>::Read(const Json& json)
{
	const auto v = ReadNumbers<3>(json, 2, 0);
	return {v[0], v[1], v[2]};
}

std::optional<Color> ColorIn(std::string_view text)
{
	// The digits are checked first because stoi would throw on a wrong one or stop short at it.
	// "#ff8000" gives 1, about 0.502, 0 and an alpha of 1.
	if ((text.size() != 7 && text.size() != 9) || text[0] != '#' ||
	    text.find_first_not_of("0123456789abcdefABCDEF", 1) != text.npos)
		return std::nullopt;
	const auto part = [&text](std::size_t at) {
		return static_cast<float>(std::stoi(std::string(text.substr(at, 2)), nullptr, 16)) / 255;
	};
	return Color{part(1), part(3), part(5), text.size() == 9 ? part(7) : 1};
}

Color Reader<Color>::Read(const Json& json)
{
	if (json.is_string()) {
		if (const auto color = ColorIn(json.get<std::string>()))
			return *color;
		Wrong(json, "a colour");
	}
	// With three numbers alpha stays at 1.
	const auto v = ReadNumbers<4>(json, 3, 1);
	return {v[0], v[1], v[2], v[3]};
}
