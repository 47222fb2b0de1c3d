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

#include "engine/core/Component.h"

#include <array>
#include <bit>
#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <set>
#include <stdexcept>
#include <typeinfo>
#include <variant>

using Json = nlohmann::ordered_json;

// What a binding hands to an operation.
class Argument
{
public:
	Argument() = default;
	Argument(bool value) : value(value) {}
	Argument(int value) : value(value) {}
	Argument(float value) : value(value) {}
	Argument(std::string value) : value(std::move(value)) {}
	Argument(const char* value) : value(std::string(value)) {}
	bool IsNone() const { return std::holds_alternative<std::monostate>(value); }
	// Numbers and texts stand for each other; a text that is no number is an error.
	template <class T>
	T As() const;

private:
	std::variant<std::monostate, bool, int, float, std::string> value;
};

// An object that is being made from a template: where references look.
struct Assembly
{
	Object* root = nullptr;
	Object* self = nullptr;
	// "Child/Grandchild", "../Neighbour", "." for the object itself, "/Child" from the template's top. Missing is an
	// error.
	Object* Find(const std::string& path) const;
};

// How values of one type come out of a template: said once for all fields of that type.
struct ValueType
{
	const std::type_info* info;
	std::shared_ptr<const void> (*read)(const Json&); // a plan, when the template is read
	void (*build)(const void* plan, void* value, const Assembly&);
};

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
		bool Holds(const std::type_info& value) const { return *type->info == value; }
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
	Component* (*make)();

	// Fields that name an object or a component of the template, and must do so.
	std::set<std::string, std::less<>> parts;

	void AddField(std::string_view field, const FieldInfo& info);
	void AddOperation(std::string_view operation, const Operation& call);
	const FieldInfo* FindField(std::string_view field) const;
	const Operation* FindOperation(std::string_view operation) const;
	bool Is(const Kind& other) const;
	static const Kind* Find(std::string_view name);
	void Announce(std::string_view newName);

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

// What a button, a toggle or a clip's end sets off: operations bound in a template, and listeners from code. In a
// template:
//	"OnClick": "ShopController.Buy(3)"
//	"OnClick": ["Window:WindowController.Close", "SoundPlayer.Play(GiftGet)"]
// The component is looked for on the object itself and then up through its parents; "path:" names another object.
// Without a fixed argument the operation gets the event's own value.
class Signal
{
public:
	struct Binding
	{
		Ref<Component> target;
		const Kind::Operation* operation = nullptr;
		Argument argument;
	};
	std::vector<Binding> bindings;

	void Listen(std::function<void(const Argument&)> listener) { listeners.push_back(std::move(listener)); }
	void Fire(const Argument& value = {}) const;
	bool IsEmpty() const { return bindings.empty() && listeners.empty(); }

private:
	std::vector<std::function<void(const Argument&)>> listeners;
};

// Reader<T> turns JSON into a plan once, when the template is read, and the plan into a value for each object made.
template <class T>
struct Reader;

template <class T>
struct ValueReader
{
	using Plan = T;
	static const T& Build(const T& plan, const Assembly&) { return plan; }
};

// Arrays and objects in JSON, without its header.
std::size_t JsonSize(const Json& json);
const Json& JsonItem(const Json& json, std::size_t index);
const std::string& JsonKey(const Json& json, std::size_t index);
void ExpectArray(const Json& json);
void ExpectObject(const Json& json);

template <>
struct Reader<bool> : ValueReader<bool>
{
	static bool Read(const Json& json);
};
template <>
struct Reader<int> : ValueReader<int>
{
	static int Read(const Json& json);
};
template <>
struct Reader<float> : ValueReader<float>
{
	static float Read(const Json& json);
};
template <>
struct Reader<std::string> : ValueReader<std::string>
{
	static std::string Read(const Json& json);
};
template <>
struct Reader<Vec2> : ValueReader<Vec2>
{
	static Vec2 Read(const Json& json);
};
template <>
struct Reader<Vec3> : ValueReader<Vec3>
{
	static Vec3 Read(const Json& json);
};
// [r, g, b] or [r, g, b, a] from 0 to 1, or "#rrggbb", "#rrggbbaa".
template <>
struct Reader<Color> : ValueReader<Color>
{
	static Color Read(const Json& json);
};

// Names of an enum's values: specialise with a static function Names() that gives them in a std::map.
template <class E>
struct EnumNames;
template <class E>
requires std::is_enum_v<E>
struct Reader<E> : ValueReader<E>
{
	static E Read(const Json& json)
	{
		const std::string name = Reader<std::string>::Read(json);
		const auto& names = EnumNames<E>::Names();
		const auto found = names.find(name);
		if (found == names.end())
			throw std::runtime_error("unknown value \"" + name + "\"");
		return found->second;
	}
};

template <>
struct Reader<Ref<Object>>
{
	using Plan = std::string;
	static Plan Read(const Json& json) { return Reader<std::string>::Read(json); }
	static Ref<Object> Build(const Plan& path, const Assembly& assembly)
	{
		return path.empty() ? nullptr : assembly.Find(path);
	}
};

template <class T>
requires std::is_base_of_v<Component, T>
struct Reader<Ref<T>>
{
	using Plan = std::string;
	static Plan Read(const Json& json) { return Reader<std::string>::Read(json); }
	static Ref<T> Build(const Plan& path, const Assembly& assembly)
	{
		if (path.empty())
			return nullptr;
		if (T* found = assembly.Find(path)->template Get<T>())
			return found;
		throw std::runtime_error("\"" + path + "\" has no " + KindOf<T>().name);
	}
};

template <>
struct Reader<Signal>
{
	struct Call
	{
		std::string path;
		const Kind* kind;
		const Kind::Operation* operation;
		Argument argument;
	};
	using Plan = std::vector<Call>;
	static Plan Read(const Json& json);
	static Signal Build(const Plan& plan, const Assembly& assembly);
};

template <class T>
struct Reader<std::vector<T>>
{
	using Plan = std::vector<typename Reader<T>::Plan>;
	static Plan Read(const Json& json)
	{
		ExpectArray(json);
		Plan plan;
		for (std::size_t i = 0; i < JsonSize(json); i++)
			plan.push_back(Reader<T>::Read(JsonItem(json, i)));
		return plan;
	}
	static std::vector<T> Build(const Plan& plan, const Assembly& assembly)
	{
		std::vector<T> values;
		values.reserve(plan.size());
		for (const auto& item : plan)
			values.push_back(Reader<T>::Build(item, assembly));
		return values;
	}
};

template <class T, std::size_t N>
struct Reader<std::array<T, N>>
{
	using Plan = typename Reader<std::vector<T>>::Plan;
	static Plan Read(const Json& json)
	{
		auto plan = Reader<std::vector<T>>::Read(json);
		if (plan.size() != N)
			throw std::runtime_error("wants " + std::to_string(N) + " values");
		return plan;
	}
	static std::array<T, N> Build(const Plan& plan, const Assembly& assembly)
	{
		std::array<T, N> values;
		for (std::size_t i = 0; i < N; i++)
			values[i] = Reader<T>::Build(plan[i], assembly);
		return values;
	}
};

template <class T>
struct Reader<std::map<std::string, T>>
{
	using Plan = std::map<std::string, typename Reader<T>::Plan>;
	static Plan Read(const Json& json)
	{
		ExpectObject(json);
		Plan plan;
		for (std::size_t i = 0; i < JsonSize(json); i++)
			plan.emplace(JsonKey(json, i), Reader<T>::Read(JsonItem(json, i)));
		return plan;
	}
	static std::map<std::string, T> Build(const Plan& plan, const Assembly& assembly)
	{
		std::map<std::string, T> values;
		for (const auto& [key, item] : plan)
			values.emplace(key, Reader<T>::Build(item, assembly));
		return values;
	}
};

template <class T>
struct ValueTypeOf
{
	using Plan = typename Reader<T>::Plan;
	static std::shared_ptr<const void> Read(const Json& json)
	{
		return std::make_shared<const Plan>(Reader<T>::Read(json));
	}
	static void Build(const void* plan, void* value, const Assembly& assembly)
	{
		*static_cast<T*>(value) = Reader<T>::Build(*static_cast<const Plan*>(plan), assembly);
	}
	static inline const ValueType type = {&typeid(T), Read, Build};
};
// The commonest are compiled once, in Describe.cpp.
extern template struct ValueTypeOf<bool>;
extern template struct ValueTypeOf<int>;
extern template struct ValueTypeOf<float>;
extern template struct ValueTypeOf<std::string>;
extern template struct ValueTypeOf<Vec2>;
extern template struct ValueTypeOf<Vec3>;
extern template struct ValueTypeOf<Color>;
extern template struct ValueTypeOf<Signal>;
extern template struct ValueTypeOf<Ref<Object>>;
extern template struct ValueTypeOf<std::vector<Ref<Object>>>;
extern template struct ValueTypeOf<std::vector<std::string>>;

template <class T>
constexpr bool IsRef = false;
template <class T>
constexpr bool IsRef<Ref<T>> = true;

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
