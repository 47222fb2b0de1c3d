#pragma once

// Puts its shown children one below the other, side by side or in a grid, and becomes as large as they need. It looks
// again when one comes, goes or changes its size; between that, anything may move them. Their scale does not count.

#include "engine/core/Component.h"

#include <optional>
#include <vector>

class Stack : public Component
{
public:
	// How many stand side by side; 0 for all.
	int columns = 1;
	// Between neighbours, and around all of them.
	Vec2 gap;
	Vec2 padding;

	// Now instead of in the next frame.
	void Arrange();
	void OnEnable() override { Arrange(); }
	void Update() override { Arrange(); }

private:
	struct Child
	{
		Ref<Object> object;
		Vec2 size;
		bool operator==(const Child&) const = default;
	};
	std::optional<std::vector<Child>> arranged;
};
