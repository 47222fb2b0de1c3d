#include "engine/core/Letters.h"

#include <clocale>
#include <cwctype>

char32_t NextLetter(std::string_view text, std::size_t& at)
{
	const auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
	// The first byte says how many follow. Each of those has six bits of the letter.
	const unsigned first = byte(at++);
	int more = first >= 0xf0 ? 3 : first >= 0xe0 ? 2 : first >= 0xc0 ? 1 : 0;
	char32_t code = more == 0 ? first : first & (0x3f >> more);
	for (; more > 0 && (byte(at) & 0xc0) == 0x80; --more)
		code = code << 6 | (byte(at++) & 0x3f);
	return more || code > 0x10ffff ? U'\ufffd' : code;
}

void AppendLetter(std::string& text, char32_t letter)
{
	if (letter < 0x80) {
		text += static_cast<char>(letter);
		return;
	}
	int more = letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
	text += static_cast<char>((0xff << (7 - more) & 0xff) | letter >> (6 * more));
	while (more-- > 0)
		text += static_cast<char>(0x80 | (letter >> (6 * more) & 0x3f));
}

std::string SmallLetters(std::string_view text)
{
	// The same rules in every country, whatever the system is set to.
	static const locale_t everywhere = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
	std::string small;
	for (std::size_t at = 0; at < text.size();) {
		const char32_t letter = NextLetter(text, at);
		// By way of the capital, since some have two small forms.
		AppendLetter(small, everywhere ? towlower_l(towupper_l(letter, everywhere), everywhere) : letter);
	}
	return small;
}
