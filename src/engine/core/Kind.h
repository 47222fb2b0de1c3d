#pragma once

// What is known of a component class: its name, its fields and its operations. The class itself says it (Describe.h);
// templates, clips and tweens ask.

#include "engine/core/Argument.h"
#include "engine/core/Component.h"

#include <array>
#include <map>
#include <set>
#include <typeinfo>

struct ValueType;

class Kind
{
public:
	// Plain pointers: there are a thousand fields, and every wrapper around one would be compiled a thousand times.
	struct FieldInfo
	{
		const ValueType* type;
		void* (*address)(Component&, std::ptrdiff_t member);
		std::ptrdiff_t member;

		void* In(Component& component) const { return address(component, member); }
		bool Holds(const std::type_info& value) const;
	};
	struct Operation
	{
		using Data = std::array<std::ptrdiff_t, 2>; // room for a pointer to a member function
		void (*call)(Component&, const Argument&, const Data&);
		Data data;
		void operator()(Component& component, const Argument& argument) const { call(component, argument, data); }
	};

	Kind(const char* name, Component* (*make)(), bool updates);
	~Kind();

	std::string name;
	const Kind* base = nullptr;
	// Where its Update stands in the frame: lower ranks come first, then the order of making.
	int rank = 0;
	bool updates;
	Component* (*make)(); // none for a class that only others build on

	// Fields that name an object or a component of the template, and must do so.
	std::set<std::string, std::less<>> parts;

	void AddField(std::string_view field, const FieldInfo& info);
	void AddOperation(std::string_view operation, const Operation& call);
	// Also what its base has.
	const FieldInfo* FindField(std::string_view field) const;
	const Operation* FindOperation(std::string_view operation) const;
	bool Is(const Kind& other) const;

	// From now on it is found by that name.
	void Announce(std::string_view newName);
	static const Kind* Find(std::string_view name);

private:
	std::map<std::string, FieldInfo, std::less<>> fields;
	std::map<std::string, Operation, std::less<>> operations;
};

template <class T>
Kind MakeKind()
{
	Component* (*make)() = nullptr;
	if constexpr (!std::is_abstract_v<T>)
		make = [] { return static_cast<Component*>(new T); };
	return Kind(typeid(T).name(), make, !std::is_same_v<decltype(&T::Update), decltype(&Component::Update)>);
}

template <class T>
Kind& KindOf()
{
	static Kind kind = MakeKind<T>();
	return kind;
}

// Calls an operation by name on the first of the object's components that has it; false if none has.
bool CallOperation(Object& object, std::string_view operation, const Argument& argument = {});
