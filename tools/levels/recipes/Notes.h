#pragma once

// The text files beside this code: a `#` begins a comment, and a line that is indented goes on with the one before.

#include <string>
#include <vector>

namespace Notes {

// Tools and tests run at the top of the checkout.
std::string Read(const std::string& name);
std::vector<std::string> Lines(const std::string& text);
std::vector<std::string> Split(const std::string& text, char between);
// The two ends of "3..7"; of anything else, that twice.
std::pair<std::string, std::string> Span(const std::string& text);

} // namespace Notes
