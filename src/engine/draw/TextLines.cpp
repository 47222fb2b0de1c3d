#include "engine/draw/TextLines.h"

#include "engine/draw/Typefaces.h"

#include <algorithm>
#include <string_view>
#include <utility>

namespace {

constexpr float Endless = 1e9f;
// What rounding may add to a line that just fits.
constexpr float Spare = 0.01f;
// Centred texts of more lines read well as they are.
constexpr std::size_t MostBalanced = 4;

bool IsAsian(char32_t c)
{
	return (c >= 0x2e80 && c < 0xa000) || (c >= 0xf900 && c < 0xfb00) || (c >= 0xff00 && c < 0xfff0) || c >= 0x20000;
}

bool IsHiragana(char32_t c)
{
	return c >= 0x3041 && c < 0x30a0;
}

// Takes no room at the end of a line.
bool IsGap(char32_t c)
{
	return c == ' ' || c == '\n' || c == U'\u200b';
}

// Between Asian letters a line may end after a sign or a particle, and in Chinese `anywhere`. Most particles can also
// be part of a word that goes on in hiragana: there a line ends only at a U+200B in the text. を is always a particle.
bool MayBreakBetween(char32_t before, char32_t after, bool anywhere)
{
	constexpr std::u32string_view neverFirst =
	    U"、。，．・：；？！）」』】〉》〕｝’”%!?,.:;)]}ーっゃゅょぁぃぅぇぉッャュョァィゥェォ々…\u200b";
	constexpr std::u32string_view neverLast = U"（「『【〈《〔｛‘“([{0123456789";
	constexpr std::u32string_view ends = U"、。，：；？！）」』】…を", particles = U"はがにでとへもて";
	const auto isOneOf = [](std::u32string_view letters, char32_t c) { return letters.find(c) != letters.npos; };
	if (before == ' ' || before == U'\u200b')
		return after != ' ';
	if (before == '-' && after != ' ')
		return true;
	if (!(IsAsian(before) || IsAsian(after)) || after == ' ' || isOneOf(neverFirst, after) ||
	    isOneOf(neverLast, before))
		return false;
	return anywhere || isOneOf(ends, before) || (isOneOf(particles, before) && !IsHiragana(after));
}

// Tries the same letters in the same box with other sizes and lengths of line.
class LineFinder
{
public:
	const std::vector<Letter>& letters;
	const Lettering& lettering;
	Vec2 box;

	// Smaller by `scale`, in lines up to `limit`, which may end `anywhere` within Asian words.
	TextLines Write(float scale, float limit, bool anywhere) const
	{
		TextLines written{.scale = scale, .fits = true};
		for (std::size_t from = 0, next = 0; from < letters.size(); from = next) {
			next = NextLine(from, scale, limit + Spare, anywhere);
			AddLine(written, from, next);
			if (next < letters.size() && letters[next - 1].code != '\n' &&
			    !MayBreakBetween(letters[next - 1].code, letters[next].code, anywhere))
				written.fits = false;
		}
		if (letters.empty() || letters.back().code == '\n')
			AddLine(written, letters.size(), letters.size());
		if ((box.x > 0 && written.size.x > box.x + Spare) || (box.y > 0 && written.size.y > box.y + Spare))
			written.fits = false;
		return written;
	}

private:
	// Where the next line begins: where this one may last end, or else at the first letter that has no room in it.
	std::size_t NextLine(std::size_t from, float scale, float limit, bool anywhere) const
	{
		std::size_t next = from;
		float width = 0;
		for (std::size_t i = from; i < letters.size(); ++i) {
			const char32_t code = letters[i].code;
			if (code == '\n')
				return i + 1;
			if (i > from && MayBreakBetween(letters[i - 1].code, code, anywhere))
				next = i;
			width += letters[i].width * scale;
			if (width > limit && code != ' ' && i > from)
				return next > from ? next : i;
		}
		return letters.size();
	}

	void AddLine(TextLines& written, std::size_t from, std::size_t to) const
	{
		while (to > from && IsGap(letters[to - 1].code))
			--to;
		float width = 0, size = 0;
		for (std::size_t i = from; i < to; ++i) {
			width += letters[i].width * written.scale;
			size = std::max(size, letters[i].size * written.scale);
		}
		// An empty line is as high as one with letters.
		if (size == 0)
			size = (from < letters.size() ? letters[from].size : lettering.fontSize) * written.scale;
		written.size.x = std::max(written.size.x, width);
		const float height = size * Typefaces::Get().height;
		// Extra spacing goes between the lines.
		if (!written.lines.empty())
			written.size.y += height * (lettering.lineSpacing - 1);
		written.lines.push_back({from, to, size, written.size.y});
		written.size.y += height;
	}
};

} // namespace

TextLines TextLines::Of(const std::vector<Letter>& letters, const Lettering& lettering, Vec2 box)
{
	const LineFinder finder{letters, lettering, box};
	const bool hasLimit = lettering.wraps && box.x > 0;
	const float limit = hasLimit ? box.x : Endless;
	bool anywhere = lettering.font != Lettering::Font::Japanese &&
	    std::ranges::any_of(letters, [](const Letter& letter) { return IsAsian(letter.code); });

	TextLines found = finder.Write(1, limit, anywhere);
	if (!found.fits && lettering.smallestSize > 0 && lettering.smallestSize < lettering.fontSize) {
		// The largest of a hundred steps that fits.
		const auto shrunk = [&](int step) {
			return finder.Write(Mix(lettering.smallestSize / lettering.fontSize, 1.f, step / 100.f), limit, anywhere);
		};
		int low = 0, high = 100;
		while (high - low > 1) {
			const int middle = (low + high) / 2;
			(shrunk(middle).fits ? low : high) = middle;
		}
		found = shrunk(low);
	}

	// Chinese reads best if its lines end after a sign, as long as that takes no more lines.
	if (anywhere && found.lines.size() > 1) {
		TextLines calm = finder.Write(found.scale, limit, false);
		if (calm.fits && calm.lines.size() <= found.lines.size()) {
			found = std::move(calm);
			anywhere = false;
		}
	}

	// Centred lines look best when they are about equally long.
	const std::size_t count = found.lines.size();
	if (lettering.align == Lettering::Align::Center && hasLimit && count > 1 && count <= MostBalanced) {
		float low = limit / static_cast<float>(count) / 2, high = limit;
		for (int i = 0; i < 6; ++i) {
			const float middle = (low + high) / 2;
			TextLines narrower = finder.Write(found.scale, middle, anywhere);
			if (narrower.fits && narrower.lines.size() == count) {
				found = std::move(narrower);
				high = middle;
			} else {
				low = middle;
			}
		}
	}
	return found;
}
