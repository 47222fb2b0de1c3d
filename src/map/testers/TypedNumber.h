#pragma once

// What a tester has typed. A field that holds no number, or a larger one than anything has, changes nothing.

#include "data/player/Amount.h"
#include "engine/core/Number.h"
#include "engine/ui/InputField.h"

template <class T = int>
std::optional<T> TypedNumber(const InputField& field)
{
	const std::optional<T> number = NumberIn<T>(field.text);
	return number && *number >= -MostOfAnything && *number <= MostOfAnything ? number : std::nullopt;
}

inline std::optional<int> TypedNumber(const InputField& field, int ifEmpty)
{
	return field.text.empty() ? ifEmpty : TypedNumber(field);
}
