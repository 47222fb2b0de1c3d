#include "engine/draw/Lettering.h"

#include "engine/core/Letters.h"
#include "engine/core/Reader.h"
#include "engine/draw/Typefaces.h"

#include <algorithm>
#include <cstdlib>
#include <string_view>

namespace {

// In units of a canvas. Players write texts too, and letters of any size would take all memory.
constexpr float LargestLetters = 400;

// How the letters after a tag look, up to its end.
struct Tagged
{
	std::string_view tag;
	float size;
	Color color;
};

// Opens or closes a tag, given without its brackets. False if it is none, but letters like any other.
bool TakeTag(std::string_view tag, std::vector<Tagged>& open)
{
	if (tag.starts_with('/') && open.size() > 1 && open.back().tag == tag.substr(1)) {
		open.pop_back();
		return true;
	}
	const std::string_view name = tag.substr(0, tag.find('='));
	const std::string_view value = name.size() < tag.size() ? tag.substr(name.size() + 1) : std::string_view();
	Tagged next = open.back();
	next.tag = name;
	if (name == "color") {
		const std::optional<Color> color = ColorIn(value);
		if (!color)
			return false;
		next.color = *color;
	} else if (name == "size") {
		next.size = std::min(std::strtof(std::string(value).c_str(), nullptr), LargestLetters);
		if (!(next.size > 0))
			return false;
	} else {
		return false;
	}
	open.push_back(next);
	return true;
}

} // namespace

std::vector<Letter> Letter::AllOf(const Lettering& lettering)
{
	const std::string_view text = lettering.text;
	std::vector<Letter> letters;
	std::vector<Tagged> open = {{{}, lettering.fontSize, lettering.ink}};
	for (std::size_t i = 0; i < text.size();) {
		const std::size_t end = lettering.marks && text[i] == '<' ? text.find('>', i) : text.npos;
		if (end != text.npos && TakeTag(text.substr(i + 1, end - i - 1), open)) {
			i = end + 1;
			continue;
		}
		const char32_t code = NextLetter(text, i);
		if (code == '\r')
			continue;
		const Tagged& style = open.back();
		const Typefaces::Measure measure =
		    code == '\n' ? Typefaces::Measure() : Typefaces::Get().Of(code, lettering.font);
		letters.push_back({code, style.size, style.color, measure.face, measure.width * style.size});
	}
	return letters;
}
