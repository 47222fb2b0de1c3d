#include "engine/draw/Painter.h"

#include "engine/draw/Allowance.h"
#include "engine/draw/Panel.h"

#include <algorithm>
#include <atomic>
#include <thread>

namespace {

constexpr int BandHeight = 64;
constexpr int PixelsAThread = 200'000; // fewer are not worth starting one

bool exists = false;

// In the painter's pixels.
Vec2 SizeOf(const Affine& toPixels, const Box& box)
{
	return Vec2{toPixels.right.Length(), toPixels.up.Length()} * box.Size();
}

bool IsUpright(const Affine& toPixels, Vec2 size)
{
	return std::abs(toPixels.right.y * size.x) < 0.05f && std::abs(toPixels.up.x * size.y) < 0.05f;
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

PixelRows::Tint TintOf(Color color)
{
	auto factor = [](float value) { return static_cast<std::uint16_t>(std::clamp(value, 0.f, 1.f) * 256 + 0.5f); };
	float alpha = std::clamp(color.a, 0.f, 1.f);
	return {factor(alpha), factor(color.r * alpha), factor(color.g * alpha), factor(color.b * alpha)};
}

// What fades in is drawn before anything of it can be seen, so that its copies are made.
bool IsOnlyMadeReady(const Paint& paint)
{
	return TintOf(paint.color).a == 0;
}

} // namespace

Painter::Painter(int width, int height) : frame(width, height), changes(width, height)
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
	const bool waits = !sprite.art->IsRead() && Allowance::PutOff(paint.color.a < 1, sprite.art->IsComing());
	return !waits && sprite.art->Master();
}

// A picture of so many pixels fills the box.
Painter::Place Painter::Filling(Vec2 pixels, const Affine& toPixels, const Box& box)
{
	const Vec2 size = box.Size();
	return {toPixels * Affine{{size.x / pixels.x, 0}, {0, -size.y / pixels.y}, {box.from.x, box.to.y}}, false};
}

// Pixel on pixel, mirrored as `toPixels` says.
Painter::Place Painter::Snapped(const Area& area, const Affine& toPixels)
{
	const bool mirrored = toPixels.right.x < 0;
	const bool flipped = toPixels.up.y > 0;
	const Vec2 origin{
	    static_cast<float>(mirrored ? area.right : area.left), static_cast<float>(flipped ? area.bottom : area.top)};
	return {{{mirrored ? -1.f : 1.f, 0}, {0, flipped ? -1.f : 1.f}, origin}, true};
}

// Snapped if the box needs about as many pixels as there are.
Painter::Place Painter::Fitting(Vec2 pixels, const Affine& toPixels, const Box& box)
{
	const Vec2 missing = SizeOf(toPixels, box) - pixels;
	const bool fits = IsUpright(toPixels, box.Size()) && std::abs(missing.x) < 0.75f && std::abs(missing.y) < 0.75f;
	return fits ? Snapped(Area::Centered(toPixels, box, pixels), toPixels) : Filling(pixels, toPixels, box);
}

void Painter::Draw(const Sprite& sprite, const Affine& toPixels, const Box& box, const Paint& paint)
{
	if (!Shows(sprite, toPixels, box, paint))
		return;
	const Vec2 size = SizeOf(toPixels, box);
	if (IsUpright(toPixels, box.Size())) {
		// Neighbours meet without a gap if they are solid. All others keep their size while they move.
		const Area area =
		    sprite.art->Master()->SolidEdge() ? Area::Nearest(toPixels, box) : Area::Centered(toPixels, box, size);
		if (const Picture* copy = sprite.art->Copy(area.Width(), area.Height(), size)) {
			Note(*copy, Snapped(area, toPixels), paint);
			return;
		}
		if (IsOnlyMadeReady(paint)) {
			Allowance::NoteMissingCopy();
			return;
		}
	}
	const Picture& near = *sprite.art->Near(size.x, size.y);
	Note(near, Filling(near.Size(), toPixels, box), paint);
}

void Painter::DrawPanel(const Sprite& sprite, const Affine& toPixels, const Box& box, const Paint& paint)
{
	if (!Shows(sprite, toPixels, box, paint))
		return;
	const Panel panel = Panel::Of(*sprite.art, box.Size(), toPixels.up.Length());
	const Vec2 size = panel.target.Size();
	const Place place = panel.rests ? Fitting(size, toPixels, box) : Filling(size, toPixels, box);
	for (const Panel::Piece& piece : panel.PiecesIn(ShownPart(paint, size)))
		Note(*panel.picture, {place.toFrame * piece.toPanel, place.snapped}, piece.part, paint);
}

void Painter::Draw(const Picture* picture, const Affine& toPixels, const Box& box, const Paint& paint)
{
	if (picture && paint.color.a > 0 && CanSee(toPixels, box))
		Note(*picture, Fitting(picture->Size(), toPixels, box), paint);
}

void Painter::Fill(Color color, const Affine& toPixels, const Box& box)
{
	if (color.a <= 0 || !CanSee(toPixels, box))
		return;
	if (IsUpright(toPixels, box.Size())) {
		Add({.color = Picture::Pack(color), .area = Area::Nearest(toPixels, box)});
		return;
	}
	static const Picture white = [] {
		Picture picture(1, 1, Color{});
		picture.Finish();
		return picture;
	}();
	Note(white, Filling({1, 1}, toPixels, box), {.color = color});
}

void Painter::Note(const Picture& picture, const Place& place, const Paint& paint)
{
	Note(picture, place, ShownPart(paint, picture.Size()), paint);
}

void Painter::Note(const Picture& picture, const Place& place, const Box& part, const Paint& paint)
{
	const Affine back = place.toFrame.Inverse();
	const bool isFlat = back.right == Vec2() && back.up == Vec2();
	if (isFlat || part.from.x >= part.to.x || part.from.y >= part.to.y || IsOnlyMadeReady(paint))
		return;
	const Affine& toFrame = place.toFrame;
	const auto [less, more] = std::minmax({toFrame.right.Length(), toFrame.up.Length()});
	// Where a picture is enlarged, soft edges would be a blur. A panel's parts are enlarged only along themselves.
	const bool isWhole = part.from == Vec2() && part.to == picture.Size();
	const bool hardEdges =
	    picture.SolidEdge() && (IsUpright(toFrame, picture.Size()) || (isWhole ? more : less) > 1.5f);
	Add({.picture = &picture,
	    .area = Area::Around(toFrame, part, place.snapped || hardEdges ? 0 : more / 2),
	    .back = back,
	    .part = part,
	    .tint = TintOf(paint.color),
	    .glows = paint.glows,
	    .fits = place.snapped && toFrame.right == Vec2{1, 0} && toFrame.up == Vec2{0, 1},
	    .hardEdges = hardEdges});
}

void Painter::Add(Stroke stroke)
{
	stroke.area = stroke.area.Common(clips.back());
	if (!stroke.area.IsEmpty())
		strokes.push_back(stroke);
}

void Painter::PushClip(const Affine& toPixels, const Box& box)
{
	clips.push_back(Area::Around(toPixels, box, -0.5f).Common(clips.back()));
}

bool Painter::CanSee(const Affine& toPixels, const Box& box) const
{
	return !Area::Around(toPixels, box, 1).Common(clips.back()).IsEmpty();
}

const std::vector<Area>& Painter::Finish()
{
	const std::vector<Area>& changed = changes.Find(strokes, Picture::Pack(background));
	Repaint(changed);
	Sprite::Art::NextFrame();
	return changed;
}

// Band by band, so that the pixels stay in the processor's cache from one layer to the next. Bands do not overlap, so
// where somebody waits for a large change, several threads share them.
void Painter::Repaint(const std::vector<Area>& changed)
{
	std::vector<Area> bands;
	int pixels = 0;
	for (const Area& area : changed) {
		pixels += area.Width() * area.Height();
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

void Painter::Repaint(const Area& area)
{
	// What a solid picture hides need not be drawn.
	std::size_t first = strokes.size();
	while (first > 0 && !strokes[first - 1].Covers(area))
		--first;
	if (first == 0) {
		Picture::Pixel color = Picture::Pack(background);
		for (int y = area.top; y < area.bottom; ++y)
			PixelRows::Set(frame.Row(y) + area.left, color, area.Width());
	}
	for (std::size_t i = first ? first - 1 : 0; i < strokes.size(); ++i)
		strokes[i].PaintOn(frame, area);
}
