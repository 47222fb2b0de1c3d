/*
 * Turns a marked-up text into a flat list of letters, each with its size, colour, typeface and
 * width. AllOf walks through the text once with a stack of styles: TakeTag pushes a changed copy
 * of the top style or pops it, and each letter takes the style on top. The lowest entry is the
 * lettering's own style and is never popped.
 */
#include "engine/draw/Letter.h"

#include "engine/core/Letters.h"
#include "engine/draw/Typefaces.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <string_view>

namespace {

// In units of a canvas. Players write texts too, and letters without end would take all memory.
constexpr float LargestLetters = 400;

// Takes a name, #rrggbb or #rrggbbaa, with or without double quotes. On failure the colour is left
// as it was.
bool ReadColor(std::string_view text, Color& color)
{
	static const std::map<std::string_view, std::string_view> names = {{"white", "#ffffff"}, {"black", "#000000"},
	    {"red", "#ff0000"}, {"green", "#008000"}, {"blue", "#0000ff"}, {"yellow", "#ffff00"}, {"orange", "#ffa500"},
	    {"purple", "#800080"}, {"grey", "#808080"}, {"brown", "#a52a2a"}};
	if (text.size() > 1 && text.front() == '"' && text.back() == '"')
		text = text.substr(1, text.size() - 2);
	if (auto found = names.find(text); found != names.end())
		text = found->second;
	if ((text.size() != 7 && text.size() != 9) || text[0] != '#' ||
	    text.find_first_not_of("0123456789abcdefABCDEF", 1) != text.npos)
		return false;
	// The digits were checked above, so stoi cannot throw here. "#ff8000" gives 1, 128 / 255 and
	// 0, with an alpha of 1.
	auto channel = [&](std::size_t i) { return std::stoi(std::string(text.substr(i, 2)), nullptr, 16) / 255.f; };
	color = {channel(1), channel(3), channel(5), text.size() == 9 ? channel(7) : 1.f};
	return true;
}

// How the letters after a tag look, up to its end.
struct Tagged
{
	// A view into the lettering's text, which has to outlive the stack.
	std::string_view tag;
	float size;
	Color color;
};

// Opens or closes a tag, given without its brackets. False if it is none, but letters like any other.
bool TakeTag(std::string_view tag, std::vector<Tagged>& open)
{
	// Just the innermost tag can be closed. In "<color=red><size=30>a</color>" the end tag does
	// not match "size", so it falls through and is written out as letters.
	if (tag.starts_with('/') && open.size() > 1 && open.back().tag == tag.substr(1)) {
		open.pop_back();
		return true;
	}
	const std::string_view name = tag.substr(0, tag.find('='));
	const std::string_view value = name.size() < tag.size() ? tag.substr(name.size() + 1) : std::string_view();
	Tagged next = open.back();
	next.tag = name;
	if (name == "color") {
		if (!ReadColor(value, next.color))
			return false;
	} else if (name == "size") {
		next.size = std::min(std::strtof(std::string(value).c_str(), nullptr), LargestLetters);
		// Written this way round to refuse NaN too. Text without a number reads as 0 and is
		// refused as well, while 900 has become 400.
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
	// White when the painter gives the colour, so that it is not applied twice.
	std::vector<Tagged> open = {{{}, lettering.size, lettering.HasOwnColors() ? lettering.color : Color{}}};
	for (std::size_t i = 0; i < text.size();) {
		// If this is no tag, just the "<" is taken as a letter and the search goes on behind it,
		// so "<<size=30>" still opens a size.
		const std::size_t end = lettering.marks && text[i] == '<' ? text.find('>', i) : text.npos;
		if (end != text.npos && TakeTag(text.substr(i + 1, end - i - 1), open)) {
			i = end + 1;
			continue;
		}
		const char32_t code = NextLetter(text, i);
		if (code == '\r')
			continue;
		const Tagged& style = open.back();
		// A line break stays in the list as a letter, but no typeface is asked for it.
		const Typefaces::Measure measure =
		    code == '\n' ? Typefaces::Measure() : Typefaces::Get().Of(code, lettering.font);
		letters.push_back({code, style.size, style.color, measure.face, measure.width * style.size});
	}
	return letters;
}
