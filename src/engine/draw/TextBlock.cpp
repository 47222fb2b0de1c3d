#include "engine/draw/TextBlock.h"

#include "engine/core/Letters.h"
#include "engine/draw/Allowance.h"
#include "engine/draw/Stencil.h"
#include "engine/draw/Typefaces.h"

#include <algorithm>
#include <cmath>
#include <list>
#include <string_view>
#include <utility>

namespace {

constexpr std::size_t MostKnownDrawings = 64;
constexpr int LongestSide = 4096;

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

// How much letters gain, as a part of their size: some faces have no bold weight, and a dark edge makes light letters
// look thin.
float Thickening(int face, bool hasEdge)
{
	constexpr float Own = 0.012f, Edged = 0.014f;
	if (Typefaces::IsBold(face))
		return hasEdge ? Edged : 0;
	return Own + (hasEdge ? Edged / 2 : 0);
}

// Where a text lies in its box: x from -1 (left) to 1 (right), y from -1 (bottom) to 1 (top).
Vec2 SideOf(const Lettering& lettering)
{
	return {static_cast<float>(lettering.align) - 1, 1 - static_cast<float>(lettering.stand)};
}

} // namespace

// Neighbours that look alike are drawn together.
struct TextBlock::Run
{
	const Letter& look;
	std::string text;
	TTF_Font* font = nullptr;
	int width = 0;
};

// What letters of one colour and weight cover.
struct TextBlock::Ink
{
	Color color;
	float thicker;
	Stencil stencil;
};

TextBlock::TextBlock(Lettering what, Vec2 box)
    : lettering(std::move(what)),
      box(box),
      letters(Letter::AllOf(lettering)),
      lines(TextLines::Of(letters, lettering, box))
{}

const TextBlock::Drawn& TextBlock::Draw(float density)
{
	// A text that is growing gets some pixels in advance, so that it stays sharp without a new drawing in each frame.
	constexpr float Advance = 1.5f, Blurred = 1.25f;
	const bool rests = RestsAt(density);
	askedDensity = density;
	if (density <= 0 || letters.empty())
		return drawn;
	if (drawn.picture) {
		const bool isSharp = std::abs(density / drawnDensity - 1) < 0.001f;
		if (isSharp || Allowance::IsSpent() || (!rests && density < drawnDensity * Blurred))
			return drawn;
		if (!rests)
			density *= Advance;
	}
	drawnDensity = density;
	return drawn = DrawOrRecall(density);
}

// Scores and words of praise come again and again.
TextBlock::Drawn TextBlock::DrawOrRecall(float density) const
{
	struct Known
	{
		Lettering lettering;
		Vec2 box;
		float density;
		Drawn drawn;
	};
	// The one that was needed last comes first.
	static auto& known = *new std::list<Known>;
	const auto same = std::ranges::find_if(known, [&](const Known& other) {
		return other.density == density && other.box == box && other.lettering == lettering;
	});
	if (same != known.end()) {
		known.splice(known.begin(), known, same);
	} else {
		known.push_front({lettering, box, density, DrawAnew(density)});
		if (known.size() > MostKnownDrawings)
			known.pop_back();
	}
	return known.front().drawn;
}

TextBlock::Drawn TextBlock::DrawAnew(float density) const
{
	const float edge = lettering.HasEdge() ? lettering.edgeWidth * density : 0;
	// Accents, tails and other faces reach out of the lines.
	const int margin = static_cast<int>(std::ceil(edge + lettering.fontSize * lines.scale * density * 0.3f)) + 1;
	const auto withMargins = [&](float side) {
		return std::min(static_cast<int>(std::ceil(side * density)) + 2 * margin, LongestSide);
	};
	Picture picture(withMargins(lines.size.x), withMargins(lines.size.y));
	std::vector<Ink> inks = Write(density, picture.Width(), picture.Height(), margin);
	if (edge > 0) {
		Stencil all(picture.Width(), picture.Height());
		float thickest = 0;
		for (const Ink& ink : inks) {
			all.Add(ink.stencil);
			thickest = std::max(thickest, ink.thicker);
		}
		all.Widened(edge + thickest).Colour(picture, lettering.edgeColor);
	}
	for (Ink& ink : inks)
		(ink.thicker > 0 ? ink.stencil.Widened(ink.thicker) : ink.stencil).Colour(picture, ink.color);
	picture.Finish();
	Allowance::Spend(picture.Width(), picture.Height());

	const Vec2 size{picture.Width() / density, picture.Height() / density};
	return {std::make_shared<const Picture>(std::move(picture)),
	    Box::Around((box - lines.size) * 0.5f * SideOf(lettering), size)};
}

std::vector<TextBlock::Ink> TextBlock::Write(float density, int width, int height, int margin) const
{
	const Typefaces& faces = Typefaces::Get();
	std::vector<Ink> inks;
	const auto stencilFor = [&](const Letter& look) -> Stencil& {
		const float gain = Thickening(look.face, lettering.HasEdge());
		const float thicker = gain > 0 ? 0.5f + gain * look.size * lines.scale * density : 0;
		for (Ink& ink : inks)
			if (ink.color == look.color && ink.thicker == thicker)
				return ink.stencil;
		return inks.emplace_back(Ink{look.color, thicker, Stencil(width, height)}).stencil;
	};
	for (const TextLines::Line& line : lines.lines) {
		const int foot = margin + static_cast<int>(std::lround((line.top + line.size * faces.ascent) * density));
		const std::vector<Run> runs = RunsOf(line, density);
		int room = width - 2 * margin;
		for (const Run& run : runs)
			room -= run.width;
		int left = margin + static_cast<int>(static_cast<float>(room) * (1 + SideOf(lettering).x) / 2);
		for (const Run& run : runs) {
			SDL_Surface* shapes =
			    run.font ? TTF_RenderUTF8_Blended(run.font, run.text.c_str(), {255, 255, 255, 255}) : nullptr;
			if (shapes)
				stencilFor(run.look).Add(*shapes, left, foot - Rise(run.font, run.text));
			SDL_FreeSurface(shapes);
			left += run.width;
		}
	}
	return inks;
}

std::vector<TextBlock::Run> TextBlock::RunsOf(const TextLines::Line& line, float density) const
{
	std::vector<Run> runs;
	for (std::size_t i = line.from; i < line.to; ++i) {
		const Letter& letter = letters[i];
		if (letter.code == U'\u200b')
			continue;
		if (runs.empty() || !letter.LooksLike(runs.back().look))
			runs.push_back({letter});
		AppendLetter(runs.back().text, letter.code);
	}
	for (Run& run : runs) {
		const int pixels = std::max(1, static_cast<int>(std::lround(run.look.size * lines.scale * density)));
		run.font = Typefaces::Get().Open(run.look.face, pixels);
		if (run.font)
			TTF_SizeUTF8(run.font, run.text.c_str(), &run.width, nullptr);
	}
	return runs;
}
