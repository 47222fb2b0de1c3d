/*
 * Measures how deeply a text is nested before parsing it, and gives the same discarded value for
 * too deep a text as for a malformed one, without throwing. The template's body stands here, so it
 * serves just the two types instantiated at the end.
 */
#include "engine/core/OutsideJson.h"

#include <algorithm>

// Brackets inside strings don't count: {"a":"[["} has depth 1, while [[1],{}] has depth 2.
static int DepthOf(std::string_view text)
{
	int depth = 0, deepest = 0;
	bool inString = false;
	for (std::size_t i = 0; i < text.size(); i++) {
		const char letter = text[i];
		if (letter == '\\')
			i++; // what stands behind it ends no string
		else if (letter == '"')
			inString = !inString;
		else if (!inString && (letter == '[' || letter == '{'))
			deepest = std::max(deepest, ++depth);
		else if (!inString && (letter == ']' || letter == '}'))
			depth--;
	}
	return deepest;
}

template <class Json>
Json ParseOutsideJson(std::string_view text)
{
	constexpr int Deepest = 32;
	return DepthOf(text) > Deepest ? Json(Json::value_t::discarded) : Json::parse(text, nullptr, false);
}

template nlohmann::json ParseOutsideJson(std::string_view text);
template nlohmann::ordered_json ParseOutsideJson(std::string_view text);
