/*
 * Turns JSON into values, and names into components, fields and operations. Announce enters each
 * kind in a shared map; a kind that lacks a field or operation asks its base. A Signal takes two
 * steps: Read parses the calls into a Plan with their kinds and operations already looked up, then
 * Build finds the targets in an Assembly, and Fire calls them later. Input of the wrong form
 * throws std::runtime_error with a sentence that quotes it.
 */
#include "engine/core/Describe.h"

#include "engine/core/Number.h"
#include "engine/core/World.h"

#include <charconv>
#include <nlohmann/json.hpp>

namespace {

// Made at the first call, so it is there even for a kind described by a global of another source
// file that is set up before this one.
std::map<std::string, Kind*, std::less<>>& Kinds()
{
	static std::map<std::string, Kind*, std::less<>> kinds;
	return kinds;
}

template <class T>
T Parse(const std::string& text)
{
	if (const std::optional<T> number = NumberIn<T>(text))
		return *number;
	throw std::runtime_error("\"" + text + "\" is not a number");
}

[[noreturn]] void Wrong(const Json& json, const char* wanted)
{
	throw std::runtime_error("wants " + std::string(wanted) + ", not " + json.dump());
}

// Takes from least to N numbers and puts fill into the places left over: with N 4, least 3 and
// fill 1, [0.5, 0, 0] gives 0.5, 0, 0, 1.
template <std::size_t N>
std::array<float, N> ReadNumbers(const Json& json, std::size_t least, float fill)
{
	if (!json.is_array() || json.size() < least || json.size() > N)
		Wrong(json, "a list of numbers");
	std::array<float, N> values;
	values.fill(fill);
	for (std::size_t i = 0; i < json.size(); i++)
		values[i] = Reader<float>::Read(json[i]);
	return values;
}

// Two digits a part, alpha staying 1 if only six are given: "#FF8000" gives 1, 128/255, 0, 1.
Color ReadHex(const std::string& text)
{
	if (text.size() != 7 && text.size() != 9)
		throw std::runtime_error("\"" + text + "\" is not a colour");
	std::array<float, 4> parts = {1, 1, 1, 1};
	for (std::size_t i = 0; 2 * i + 2 < text.size(); i++) {
		int value = 0;
		const char* from = text.data() + 1 + 2 * i;
		// A pair must be read to its end: "1G" stops after one character and is refused.
		if (std::from_chars(from, from + 2, value, 16).ptr != from + 2)
			throw std::runtime_error("\"" + text + "\" is not a colour");
		parts[i] = static_cast<float>(value) / 255;
	}
	return {parts[0], parts[1], parts[2], parts[3]};
}

// "path:Component.Operation(argument)", the path and the argument are optional.
Reader<Signal>::Call ReadCall(const std::string& text)
{
	// Cut from the end inwards: "Menu:Button.Click(3)" yields the argument "3", then the path
	// "Menu", then the kind Button and its operation Click.
	std::string rest = text;
	Reader<Signal>::Call call;
	if (rest.ends_with(')')) {
		const auto open = rest.find('(');
		if (open == std::string::npos)
			throw std::runtime_error("\"" + text + "\" lacks a bracket");
		const std::string argument = rest.substr(open + 1, rest.size() - open - 2);
		// Only true and false get a type here. A number stays a text, which Argument::As can turn
		// later; empty brackets leave the argument none.
		if (argument == "true" || argument == "false")
			call.argument = argument == "true";
		else if (!argument.empty())
			call.argument = argument;
		rest.resize(open);
	}
	// Sought after the brackets are cut off, so a colon inside the argument is not taken for the
	// end of a path.
	if (const auto colon = rest.find(':'); colon != std::string::npos) {
		call.path = rest.substr(0, colon);
		rest = rest.substr(colon + 1);
	}
	const auto dot = rest.find('.');
	if (dot == std::string::npos)
		throw std::runtime_error("\"" + text + "\" names no operation: Component.Operation is wanted");
	// Looked up while reading, so a misspelt name fails before anything is built. The kind must
	// have been announced by then.
	call.kind = Kind::Find(rest.substr(0, dot));
	if (!call.kind)
		throw std::runtime_error("unknown component \"" + rest.substr(0, dot) + "\"");
	call.operation = call.kind->FindOperation(rest.substr(dot + 1));
	if (!call.operation)
		throw std::runtime_error(call.kind->name + " has no operation \"" + rest.substr(dot + 1) + "\"");
	return call;
}

// The first component whose kind is the asked one or derives from it; null if there is none.
Component* FindKind(const Object& object, const Kind& kind)
{
	for (Component* component : object.Components())
		if (component->GetKind().Is(kind))
			return component;
	return nullptr;
}

} // namespace

template <>
std::string Argument::As<std::string>() const
{
	if (const auto* text = std::get_if<std::string>(&value))
		return *text;
	if (const auto* flag = std::get_if<bool>(&value))
		return *flag ? "true" : "false";
	if (const auto* number = std::get_if<int>(&value))
		return std::to_string(*number);
	if (const auto* number = std::get_if<float>(&value)) {
		std::array<char, 32> text;
		return {text.data(), std::to_chars(text.data(), text.data() + text.size(), *number).ptr};
	}
	return {};
}

template <>
float Argument::As<float>() const
{
	if (const auto* number = std::get_if<float>(&value))
		return *number;
	if (const auto* number = std::get_if<int>(&value))
		return static_cast<float>(*number);
	if (const auto* flag = std::get_if<bool>(&value))
		return *flag ? 1.0f : 0.0f;
	if (const auto* text = std::get_if<std::string>(&value))
		return Parse<float>(*text);
	return 0;
}

template <>
int Argument::As<int>() const
{
	if (const auto* number = std::get_if<int>(&value))
		return *number;
	if (const auto* text = std::get_if<std::string>(&value))
		return Parse<int>(*text);
	// Reached by a float, a flag or nothing. A float is cut towards zero: -1.5 gives -1.
	return static_cast<int>(As<float>());
}

template <>
bool Argument::As<bool>() const
{
	if (const auto* text = std::get_if<std::string>(&value))
		return *text == "true" || *text == "1";
	return As<float>() != 0;
}

// Starts at the root for a leading slash, else at self; an empty path or "." means the start
// itself. Leading ".." steps are taken one by one, and what remains goes to Child in one piece:
// "../Panel/Title" asks the parent for "Panel/Title".
Object* Assembly::Find(const std::string& path) const
{
	Object* at = path.starts_with('/') ? root : self;
	std::string_view rest = path;
	if (rest.starts_with('/'))
		rest.remove_prefix(1);
	while (at && !rest.empty() && rest != ".") {
		if (rest.starts_with("..")) {
			// No step leads above the root; the null ends the loop and brings the error below.
			at = at == root ? nullptr : at->Parent();
			rest.remove_prefix(rest.starts_with("../") ? 3 : 2);
		} else {
			at = at->Child(rest);
			rest = {};
		}
	}
	if (!at)
		throw std::runtime_error("there is no object \"" + path + "\"");
	return at;
}

template struct ValueTypeOf<bool>;
template struct ValueTypeOf<int>;
template struct ValueTypeOf<float>;
template struct ValueTypeOf<std::string>;
template struct ValueTypeOf<Vec2>;
template struct ValueTypeOf<Vec3>;
template struct ValueTypeOf<Color>;
template struct ValueTypeOf<Signal>;
template struct ValueTypeOf<Ref<Object>>;
template struct ValueTypeOf<std::vector<Ref<Object>>>;
template struct ValueTypeOf<std::vector<std::string>>;

Kind::Kind(const char* name, Component* (*make)(), bool updates) : name(name), updates(updates), make(make) {}

Kind::~Kind() = default;

void Kind::AddField(std::string_view field, const FieldInfo& info)
{
	fields[std::string(field)] = info;
}

void Kind::AddOperation(std::string_view operation, const Operation& call)
{
	operations[std::string(operation)] = call;
}

// Its own fields come before those of the base, so a derived kind can describe a name anew.
const Kind::FieldInfo* Kind::FindField(std::string_view field) const
{
	const auto found = fields.find(field);
	if (found != fields.end())
		return &found->second;
	return base ? base->FindField(field) : nullptr;
}

const Kind::Operation* Kind::FindOperation(std::string_view operation) const
{
	const auto found = operations.find(operation);
	if (found != operations.end())
		return &found->second;
	return base ? base->FindOperation(operation) : nullptr;
}

bool Kind::Is(const Kind& other) const
{
	return this == &other || (base && base->Is(other));
}

const Kind* Kind::Find(std::string_view name)
{
	const auto found = Kinds().find(name);
	return found == Kinds().end() ? nullptr : found->second;
}

void Kind::Announce(std::string_view newName)
{
	name = newName;
	// emplace leaves an earlier entry in place, so a second kind of the same name is refused and
	// never replaces the first.
	if (!Kinds().emplace(name, this).second)
		throw std::logic_error("two components are called " + name);
}

// Only the first component that knows the operation is called, even if others know it too. True
// means that one was found.
bool CallOperation(Object& object, std::string_view operation, const Argument& argument)
{
	for (Component* component : object.Components()) {
		if (const Kind::Operation* found = component->GetKind().FindOperation(operation)) {
			World::Guard(&object, std::string(operation).c_str(), [&] { (*found)(*component, argument); });
			return true;
		}
	}
	return false;
}

void Signal::Fire(const Argument& value) const
{
	// A listener may change the lists, or remove the object that holds them.
	const std::vector<Binding> bound = bindings;
	const std::vector<std::function<void(const Argument&)>> heard = listeners;
	// A binding whose target is null by its turn is skipped. An argument of its own wins over the
	// fired value: bound with "3" and fired with 7, the operation gets "3".
	for (const Binding& binding : bound)
		if (Component* target = binding.target)
			World::Guard(target->object, "a bound operation",
			    [&] { (*binding.operation)(*target, binding.argument.IsNone() ? value : binding.argument); });
	// Listeners come after all bindings and get the fired value itself.
	for (const auto& listener : heard)
		World::Guard(nullptr, "a listener", [&] { listener(value); });
}

std::size_t JsonSize(const Json& json)
{
	return json.size();
}

const Json& JsonItem(const Json& json, std::size_t index)
{
	// Items of an object are counted in the order of its iterator, as in JsonKey, so one index
	// gives a key and its value. The index must be below JsonSize.
	return json.is_object() ? std::next(json.begin(), static_cast<std::ptrdiff_t>(index)).value() : json[index];
}

const std::string& JsonKey(const Json& json, std::size_t index)
{
	// For objects only: the iterator of a list has no key and throws.
	return std::next(json.begin(), static_cast<std::ptrdiff_t>(index)).key();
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

bool Reader<bool>::Read(const Json& json)
{
	if (!json.is_boolean())
		Wrong(json, "true or false");
	return json.get<bool>();
}

int Reader<int>::Read(const Json& json)
{
	// 1.0 is no integer to the parser and is refused, while Reader<float> takes 1 as well as 1.0.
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
	// A third number is allowed and dropped: [10, 20, 5] gives 10, 20.
	const auto v = ReadNumbers<3>(json, 2, 0);
	return {v[0], v[1]};
}

Vec3 Reader<Vec3>::Read(const Json& json)
{
	const auto v = ReadNumbers<3>(json, 2, 0);
	return {v[0], v[1], v[2]};
}

Color Reader<Color>::Read(const Json& json)
{
	if (json.is_string())
		return ReadHex(json.get<std::string>());
	// Three numbers are enough; alpha is then 1.
	const auto v = ReadNumbers<4>(json, 3, 1);
	return {v[0], v[1], v[2], v[3]};
}

Reader<Signal>::Plan Reader<Signal>::Read(const Json& json)
{
	Plan plan;
	// A single text counts as a list of one. The order of the list is the order of the calls in
	// Fire.
	if (json.is_array())
		for (const Json& item : json)
			plan.push_back(ReadCall(Reader<std::string>::Read(item)));
	else
		plan.push_back(ReadCall(Reader<std::string>::Read(json)));
	return plan;
}

Signal Reader<Signal>::Build(const Plan& plan, const Assembly& assembly)
{
	Signal signal;
	for (const Call& call : plan) {
		Component* target = nullptr;
		// With a path, that very object must have the component. Without one the search climbs
		// from self through its parents, and the nearest match wins.
		if (!call.path.empty())
			target = FindKind(*assembly.Find(call.path), *call.kind);
		else
			for (const Object* at = assembly.self; at && !target; at = at->Parent())
				target = FindKind(*at, *call.kind);
		if (!target)
			throw std::runtime_error("no " + call.kind->name + " here to bind to");
		signal.bindings.push_back({target, call.operation, call.argument});
	}
	return signal;
}
