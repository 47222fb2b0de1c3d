#include "engine/draw/Lettering.h"

#include "engine/core/Letters.h"
#include "engine/draw/Allowance.h"
#include "engine/draw/Stencil.h"
#include "engine/draw/Typefaces.h"

#include <algorithm>
#include <list>
#include <map>
#include <string_view>
#include <utility>

namespace {

constexpr std::size_t MostKnownDrawings = 64;
// In units of a canvas. Players write texts too, and letters without end would take all memory.
constexpr float LargestLetters = 400;

// From the top of a drawn text to the foot of its letters: SDL adds room for accents that stand higher than the face
// says.
int Rise(TTF_Font* font, std::string_view text)
{
	int rise = TTF_FontAscent(font);
	for (std::size_t i = 0; i < text.size();) {
		int top = 0;
		if (TTF_GlyphMetrics32(font, NextLetter(text, i), nullptr, nullptr, nullptr, &top, nullptr) == 0)
			rise = std::max(rise, top);
	}
	return rise;
}

// How much bold letters gain, as a part of their size: some faces have no bold weight, and a dark edge makes light
// letters look thin.
float Thickening(int face, bool hasEdge)
{
	constexpr float Own = 0.012f, Edged = 0.014f;
	if (Typefaces::HasBold(face))
		return hasEdge ? Edged : 0;
	return Own + (hasEdge ? Edged / 2 : 0);
}

bool IsAsian(char32_t c)
{
	return (c >= 0x2e80 && c < 0xa000) || (c >= 0xf900 && c < 0xfb00) || (c >= 0xff00 && c < 0xfff0) || c >= 0x20000;
}

bool IsHiragana(char32_t c)
{
	return c >= 0x3041 && c < 0x30a0;
}

// Between Asian letters a line ends after a sign or a particle, or else anywhere, as only Chinese allows. Hiragana do
// not tell where the next word begins, so a line that should end before them needs a U+200B in the text; only the
// particle を is nothing else.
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
	auto channel = [&](std::size_t i) { return std::stoi(std::string(text.substr(i, 2)), nullptr, 16) / 255.f; };
	color = {channel(1), channel(3), channel(5), text.size() == 9 ? channel(7) : 1.f};
	return true;
}

// How the letters after a tag look, up to its end.
struct Tagged
{
	std::string_view tag;
	float size;
	Color color;
	bool bold;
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
		if (!ReadColor(value, next.color))
			return false;
	} else if (name == "size") {
		next.size = std::min(std::strtof(std::string(value).c_str(), nullptr), LargestLetters);
		if (!(next.size > 0))
			return false;
	} else if (tag == "b") {
		next.bold = true;
	} else if (tag != "i") {
		return false;
	}
	open.push_back(next);
	return true;
}

} // namespace

TextBlock::TextBlock(Lettering what, Vec2 box) : lettering(std::move(what)), box(box)
{
	Read();
	float wide = lettering.wraps && box.x > 0 ? box.x : 1e9f;
	float fitting = 1;
	if (!Arrange(1, wide) && lettering.smallest > 0 && lettering.smallest < lettering.size) {
		// The largest of a hundred steps that fits.
		int low = 0, high = 100;
		auto at = [&](int step) { return Mix(lettering.smallest / lettering.size, 1.f, step / 100.f); };
		while (high - low > 1) {
			int middle = (low + high) / 2;
			(Arrange(at(middle), wide) ? low : high) = middle;
		}
		fitting = at(low);
		Arrange(fitting, wide);
	}
	// Chinese reads best in lines that end after a sign, if it needs no more of them.
	if (endsAnywhere && lines.size() > 1) {
		const std::size_t fewest = lines.size();
		endsAnywhere = false;
		endsAnywhere = !Arrange(fitting, wide) || lines.size() > fewest;
		if (endsAnywhere)
			Arrange(fitting, wide);
	}
	// Centred lines look best when they are about equally long.
	std::size_t count = lines.size();
	if (lettering.align != Lettering::Align::Center || count < 2 || count > 4 || wide > 1e8f)
		return;
	float low = wide / static_cast<float>(count) / 2, high = wide;
	for (int i = 0; i < 6; ++i) {
		float middle = (low + high) / 2;
		(Arrange(fitting, middle) && lines.size() == count ? high : low) = middle;
	}
	Arrange(fitting, high);
}

void TextBlock::Read()
{
	const std::string_view text = lettering.text;
	// Without tags and edges the letters are drawn white, and their colour can change for nothing.
	coloured =
	    (lettering.edgeWidth > 0 && lettering.edge.a > 0) || (lettering.marks && text.find("<color=") != text.npos);
	std::vector<Tagged> open = {{{}, lettering.size, coloured ? lettering.color : Color{}, lettering.bold}};
	for (std::size_t i = 0; i < text.size();) {
		const std::size_t end = lettering.marks && text[i] == '<' ? text.find('>', i) : text.npos;
		if (end != text.npos && TakeTag(text.substr(i + 1, end - i - 1), open)) {
			i = end + 1;
			continue;
		}
		const char32_t code = NextLetter(text, i);
		if (code == '\r')
			continue;
		endsAnywhere = endsAnywhere || (lettering.font != Lettering::Font::Japanese && IsAsian(code));
		const Tagged& style = open.back();
		int face = code == '\n' ? 0 : Typefaces::Get().Of(code, style.bold, lettering.font).face;
		letters.push_back({code, style.size, style.color, style.bold, face});
	}
}

bool TextBlock::Arrange(float newScale, float limit)
{
	scale = newScale;
	lines.clear();
	size = {};
	bool whole = true;
	Typefaces& faces = Typefaces::Get();
	const auto widthOf = [&](const Letter& letter) {
		return faces.Of(letter.code, letter.bold, lettering.font).width * letter.size * scale;
	};
	limit += 0.01f;
	auto end = [&](std::size_t from, std::size_t to) {
		// Spaces at the end of a line have no width.
		std::size_t last = to;
		while (last > from && (letters[last - 1].code == ' ' || letters[last - 1].code == '\n'))
			--last;
		Line line{from, to, 0, 0};
		for (std::size_t i = from; i < last; ++i) {
			line.width += widthOf(letters[i]);
			line.size = std::max(line.size, letters[i].size * scale);
		}
		if (line.size == 0)
			line.size = (from < letters.size() ? letters[from].size : lettering.size) * scale;
		size.x = std::max(size.x, line.width);
		size.y += line.size * faces.height * (lines.empty() ? 1 : lettering.lineSpacing);
		lines.push_back(line);
	};
	std::size_t from = 0, chance = 0;
	float width = 0;
	for (std::size_t i = 0; i < letters.size(); ++i) {
		const Letter& letter = letters[i];
		if (letter.code == '\n') {
			end(from, i + 1);
			from = chance = i + 1;
			width = 0;
			continue;
		}
		if (i > from && MayBreakBetween(letters[i - 1].code, letter.code, endsAnywhere))
			chance = i;
		width += widthOf(letter);
		if (width > limit && letter.code != ' ' && i > from) {
			bool cut = chance <= from;
			whole = whole && !cut;
			std::size_t next = cut ? i : chance;
			end(from, next);
			// What was carried over may itself need more than one line.
			from = chance = next;
			width = 0;
			i = from - 1;
		}
	}
	if (from < letters.size() || lines.empty() || letters.back().code == '\n')
		end(from, letters.size());
	return whole && (box.x <= 0 || size.x <= box.x + 0.01f) && (box.y <= 0 || size.y <= box.y + 0.01f);
}

const TextBlock::Drawn& TextBlock::Draw(float density)
{
	// A text that is growing gets some pixels in advance, so that it stays sharp without a new drawing in each frame.
	constexpr float Advance = 1.5f, Blurred = 1.25f;
	const bool resting = RestsAt(density);
	askedDensity = density;
	if (density <= 0 || letters.empty() || (drawn.picture && std::abs(density / drawnDensity - 1) < 0.001f))
		return drawn;
	if (drawn.picture && Allowance::IsSpent())
		return drawn;
	if (drawn.picture && !resting) {
		if (density < drawnDensity * Blurred)
			return drawn;
		density *= Advance;
	}
	drawnDensity = density;
	// Scores and words of praise come again and again.
	struct Known
	{
		Lettering lettering;
		Vec2 box;
		float density;
		Drawn drawn;
	};
	static auto& known = *new std::list<Known>;
	const auto same = std::ranges::find_if(known, [&](const Known& other) {
		return other.density == density && other.box == box && other.lettering == lettering;
	});
	if (same != known.end()) {
		known.splice(known.begin(), known, same);
		return drawn = same->drawn;
	}
	drawn = Render(density);
	Allowance::Spend(drawn.picture->Width(), drawn.picture->Height());
	known.push_front({lettering, box, density, drawn});
	if (known.size() > MostKnownDrawings)
		known.pop_back();
	return drawn;
}

// What is written alike within a line.
struct TextBlock::Run
{
	const Letter* letter;
	std::string text;
	TTF_Font* font;
	int width;
};

std::vector<TextBlock::Run> TextBlock::RunsOf(const Line& line, float density) const
{
	std::vector<Run> runs;
	for (std::size_t i = line.from; i < line.to; ++i) {
		const Letter& letter = letters[i];
		if (letter.code == '\n' || letter.code == U'\u200b')
			continue;
		const Letter* last = runs.empty() ? nullptr : runs.back().letter;
		if (!last || last->face != letter.face || last->bold != letter.bold || last->size != letter.size ||
		    last->color != letter.color)
			runs.push_back({&letter, {}, nullptr, 0});
		AppendLetter(runs.back().text, letter.code);
	}
	while (!runs.empty() && runs.back().text.back() == ' ') {
		runs.back().text.pop_back();
		if (runs.back().text.empty())
			runs.pop_back();
	}
	for (Run& run : runs) {
		int pixels = std::max(1, static_cast<int>(std::lround(run.letter->size * scale * density)));
		run.font = Typefaces::Get().Open(run.letter->bold, run.letter->face, pixels);
		if (run.font)
			TTF_SizeUTF8(run.font, run.text.c_str(), &run.width, nullptr);
	}
	return runs;
}

TextBlock::Drawn TextBlock::Render(float density) const
{
	const Typefaces& faces = Typefaces::Get();
	float edge = lettering.edge.a > 0 ? std::max(lettering.edgeWidth, 0.f) * density : 0;
	// Accents, tails and other faces reach out of the lines.
	int margin = static_cast<int>(std::ceil(edge + lettering.size * scale * density * 0.3f)) + 1;
	int width = std::min(static_cast<int>(std::ceil(size.x * density)) + 2 * margin, 4096);
	int height = std::min(static_cast<int>(std::ceil(size.y * density)) + 2 * margin, 4096);
	Picture picture(width, height);

	struct Ink
	{
		Color color;
		float thicker;
		Stencil stencil;
	};
	std::vector<Ink> inks;
	float top = 0;
	for (std::size_t number = 0; number < lines.size(); ++number) {
		const Line& line = lines[number];
		float lineHeight = line.size * faces.height * density;
		// Extra spacing goes above a line.
		top += number ? lineHeight * lettering.lineSpacing - lineHeight : 0;
		int foot = margin + static_cast<int>(std::lround(top + line.size * faces.ascent * density));
		top += lineHeight;

		const std::vector<Run> runs = RunsOf(line, density);
		int room = width - 2 * margin;
		for (const Run& run : runs)
			room -= run.width;
		int x = margin +
		    (lettering.align == Lettering::Align::Left           ? 0
		            : lettering.align == Lettering::Align::Right ? room
		                                                         : room / 2);
		for (const Run& run : runs) {
			const int left = std::exchange(x, x + run.width);
			SDL_Surface* surface =
			    run.font ? TTF_RenderUTF8_Blended(run.font, run.text.c_str(), {255, 255, 255, 255}) : nullptr;
			if (!surface)
				continue;
			Color color = run.letter->color;
			const float gain = run.letter->bold ? Thickening(run.letter->face, edge > 0) : 0;
			const float thicker = gain > 0 ? 0.5f + gain * run.letter->size * scale * density : 0;
			auto ink = std::find_if(inks.begin(), inks.end(),
			    [&](const Ink& other) { return other.color == color && other.thicker == thicker; });
			if (ink == inks.end())
				ink = inks.insert(inks.end(), {color, thicker, Stencil(width, height)});
			ink->stencil.Add(*surface, left, foot - Rise(run.font, run.text));
			SDL_FreeSurface(surface);
		}
	}
	if (edge > 0) {
		Stencil all(width, height);
		float thickest = 0;
		for (const Ink& ink : inks) {
			all.Add(ink.stencil);
			thickest = std::max(thickest, ink.thicker);
		}
		all.Widened(edge + thickest).Colour(picture, lettering.edge);
	}
	for (Ink& ink : inks)
		(ink.thicker > 0 ? ink.stencil.Widened(ink.thicker) : ink.stencil).Colour(picture, ink.color);
	picture.Finish();

	Vec2 middle;
	if (lettering.align != Lettering::Align::Center)
		middle.x = (box.x - size.x) / 2 * (lettering.align == Lettering::Align::Left ? -1.f : 1.f);
	if (lettering.stand != Lettering::Stand::Middle)
		middle.y = (box.y - size.y) / 2 * (lettering.stand == Lettering::Stand::Bottom ? -1.f : 1.f);
	return {std::make_shared<const Picture>(std::move(picture)),
	    Box::Around(middle, Vec2{width / density, height / density})};
}
