/*
 * Binds the texts of a template to operations of components and sets them off. Reading a text
 * already settles its kind and operation, so a wrong name fails with the template; building then
 * finds a target component near each new object. Firing runs the bindings first, in the order they
 * were written, and the listeners after them.
 */
#include "engine/core/Signal.h"

#include "engine/core/World.h"

#include <nlohmann/json.hpp>

namespace {

// "path:Component.Operation(argument)", the path and the argument are optional.
Reader<Signal>::Call ReadCall(const std::string& text)
{
	// The argument is cut off first, so a colon or dot inside it separates nothing.
	// "Window:Shop.Buy(3)" loses "(3)", then "Window:", and leaves "Shop.Buy".
	std::string rest = text;
	Reader<Signal>::Call call;
	if (rest.ends_with(')')) {
		const auto open = rest.find('(');
		if (open == std::string::npos)
			throw std::runtime_error("\"" + text + "\" lacks a bracket");
		// "Buy(3)" has 6 characters and its bracket at 3, so one character is taken from 4.
		// "Buy()" gives an empty text; the argument stays none and Fire passes the event's value.
		const std::string argument = rest.substr(open + 1, rest.size() - open - 2);
		if (argument == "true" || argument == "false")
			call.argument = argument == "true";
		else if (!argument.empty())
			call.argument = argument;
		rest.resize(open);
	}
	if (const auto colon = rest.find(':'); colon != std::string::npos) {
		call.path = rest.substr(0, colon);
		rest = rest.substr(colon + 1);
	}
	const auto dot = rest.find('.');
	if (dot == std::string::npos)
		throw std::runtime_error("\"" + text + "\" names no operation: Component.Operation is wanted");
	call.kind = Kind::Find(rest.substr(0, dot));
	if (!call.kind)
		throw std::runtime_error("unknown component \"" + rest.substr(0, dot) + "\"");
	call.operation = call.kind->FindOperation(rest.substr(dot + 1));
	if (!call.operation)
		throw std::runtime_error(call.kind->name + " has no operation \"" + rest.substr(dot + 1) + "\"");
	return call;
}

Component* FindKind(const Object& object, const Kind& kind)
{
	for (Component* component : object.Components())
		if (component->GetKind().Is(kind))
			return component;
	return nullptr;
}

} // namespace

template struct ValueTypeOf<Signal>;

void Signal::Fire(const Argument& value) const
{
	// A listener may change the lists, or remove the object that holds them.
	const std::vector<Binding> bound = bindings;
	const std::vector<std::function<void(const Argument&)>> heard = listeners;
	// The Ref is read just before its call, so a target that an earlier operation removed is
	// skipped.
	for (const Binding& binding : bound)
		if (Component* target = binding.target)
			World::Guard(target->object, "a bound operation",
			    [&] { (*binding.operation)(*target, binding.argument.IsNone() ? value : binding.argument); });
	for (const auto& listener : heard)
		World::Guard(nullptr, "a listener", [&] { listener(value); });
}

Reader<Signal>::Plan Reader<Signal>::Read(const Json& json)
{
	Plan plan;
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
	// With a path, only that object is searched. Without one, the nearest match wins, and the
	// search may climb past the template's root into the parent it is made under.
	for (const Call& call : plan) {
		Component* target = nullptr;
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
