#include "engine/draw/Painter.h"

#include "engine/draw/Allowance.h"
#include "engine/draw/SpriteArt.h"

#include <algorithm>
#include <atomic>
#include <bit>
#include <thread>

namespace {

constexpr int TileSize = 32;
constexpr int BandHeight = 2 * TileSize;
constexpr int PixelsAThread = 200'000; // fewer are not worth starting one

bool exists = false;

void Mix(std::uint64_t& hash, std::uint64_t value)
{
	hash = (std::rotl(hash, 23) ^ value) * 0x9e3779b97f4a7c15;
}

void Mix(std::uint64_t& hash, float a, float b)
{
	Mix(hash, static_cast<std::uint64_t>(std::bit_cast<std::uint32_t>(a)) << 32 | std::bit_cast<std::uint32_t>(b));
}

Area Bounds(const Affine& place, Vec2 from, Vec2 to, float margin)
{
	Vec2 a = place(from), b = place({to.x, from.y}), c = place(to), d = place({from.x, to.y});
	auto down = [&](float value) { return static_cast<int>(std::floor(std::clamp(value - margin, -1e6f, 1e6f))); };
	auto up = [&](float value) { return static_cast<int>(std::ceil(std::clamp(value + margin, -1e6f, 1e6f))); };
	return {down(std::min({a.x, b.x, c.x, d.x})), down(std::min({a.y, b.y, c.y, d.y})),
	    up(std::max({a.x, b.x, c.x, d.x})), up(std::max({a.y, b.y, c.y, d.y}))};
}

bool IsUpright(const Affine& toPixels, Vec2 size)
{
	return std::abs(toPixels.right.y * size.x) < 0.05f && std::abs(toPixels.up.x * size.y) < 0.05f;
}

Vec2 SizeOf(const Picture& picture)
{
	return {static_cast<float>(picture.Width()), static_cast<float>(picture.Height())};
}

// From so many pixels to the painter's, so that they fill the box.
Affine PlaceOf(Vec2 pixels, const Affine& toPixels, const Box& box)
{
	Vec2 size = box.Size();
	return toPixels * Affine{{size.x / pixels.x, 0}, {0, -size.y / pixels.y}, {box.from.x, box.to.y}};
}

// Whether an upright picture of so many pixels fills the box as it is.
bool Fits(Vec2 pixels, const Affine& toPixels, const Box& box)
{
	const Vec2 size = box.Size();
	return IsUpright(toPixels, size) && std::abs(std::abs(toPixels.right.x) * size.x - pixels.x) < 0.75f &&
	    std::abs(std::abs(toPixels.up.y) * size.y - pixels.y) < 0.75f;
}

// The place of one that does, with its corner on a whole pixel.
Affine SnappedPlace(Vec2 pixels, const Affine& toPixels, const Box& box, bool keepEdges = false)
{
	Vec2 a = toPixels(box.from), b = toPixels(box.to);
	auto corner = [&](float one, float other, float size) {
		return keepEdges ? std::round(std::min(one, other)) : std::round((one + other - size) / 2);
	};
	float left = corner(a.x, b.x, pixels.x), top = corner(a.y, b.y, pixels.y);
	const bool mirrored = toPixels.right.x < 0;
	const bool flipped = toPixels.up.y > 0;
	return {{mirrored ? -1.f : 1.f, 0}, {0, flipped ? -1.f : 1.f},
	    {mirrored ? left + pixels.x : left, flipped ? top + pixels.y : top}};
}

// What is shown of a picture or panel, in its pixels.
Box ShownPart(const Paint& paint, Vec2 size)
{
	Box part{{}, size};
	const float amount = std::clamp(paint.amount, 0.f, 1.f);
	if (paint.fill == Paint::Fill::Horizontal)
		(paint.reversed ? part.from : part.to).x = std::round(size.x * (paint.reversed ? 1 - amount : amount));
	else if (paint.fill == Paint::Fill::Vertical)
		(paint.reversed ? part.to : part.from).y = std::round(size.y * (paint.reversed ? amount : 1 - amount));
	return part;
}

// One of the three parts of a panel's width or height: how it leads to the panel's pixels, and which of the picture's
// it shows.
struct Stretch
{
	float by;
	float origin;
	float from;
	float to;
};

std::vector<Stretch> Stretches(
    const Sprite::Art::Cuts& source, const Sprite::Art::Cuts& target, float shownFrom, float shownTo)
{
	std::vector<Stretch> parts;
	for (int i = 0; i < 3; ++i) {
		const float start = std::max(target[i], shownFrom), end = std::min(target[i + 1], shownTo);
		if (source[i] >= source[i + 1] || start >= end)
			continue;
		const float by = (target[i + 1] - target[i]) / (source[i + 1] - source[i]);
		const float origin = target[i] - source[i] * by;
		parts.push_back({by, origin, (start - origin) / by, (end - origin) / by});
	}
	return parts;
}

PixelRows::Tint TintOf(Color color)
{
	auto factor = [](float value) { return static_cast<std::uint16_t>(std::clamp(value, 0.f, 1.f) * 256 + 0.5f); };
	float alpha = std::clamp(color.a, 0.f, 1.f);
	return {factor(alpha), factor(color.r * alpha), factor(color.g * alpha), factor(color.b * alpha)};
}

} // namespace

Painter::Painter(int width, int height)
    : frame(width, height), tileColumns((width + TileSize - 1) / TileSize), tileRows((height + TileSize - 1) / TileSize)
{
	exists = true;
}

bool Painter::Exists()
{
	return exists;
}

void Painter::Begin(Color color)
{
	Allowance::Renew(isLive);
	background = color;
	strokes.clear();
	clips.assign(1, {0, 0, Width(), Height()});
}

// Whether it is to be seen in this frame. Its pixels have been read then.
bool Painter::Shows(const Sprite& sprite, const Affine& toPixels, const Box& box, const Paint& paint) const
{
	if (!sprite || paint.color.a <= 0 || !CanSee(toPixels, box))
		return false;
	const bool waits = !sprite.art->IsRead() && Allowance::MustWait(paint.color.a < 1, sprite.art->IsComing());
	return !waits && sprite.art->Master();
}

void Painter::Draw(const Sprite& sprite, const Affine& toPixels, const Box& box, const Paint& paint)
{
	if (!Shows(sprite, toPixels, box, paint))
		return;
	Vec2 size = box.Size();
	Vec2 exact{toPixels.right.Length() * size.x, toPixels.up.Length() * size.y};
	const Picture& master = *sprite.art->Master();
	if (IsUpright(toPixels, size)) {
		Vec2 a = toPixels(box.from), b = toPixels(box.to);
		bool keepEdges = master.SolidEdge();
		auto length = [&](float one, float other, float between) {
			float value = keepEdges ? std::abs(std::round(one) - std::round(other)) : std::round(between);
			return static_cast<int>(std::min(value, 1e6f));
		};
		int width = length(a.x, b.x, exact.x), height = length(a.y, b.y, exact.y);
		if (const Picture* copy = sprite.art->Copy(width, height, exact)) {
			Note(copy, SnappedPlace(SizeOf(*copy), toPixels, box, keepEdges), paint, true);
			return;
		}
		// What is only made ready waits for its copy.
		if (TintOf(paint.color).a == 0) {
			Allowance::MustWait(true);
			return;
		}
	}
	const Picture* near = sprite.art->Near(exact.x, exact.y);
	Note(near, PlaceOf(SizeOf(*near), toPixels, box), paint, false);
}

void Painter::DrawPanel(const Sprite& sprite, const Affine& toPixels, const Box& box, const Paint& paint)
{
	if (!Shows(sprite, toPixels, box, paint))
		return;
	const Sprite::Art::Panel panel = sprite.art->PanelOf(box.Size(), toPixels.up.Length());
	const Vec2 size{panel.target.x[3], panel.target.y[3]};
	const bool fits = panel.rests && Fits(size, toPixels, box);
	const Affine place = fits ? SnappedPlace(size, toPixels, box) : PlaceOf(size, toPixels, box);
	const Box shown = ShownPart(paint, size);
	const auto across = Stretches(panel.source.x, panel.target.x, shown.from.x, shown.to.x);
	const auto down = Stretches(panel.source.y, panel.target.y, shown.from.y, shown.to.y);
	for (const Stretch& v : down)
		for (const Stretch& u : across)
			Note(panel.picture, place * Affine{{u.by, 0}, {0, v.by}, {u.origin, v.origin}},
			    {{u.from, v.from}, {u.to, v.to}}, paint, fits);
}

void Painter::Draw(const Picture* picture, const Affine& toPixels, const Box& box, const Paint& paint)
{
	if (!picture || paint.color.a <= 0 || !CanSee(toPixels, box))
		return;
	const Vec2 size = SizeOf(*picture);
	const bool fits = Fits(size, toPixels, box);
	Note(picture, fits ? SnappedPlace(size, toPixels, box) : PlaceOf(size, toPixels, box), paint, fits);
}

void Painter::Fill(Color color, const Affine& toPixels, const Box& box)
{
	if (color.a <= 0 || !CanSee(toPixels, box))
		return;
	if (!IsUpright(toPixels, box.Size())) {
		static const Picture white = [] {
			Picture picture(1, 1, Color{});
			picture.Finish();
			return picture;
		}();
		Note(&white, PlaceOf({1, 1}, toPixels, box), {.color = color}, false);
		return;
	}
	Stroke stroke{};
	Vec2 a = toPixels(box.from), b = toPixels(box.to);
	auto whole = [](float value) { return static_cast<int>(std::lround(std::clamp(value, -1e6f, 1e6f))); };
	stroke.area = {
	    whole(std::min(a.x, b.x)), whole(std::min(a.y, b.y)), whole(std::max(a.x, b.x)), whole(std::max(a.y, b.y))};
	stroke.color = Picture::Pack(color);
	Add(stroke);
}

void Painter::Note(const Picture* picture, const Affine& place, const Paint& paint, bool snapped)
{
	Note(picture, place, ShownPart(paint, SizeOf(*picture)), paint, snapped);
}

void Painter::Note(const Picture* picture, const Affine& place, const Box& part, const Paint& paint, bool snapped)
{
	if (part.from.x >= part.to.x || part.from.y >= part.to.y)
		return;
	const Vec2 size = SizeOf(*picture);
	Stroke stroke{.picture = picture, .part = part, .tint = TintOf(paint.color), .glows = paint.glows};
	if (stroke.tint.a == 0)
		return;
	stroke.fits = snapped && place.right == Vec2{1, 0} && place.up == Vec2{0, 1};
	// Smooth edges of an enlarged picture would be a blur. A panel's are enlarged only along themselves.
	const auto [less, more] = std::minmax({place.right.Length(), place.up.Length()});
	const bool isWhole = part.from == Vec2() && part.to == size;
	stroke.hardEdges = picture->SolidEdge() && (IsUpright(place, size) || (isWhole ? more : less) > 1.5f);
	stroke.back = place.Inverse();
	if (stroke.back.right == Vec2() && stroke.back.up == Vec2())
		return;
	float margin = snapped || stroke.hardEdges ? 0.f : more * 0.5f;
	stroke.area = Bounds(place, part.from, part.to, margin);
	Add(stroke);
}

void Painter::Add(Stroke& stroke)
{
	stroke.area = stroke.area.Common(clips.back());
	if (stroke.area.IsEmpty())
		return;
	std::uint64_t& hash = stroke.hash;
	Mix(hash, stroke.picture ? stroke.picture->Serial() : stroke.color);
	Mix(hash, stroke.back.right.x, stroke.back.right.y);
	Mix(hash, stroke.back.up.x, stroke.back.up.y);
	Mix(hash, stroke.back.origin.x, stroke.back.origin.y);
	Mix(hash, stroke.part.from.x, stroke.part.from.y);
	Mix(hash, stroke.part.to.x, stroke.part.to.y);
	Mix(hash, stroke.glows);
	Mix(hash, std::bit_cast<std::uint64_t>(stroke.tint));
	const Area& area = stroke.area;
	Mix(hash,
	    static_cast<std::uint64_t>(area.left) << 48 ^ static_cast<std::uint64_t>(area.top) << 32 ^
	        static_cast<std::uint64_t>(area.right) << 16 ^ static_cast<std::uint64_t>(area.bottom));
	strokes.push_back(stroke);
}

void Painter::PushClip(const Affine& toPixels, const Box& box)
{
	Area area = Bounds(toPixels, box.from, box.to, -0.5f);
	clips.push_back(area.Common(clips.back()));
}

bool Painter::CanSee(const Affine& toPixels, const Box& box) const
{
	return !Bounds(toPixels, box.from, box.to, 1).Common(clips.back()).IsEmpty();
}

const std::vector<Area>& Painter::Finish()
{
	FindChanges();
	RepaintChanges();
	Sprite::Art::NextFrame();
	return changed;
}

// Band by band, so that the pixels stay in the processor's cache from one layer to the next. Bands do not overlap, so
// where somebody waits for a large change, several threads share them.
void Painter::RepaintChanges()
{
	std::vector<Area> bands;
	int pixels = 0;
	for (const Area& area : changed) {
		pixels += (area.right - area.left) * (area.bottom - area.top);
		for (int top = area.top; top < area.bottom; top += BandHeight)
			bands.push_back({area.left, top, area.right, std::min(top + BandHeight, area.bottom)});
	}
	std::atomic<std::size_t> next = 0;
	const auto work = [&] {
		for (std::size_t band = next++; band < bands.size(); band = next++)
			Repaint(bands[band]);
	};
	static const int mostThreads = std::min(static_cast<int>(std::thread::hardware_concurrency()), MostThreads);
	std::vector<std::shared_future<void>> helpers;
	for (int threads = 1; isLive && threads < std::min(pixels / PixelsAThread, mostThreads); ++threads)
		helpers.push_back(crew.Share(work));
	work();
	for (const auto& helper : helpers)
		helper.wait();
}

void Painter::FindChanges()
{
	lastTiles.swap(tiles);
	tiles.assign(static_cast<std::size_t>(tileColumns) * tileRows, std::uint64_t{Picture::Pack(background)} + 1);
	for (const Stroke& stroke : strokes) {
		const Area& area = stroke.area;
		for (int row = area.top / TileSize; row <= (area.bottom - 1) / TileSize; ++row)
			for (int column = area.left / TileSize; column <= (area.right - 1) / TileSize; ++column)
				Mix(tiles[row * tileColumns + column], stroke.hash);
	}
	lastTiles.resize(tiles.size());

	// Neighbouring changes of one row of tiles become one area, and so do equal ones beneath each other.
	changed.clear();
	for (int row = 0; row < tileRows; ++row) {
		const std::uint64_t* now = &tiles[row * tileColumns];
		const std::uint64_t* last = &lastTiles[row * tileColumns];
		for (int column = 0; column < tileColumns;) {
			if (now[column] == last[column]) {
				++column;
				continue;
			}
			int start = column, end = column + 1;
			for (; column < tileColumns && column < end + 2; ++column)
				if (now[column] != last[column])
					end = column + 1;
			column = end;
			Area area{start * TileSize, row * TileSize, std::min(end * TileSize, Width()),
			    std::min((row + 1) * TileSize, Height())};
			auto above = std::find_if(changed.begin(), changed.end(), [&](const Area& other) {
				return other.bottom == area.top && other.left == area.left && other.right == area.right;
			});
			if (above != changed.end())
				above->bottom = area.bottom;
			else
				changed.push_back(area);
		}
	}
}

void Painter::Repaint(const Area& area)
{
	// What a solid picture hides need not be drawn.
	std::size_t first = strokes.size();
	while (first > 0 && !strokes[first - 1].Covers(area))
		--first;
	if (first == 0) {
		Picture::Pixel color = Picture::Pack(background);
		for (int y = area.top; y < area.bottom; ++y)
			PixelRows::Set(frame.Row(y) + area.left, color, area.right - area.left);
	}
	for (std::size_t i = first ? first - 1 : 0; i < strokes.size(); ++i)
		strokes[i].PaintOn(frame, area);
}
