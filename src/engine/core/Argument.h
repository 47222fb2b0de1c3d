#pragma once

// What a button or a timeline hands to an operation: a number, a text, yes or no, or nothing. Numbers and texts stand
// for each other; a text that is no number is an error.

#include <string>
#include <variant>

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
	// As the operation wants it: bool, int, float or text.
	template <class T>
	T As() const;

private:
	std::variant<std::monostate, bool, int, float, std::string> value;
};
