#pragma once

// What the row of a table must fulfil. Else a sentence is thrown, to which TableRow adds the file and the row.

#include "pieces/Colors.h"

#include <stdexcept>
#include <string>

inline void Expect(bool isSo, const std::string& otherwise)
{
	if (!isSo)
		throw std::runtime_error(otherwise);
}

inline void ExpectColor(const std::string& color)
{
	Expect(Colors::Index(Colors::Pool, color) >= 0, "there is no colour \"" + color + "\"");
}
