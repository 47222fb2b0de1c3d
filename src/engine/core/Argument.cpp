#include "engine/core/Argument.h"

#include "engine/core/Number.h"

#include <array>
#include <stdexcept>

template <class T>
static T Parse(const std::string& text)
{
	if (const std::optional<T> number = NumberIn<T>(text))
		return *number;
	throw std::runtime_error("\"" + text + "\" is not a number");
}

template <>
std::string Argument::As<std::string>() const
{
	if (const auto* text = std::get_if<std::string>(&value))
		return *text;
	if (const auto* flag = std::get_if<bool>(&value))
		return *flag ? "true" : "false";
	if (const auto* number = std::get_if<int>(&value))
		return std::to_string(*number);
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
		return Parse<float>(*text);
	return 0;
}

template <>
int Argument::As<int>() const
{
	if (const auto* number = std::get_if<int>(&value))
		return *number;
	if (const auto* text = std::get_if<std::string>(&value))
		return Parse<int>(*text);
	return static_cast<int>(As<float>());
}

template <>
bool Argument::As<bool>() const
{
	if (const auto* text = std::get_if<std::string>(&value))
		return *text == "true" || *text == "1";
	return As<float>() != 0;
}
