#pragma once

// How a component class tells the rest of the game what it is: its name, its fields, its operations. One description,
// in the class's own source file, lets a template set the fields and refer to other objects, lets a button or a
// timeline call the operations, and lets a clip move the numbers:
//
//	static const auto description = Describe<Frog, Block>("Frog")
//		.Field("HitLives", &Frog::HitLives)
//		.Field("Shine", &Frog::Shine)            // a Ref<Object>: "Shine" in the template names a child
//		.Field("Badge", &Frog::Badge).MayLack("Badge")
//		.Operation("Shake", &Frog::Shake);       // none or one argument: bool, int, float or text
//
// A template must name every such part, so that the code need not ask for it; only those that may lack are marked.
//
// Field types are those that a Reader knows: numbers, texts, Vec2, Vec3, Color, described enums, Ref<Object>, Ref<any
// component>, Signal, Template, and vectors, arrays and text-keyed maps of them. A new type gets its own Reader.

#include "engine/core/Signal.h"

#include <bit>

template <class T>
constexpr bool IsRef = false;
template <class T>
constexpr bool IsRef<Ref<T>> = true;

// A Kind keeps a pointer to a member as plain numbers. Only here is it known of what type it was.
template <class T, class Base = Component>
class Describe
{
public:
	explicit Describe(std::string_view name) : kind(KindOf<T>())
	{
		static_assert(std::is_base_of_v<Base, T>);
		if constexpr (!std::is_same_v<T, Base>)
			kind.base = &KindOf<Base>();
		kind.Announce(name);
	}

	template <class Class, class Value>
	Describe& Field(std::string_view name, Value Class::*member)
	{
		constexpr auto address = [](Component& component, std::ptrdiff_t at) -> void* {
			return &(static_cast<T&>(component).*std::bit_cast<Value Class::*>(at));
		};
		kind.AddField(name, {&ValueTypeOf<Value>::type, address, std::bit_cast<std::ptrdiff_t>(member)});
		if constexpr (IsRef<Value>)
			kind.parts.emplace(name);
		return *this;
	}

	template <class... Names>
	Describe& MayLack(Names... names)
	{
		(kind.parts.erase(names), ...);
		return *this;
	}

	template <class Class, class Result, class... Arguments>
	Describe& Operation(std::string_view name, Result (Class::*operation)(Arguments...))
	{
		static_assert(sizeof...(Arguments) <= 1, "an operation takes one argument at most");
		constexpr auto call = [](Component& component, const Argument& argument, const Kind::Operation::Data& data) {
			T& self = static_cast<T&>(component);
			const auto operation = std::bit_cast<Result (Class::*)(Arguments...)>(data);
			if constexpr (std::is_same_v<Result, Routine>)
				self.Run((self.*operation)(argument.As<std::decay_t<Arguments>>()...));
			else
				(self.*operation)(argument.As<std::decay_t<Arguments>>()...);
		};
		kind.AddOperation(name, {call, std::bit_cast<Kind::Operation::Data>(operation)});
		return *this;
	}

	Describe& Rank(int rank)
	{
		kind.rank = rank;
		return *this;
	}

private:
	Kind& kind;
};
