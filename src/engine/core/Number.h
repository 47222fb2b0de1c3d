#pragma once

#include <charconv>
#include <optional>
#include <stdexcept>
#include <string>

// A text as a number; nothing if it is not one from its first sign to its last.
template <class T = int>
std::optional<T> NumberIn(std::string_view text)
{
	T number{};
	const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
	return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

// The same for a text that has to be one. Throws std::runtime_error.
template <class T = int>
T NumberOf(std::string_view text)
{
	if (const std::optional<T> number = NumberIn<T>(text))
		return *number;
	throw std::runtime_error("\"" + std::string(text) + "\" is not a number");
}
