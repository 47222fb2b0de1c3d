#pragma once

// How values come out of a template. Reader<T> turns JSON into a plan once, when the template is read, and the plan
// into a value for each object made. A new type of field gets its own Reader.

#include "engine/core/Kind.h"

#include <functional>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <stdexcept>

using Json = nlohmann::ordered_json;

// An object that is being made from a template: where references look.
struct Assembly
{
	Object* root = nullptr;
	Object* self = nullptr;
	// "Child/Grandchild", "../Neighbour", "." for the object itself, "/Child" from the template's top. Missing is an
	// error.
	Object* Find(const std::string& path) const;
};

template <class T>
struct Reader;

// For values that are the same in each object.
template <class T>
struct ValueReader
{
	using Plan = T;
	static const T& Build(const T& plan, const Assembly&) { return plan; }
};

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
// "#rrggbb" or "#rrggbbaa"; nothing if it is neither.
std::optional<Color> ColorIn(std::string_view text);
// Such a text, or [r, g, b] or [r, g, b, a] from 0 to 1.
template <>
struct Reader<Color> : ValueReader<Color>
{
	static Color Read(const Json& json);
};

// The names of an enum's values come from a function beside it: std::map<std::string, E> NamesOf(E).
template <class E>
requires std::is_enum_v<E>
struct Reader<E> : ValueReader<E>
{
	static E Read(const Json& json)
	{
		const std::string name = Reader<std::string>::Read(json);
		const auto& names = NamesOf(E());
		const auto found = names.find(name);
		if (found == names.end())
			throw std::runtime_error("unknown value \"" + name + "\"");
		return found->second;
	}
};

// An object of the template, or its component of this kind.
template <class T>
struct Reader<Ref<T>>
{
	using Plan = std::string;
	static Plan Read(const Json& json) { return Reader<std::string>::Read(json); }
	static Ref<T> Build(const Plan& path, const Assembly& assembly)
	{
		if (path.empty())
			return nullptr;
		Object* object = assembly.Find(path);
		if constexpr (std::is_same_v<T, Object>)
			return object;
		else if (T* found = object->Get<T>())
			return found;
		else
			throw std::runtime_error("\"" + path + "\" has no " + KindOf<T>().name);
	}
};

void ExpectArray(const Json& json);
void ExpectObject(const Json& json);
// The parts of such a value. So a header need not include all of JSON, which takes long to compile.
std::vector<std::reference_wrapper<const Json>> ItemsOf(const Json& array);
std::vector<std::pair<std::string, std::reference_wrapper<const Json>>> MembersOf(const Json& object);

template <class T>
struct Reader<std::vector<T>>
{
	using Plan = std::vector<typename Reader<T>::Plan>;
	static Plan Read(const Json& json)
	{
		Plan plan;
		for (const Json& item : ItemsOf(json))
			plan.push_back(Reader<T>::Read(item));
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
		Plan plan;
		for (const auto& [name, value] : MembersOf(json))
			plan.emplace(name, Reader<T>::Read(value));
		return plan;
	}
	static std::map<std::string, T> Build(const Plan& plan, const Assembly& assembly)
	{
		std::map<std::string, T> values;
		for (const auto& [name, item] : plan)
			values.emplace(name, Reader<T>::Build(item, assembly));
		return values;
	}
};

// A Reader for whoever does not know the type.
struct ValueType
{
	const std::type_info* info;
	std::shared_ptr<const void> (*read)(const Json&); // gives the plan
	void (*build)(const void* plan, void* value, const Assembly&);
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
// The commonest are compiled once, in Reader.cpp.
extern template struct ValueTypeOf<bool>;
extern template struct ValueTypeOf<int>;
extern template struct ValueTypeOf<float>;
extern template struct ValueTypeOf<std::string>;
extern template struct ValueTypeOf<Vec2>;
extern template struct ValueTypeOf<Vec3>;
extern template struct ValueTypeOf<Color>;
extern template struct ValueTypeOf<Ref<Object>>;
extern template struct ValueTypeOf<std::vector<Ref<Object>>>;
extern template struct ValueTypeOf<std::vector<std::string>>;
