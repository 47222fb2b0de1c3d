/*
 * Keeps the register of component kinds by name and looks up their fields and operations. Describe
 * fills a Kind and announces it; from then on Find yields it, and lookups go from a class up
 * through its bases. CallOperation builds on this: it tries an object's components in order and
 * runs the first match through World::Guard.
 */
#include "engine/core/Kind.h"

#include "engine/core/Reader.h"
#include "engine/core/World.h"

static std::map<std::string, Kind*, std::less<>>& Kinds()
{
	// Made at first use, because descriptions in other source files announce themselves during
	// static initialisation, in no fixed order between files.
	static std::map<std::string, Kind*, std::less<>> kinds;
	return kinds;
}

bool Kind::FieldInfo::Holds(const std::type_info& value) const
{
	return *type->info == value;
}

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

const Kind::FieldInfo* Kind::FindField(std::string_view field) const
{
	const auto found = fields.find(field);
	if (found != fields.end())
		return &found->second;
	// The class's own entry wins over one of the same name in its base.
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
	// emplace leaves an existing entry alone, so a repeated name is noticed here.
	if (!Kinds().emplace(name, this).second)
		throw std::logic_error("two components are called " + name);
}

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
