#pragma once

// JSON that others may have written: saves, cloud copies. Copying and printing a value go as deep as it is nested, so a
// text of nothing but brackets could end the program.

#include <nlohmann/json.hpp>
#include <string_view>

// A text that is no JSON, or is nested deeper than any of ours, gives a value that `is_discarded`.
template <class Json = nlohmann::ordered_json>
Json ParseOutsideJson(std::string_view text);
// Objects of thousands of members are found much faster in this form, which forgets their order.
extern template nlohmann::json ParseOutsideJson(std::string_view text);
extern template nlohmann::ordered_json ParseOutsideJson(std::string_view text);
