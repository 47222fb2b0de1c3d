#pragma once

// All texts are UTF-8: a letter is one to four bytes.

#include <string>
#include <string_view>

// Reads the letter that begins there and steps behind it. One that is cut short reads as U+FFFD.
char32_t NextLetter(std::string_view text, std::size_t& at);
void AppendLetter(std::string& text, char32_t letter);
// The text as it is compared where capitals don't count, in every alphabet: "Анна" and "АННА" are "анна".
std::string SmallLetters(std::string_view text);
