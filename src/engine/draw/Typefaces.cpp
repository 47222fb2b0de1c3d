/*
 * Opens fonts from memory through SDL_ttf and finds which face draws a letter, and how wide. Of()
 * tries the faces in the order of the wanted Lettering::Font and remembers the answer in a table
 * for each order. Open() keeps fonts by face and size and closes one when there are more than
 * MostOpened, so a pointer from it may be gone after a later call. The contents of `files` must
 * outlive the fonts, which go on reading from them.
 */
#include "engine/draw/Typefaces.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"

#include <algorithm>
#include <string_view>
#include <vector>

namespace {

struct FaceFile
{
	std::string_view name;
	bool bold = false;
	// A comma in the middle of its room, 免 without its top.
	std::u32string_view drawnWrongly = {};
};
// A face's number is its index here: FaceOrders, Open() and Measure::face all count on this order.
constexpr FaceFile AllFaces[] = {{"Bold.ttf", true}, {"FallbackBold.ttf", true}, {"FallbackAsian.ttf", false, U"，"},
    {"Japanese.ttf"}, {"TraditionalChinese.ttf", false, U"免冤"}};
// For each Lettering::Font: the faces that are looked through for a letter.
const std::vector<int> FaceOrders[] = {{0, 1, 2, 3}, {0, 3, 1, 2}, {0, 4, 1, 2}};
constexpr int MeasureSize = 256;
constexpr std::size_t MostOpened = 32;

} // namespace

Typefaces& Typefaces::Get()
{
	static auto& faces = *new Typefaces;
	return faces;
}

Typefaces::Typefaces()
{
	TTF_Init();
	// If this face cannot be opened, the ascent and height from the header stay.
	if (TTF_Font* font = Open(0, MeasureSize)) {
		ascent = static_cast<float>(TTF_FontAscent(font)) / MeasureSize;
		height = static_cast<float>(TTF_FontHeight(font)) / MeasureSize;
	}
}

bool Typefaces::IsBold(int face)
{
	return AllFaces[face].bold;
}

TTF_Font* Typefaces::Open(int face, int size)
{
	Opened& wanted = opened[{face, size}];
	wanted.lastUsed = ++uses;
	if (wanted.font)
		return wanted.font;
	const std::string name = "fonts/" + std::string(AllFaces[face].name);
	const auto [file, isNew] = files.try_emplace(name);
	if (isNew)
		file->second = Assets::Read(name);
	const int length = static_cast<int>(file->second.size());
	// The 1 lets SDL_ttf free the stream, but not the bytes beneath it.
	TTF_Font* font = TTF_OpenFontRW(SDL_RWFromConstMem(file->second.data(), length), 1, size);
	if (!font) {
		if (!missing)
			Log::Error("The letters " + Assets::Path(name) + " cannot be read");
		missing = true;
		Assets::Lack(name);
		return nullptr;
	}
	TTF_SetFontHinting(font, size == MeasureSize ? TTF_HINTING_NONE : TTF_HINTING_LIGHT_SUBPIXEL);
	wanted.font = font;
	if (opened.size() > MostOpened)
		CloseOldest();
	return font;
}

// Those that measure go last: every text needs them.
void Typefaces::CloseOldest()
{
	// False sorts before true, so sizes for drawing go first, the longest unused of them foremost.
	// Five faces make at most five measuring entries among 33, so the font just opened, with the
	// highest `lastUsed`, stays.
	const auto oldest = std::ranges::min_element(
	    opened, {}, [](const auto& one) { return std::pair(one.first.second == MeasureSize, one.second.lastUsed); });
	TTF_CloseFont(oldest->second.font);
	opened.erase(oldest);
}

const Typefaces::Measure& Typefaces::Of(char32_t letter, Lettering::Font wanted)
{
	const auto order = static_cast<int>(wanted);
	const auto [found, isNew] = measures[order].try_emplace(letter);
	if (!isNew)
		return found->second;
	for (const int face : FaceOrders[order]) {
		TTF_Font* font = Open(face, MeasureSize);
		int advance = 0;
		if (font && AllFaces[face].drawnWrongly.find(letter) == std::u32string_view::npos &&
		    TTF_GlyphIsProvided32(font, letter) &&
		    TTF_GlyphMetrics32(font, letter, nullptr, nullptr, nullptr, nullptr, &advance) == 0) {
			// An advance of 128 at size 256 is kept as 0.5.
			found->second = {face, static_cast<float>(advance) / MeasureSize};
			return found->second;
		}
	}
	// The game's own face draws a box for what none of them has.
	int advance = 0;
	if (TTF_Font* font = Open(0, MeasureSize))
		TTF_GlyphMetrics32(font, letter, nullptr, nullptr, nullptr, nullptr, &advance);
	found->second.width = static_cast<float>(advance) / MeasureSize;
	return found->second;
}
