/*
 * Turns the held value into the type that an operation asks for. Texts become numbers through
 * NumberOf; int and bool fall back on the float conversion for the kinds they do not treat
 * themselves, so an empty argument ends as 0 or false.
 */
#include "engine/core/Argument.h"

#include "engine/core/Number.h"

#include <array>

template <>
std::string Argument::As<std::string>() const
{
	if (const auto* text = std::get_if<std::string>(&value))
		return *text;
	if (const auto* flag = std::get_if<bool>(&value))
		return *flag ? "true" : "false";
	if (const auto* number = std::get_if<int>(&value))
		return std::to_string(*number);
	// The shortest text that reads back as the same float: 0.1f gives "0.1".
	if (const auto* number = std::get_if<float>(&value)) {
		std::array<char, 32> text;
		return {text.data(), std::to_chars(text.data(), text.data() + text.size(), *number).ptr};
	}
	return {};
}

template <>
float Argument::As<float>() const
{
	if (const auto* number = std::get_if<float>(&value))
		return *number;
	if (const auto* number = std::get_if<int>(&value))
		return static_cast<float>(*number);
	if (const auto* flag = std::get_if<bool>(&value))
		return *flag ? 1.0f : 0.0f;
	if (const auto* text = std::get_if<std::string>(&value))
		return NumberOf<float>(*text);
	return 0;
}

template <>
int Argument::As<int>() const
{
	if (const auto* number = std::get_if<int>(&value))
		return *number;
	if (const auto* text = std::get_if<std::string>(&value))
		return NumberOf<int>(*text);
	// Cuts towards zero: 2.9 gives 2.
	return static_cast<int>(As<float>());
}

template <>
bool Argument::As<bool>() const
{
	if (const auto* text = std::get_if<std::string>(&value))
		return *text == "true" || *text == "1";
	return As<float>() != 0;
}
