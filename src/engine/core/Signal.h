#pragma once

// What a button, a toggle or a clip's end sets off: operations bound in a template, and listeners from code. In a
// template:
//
//	"OnClick": "ShopController.Buy(3)"
//	"OnClick": ["Window:WindowController.Close", "SoundPlayer.Play(GiftGet)"]
//
// The component is looked for on the object itself and then up through its parents; "path:" names another object.
// Without a fixed argument the operation gets the event's own value.

#include "engine/core/Reader.h"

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
extern template struct ValueTypeOf<Signal>;
