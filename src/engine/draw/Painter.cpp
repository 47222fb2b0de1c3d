#include "engine/draw/Painter.h"

#include "engine/draw/Allowance.h"
#include "engine/draw/SpriteArt.h"

#include <algorithm>
#include <atomic>
#include <bit>
#include <cstring>
#include <thread>

namespace {

constexpr int TileSize = 32;
constexpr int BandHeight = 2 * TileSize;
constexpr int ChunkSize = 512;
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
	bool mirrored = toPixels.right.x<0, flipped = toPixels.up.y> 0;
	return {{mirrored ? -1.f : 1.f, 0}, {0, flipped ? -1.f : 1.f},
	    {mirrored ? left + pixels.x : left, flipped ? top + pixels.y : top}};
}

// One coordinate of the samples along a row, in 65536ths: start, start + step, ...
struct Steps
{
	std::int64_t step;
	double perStep;

	explicit Steps(std::int64_t step) : step(step), perStep(step ? 1. / static_cast<double>(step) : 0) {}

	// Narrows [from, to) to those samples that lie in [low, high).
	void Limit(std::int64_t start, std::int64_t low, std::int64_t high, int& from, int& to) const
	{
		auto inside = [&](int i) { return start + i * step >= low && start + i * step < high; };
		if (from >= to)
			return;
		if (step == 0) {
			if (!inside(0))
				to = from;
			return;
		}
		double a = static_cast<double>(low - start) * perStep, b = static_cast<double>(high - start) * perStep;
		from = std::max(from, static_cast<int>(std::clamp(std::min(a, b), -1e9, 1e9)));
		to = std::min(to, static_cast<int>(std::clamp(std::max(a, b), -1e9, 1e9)) + 2);
		// Reading outside a picture is not a matter of rounding.
		while (from < to && !inside(from))
			++from;
		while (from < to && !inside(to - 1))
			--to;
	}
};

std::int64_t Fixed(float value)
{
	return static_cast<std::int64_t>(value * 65536 + (value < 0 ? -0.5f : 0.5f));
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

Area Area::Common(const Area& other) const
{
	return {std::max(left, other.left), std::max(top, other.top), std::min(right, other.right),
	    std::min(bottom, other.bottom)};
}

bool Painter::Command::Covers(const Area& other) const
{
	bool solid = picture ? fits && picture->Solid() && tint.IsPlain() && !glows : color >> 24 == 255;
	return solid && area.Common(other) == other;
}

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
	commands.clear();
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
	Command command{};
	Vec2 a = toPixels(box.from), b = toPixels(box.to);
	auto whole = [](float value) { return static_cast<int>(std::lround(std::clamp(value, -1e6f, 1e6f))); };
	command.area = {
	    whole(std::min(a.x, b.x)), whole(std::min(a.y, b.y)), whole(std::max(a.x, b.x)), whole(std::max(a.y, b.y))};
	command.color = Picture::Pack(color);
	Add(command);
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
	Command command{.picture = picture, .part = part};
	command.glows = paint.glows;
	command.tint = TintOf(paint.color);
	if (command.tint.a == 0)
		return;
	command.fits = snapped && place.right == Vec2{1, 0} && place.up == Vec2{0, 1};
	// Smooth edges of an enlarged picture would be a blur. A panel's are enlarged only along themselves.
	const auto [less, more] = std::minmax({place.right.Length(), place.up.Length()});
	const bool isWhole = part.from == Vec2() && part.to == size;
	command.hardEdges = command.picture->SolidEdge() && (IsUpright(place, size) || (isWhole ? more : less) > 1.5f);
	command.back = place.Inverse();
	if (command.back.right == Vec2() && command.back.up == Vec2())
		return;
	float margin = snapped || command.hardEdges ? 0.f : more * 0.5f;
	command.area = Bounds(place, part.from, part.to, margin);
	Add(command);
}

void Painter::Add(Command& command)
{
	command.area = command.area.Common(clips.back());
	if (command.area.IsEmpty())
		return;
	std::uint64_t& hash = command.hash;
	Mix(hash, command.picture ? command.picture->Serial() : command.color);
	Mix(hash, command.back.right.x, command.back.right.y);
	Mix(hash, command.back.up.x, command.back.up.y);
	Mix(hash, command.back.origin.x, command.back.origin.y);
	Mix(hash, command.part.from.x, command.part.from.y);
	Mix(hash, command.part.to.x, command.part.to.y);
	Mix(hash, command.glows);
	Mix(hash, std::bit_cast<std::uint64_t>(command.tint));
	const Area& area = command.area;
	Mix(hash,
	    static_cast<std::uint64_t>(area.left) << 48 ^ static_cast<std::uint64_t>(area.top) << 32 ^
	        static_cast<std::uint64_t>(area.right) << 16 ^ static_cast<std::uint64_t>(area.bottom));
	commands.push_back(command);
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
	for (const Command& command : commands) {
		const Area& area = command.area;
		for (int row = area.top / TileSize; row <= (area.bottom - 1) / TileSize; ++row)
			for (int column = area.left / TileSize; column <= (area.right - 1) / TileSize; ++column)
				Mix(tiles[row * tileColumns + column], command.hash);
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
	std::size_t first = commands.size();
	while (first > 0 && !commands[first - 1].Covers(area))
		--first;
	if (first == 0) {
		Picture::Pixel color = Picture::Pack(background);
		for (int y = area.top; y < area.bottom; ++y)
			PixelRows::Set(frame.Row(y) + area.left, color, area.right - area.left);
	}
	for (std::size_t i = first ? first - 1 : 0; i < commands.size(); ++i) {
		Area common = commands[i].area.Common(area);
		if (!common.IsEmpty())
			Execute(commands[i], common);
	}
}

void Painter::Execute(const Command& command, const Area& area)
{
	if (command.picture) {
		command.fits ? Copy(command, area) : Sample(command, area);
		return;
	}
	for (int y = area.top; y < area.bottom; ++y)
		PixelRows::Fill(frame.Row(y) + area.left, command.color, area.right - area.left);
}

void Painter::Copy(const Command& command, const Area& area)
{
	const Picture& picture = *command.picture;
	int shiftX = static_cast<int>(command.back.origin.x), shiftY = static_cast<int>(command.back.origin.y);
	bool plain = command.tint.IsPlain() && !command.glows;
	Picture::Pixel chunk[ChunkSize];
	for (int y = area.top; y < area.bottom; ++y) {
		const Picture::Span& span = picture.SpanOf(y + shiftY);
		const Picture::Pixel* from = picture.Row(y + shiftY) + shiftX;
		Picture::Pixel* to = frame.Row(y);
		int left = std::max(area.left, span.from - shiftX), right = std::min(area.right, span.to - shiftX);
		if (left >= right)
			continue;
		if (plain) {
			int solidLeft = std::clamp(span.solidFrom - shiftX, left, right);
			int solidRight = std::clamp(span.solidTo - shiftX, solidLeft, right);
			PixelRows::Over(to + left, from + left, solidLeft - left);
			std::memcpy(to + solidLeft, from + solidLeft, (solidRight - solidLeft) * sizeof(Picture::Pixel));
			PixelRows::Over(to + solidRight, from + solidRight, right - solidRight);
			continue;
		}
		for (int x = left; x < right; x += ChunkSize) {
			int count = std::min(ChunkSize, right - x);
			std::copy_n(from + x, count, chunk);
			Lay(command, x, y, chunk, count);
		}
	}
}

void Painter::Sample(const Command& command, const Area& area)
{
	const Picture& picture = *command.picture;
	Picture::Pixel chunk[ChunkSize];
	Steps across(Fixed(command.back.right.x)), down(Fixed(command.back.right.y));
	int width = picture.Width(), height = picture.Height();
	// A sample lies between the centres of four pixels. At soft edges it may lie half outside.
	auto low = [&](float edge) { return edge <= 0 && !command.hardEdges ? Fixed(-1) + 1 : Fixed(edge - 0.5f); };
	auto high = [&](float edge, int size) {
		return edge >= size && !command.hardEdges ? Fixed(edge) : Fixed(edge - 0.5f);
	};
	std::int64_t lowU = low(command.part.from.x), highU = high(command.part.to.x, width);
	std::int64_t lowV = low(command.part.from.y), highV = high(command.part.to.y, height);
	for (int y = area.top; y < area.bottom; ++y) {
		// Counted from the command's own edge, every pixel comes out the same, whatever part is painted.
		Vec2 start = command.back({command.area.left + 0.5f, y + 0.5f});
		std::int64_t u = Fixed(start.x - 0.5f), v = Fixed(start.y - 0.5f);
		int from = area.left - command.area.left, to = area.right - command.area.left;
		across.Limit(u, lowU, highU, from, to);
		down.Limit(v, lowV, highV, from, to);
		// An upright picture is sampled between the same two rows all along, and only where they show anything.
		if (down.step == 0 && from < to) {
			const Picture::Span& upper = picture.SpanOf(std::clamp(static_cast<int>(v >> 16), 0, height - 1));
			const Picture::Span& lower = picture.SpanOf(std::clamp(static_cast<int>(v >> 16) + 1, 0, height - 1));
			const bool upperEmpty = upper.from == upper.to, lowerEmpty = lower.from == lower.to;
			if (upperEmpty && lowerEmpty)
				continue;
			const int shownTo = std::max(upperEmpty ? 0 : upper.to, lowerEmpty ? 0 : lower.to);
			across.Limit(u, Fixed(std::min(upper.from, lower.from) - 1.f), Fixed(shownTo + 0.f), from, to);
		}
		int inFrom = from, inTo = to;
		across.Limit(u, 0, Fixed(width - 1.f), inFrom, inTo);
		down.Limit(v, 0, Fixed(height - 1.f), inFrom, inTo);
		if (inFrom >= inTo)
			inFrom = inTo = to;
		for (int i = from; i < to;) {
			bool inside = i >= inFrom && i < inTo;
			int end = std::min(inside ? inTo : i < inFrom ? inFrom : to, i + ChunkSize);
			PixelRows::Line line{static_cast<std::int32_t>(u + i * across.step),
			    static_cast<std::int32_t>(v + i * down.step), static_cast<std::int32_t>(across.step),
			    static_cast<std::int32_t>(down.step)};
			if (inside)
				PixelRows::Sample(chunk, picture.Row(0), width, line, end - i);
			else
				PixelRows::SampleEdge(chunk, picture.Row(0), width, height, line, end - i, command.hardEdges);
			Lay(command, command.area.left + i, y, chunk, end - i);
			i = end;
		}
	}
}

// Colours the pixels and brings them into the frame.
void Painter::Lay(const Command& command, int x, int y, Picture::Pixel* pixels, int count)
{
	if (!command.tint.IsPlain())
		PixelRows::Multiply(pixels, count, command.tint);
	if (command.glows)
		PixelRows::Add(frame.Row(y) + x, pixels, count);
	else
		PixelRows::Over(frame.Row(y) + x, pixels, count);
}
