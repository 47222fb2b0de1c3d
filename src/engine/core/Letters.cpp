#include "engine/core/Letters.h"

char32_t NextLetter(std::string_view text, std::size_t& at)
{
	auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
	unsigned first = byte(at++);
	int more = first >= 0xf0 ? 3 : first >= 0xe0 ? 2 : first >= 0xc0 ? 1 : 0;
	char32_t code = more == 0 ? first : first & (0x3f >> more);
	for (; more > 0 && (byte(at) & 0xc0) == 0x80; --more)
		code = code << 6 | (byte(at++) & 0x3f);
	return more || code > 0x10ffff ? U'\ufffd' : code;
}
