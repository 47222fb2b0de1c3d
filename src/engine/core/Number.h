#pragma once

// A text as a number; nothing if it is not one from its first sign to its last.

#include <charconv>
#include <optional>
#include <string_view>

template <class T = int>
std::optional<T> NumberIn(std::string_view text)
{
	T number{};
	const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
	return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}
