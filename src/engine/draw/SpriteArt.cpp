#include "engine/draw/SpriteArt.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/draw/Allowance.h"
#include "engine/draw/Painter.h"

#include <algorithm>
#include <unordered_set>

namespace {

constexpr std::size_t MostCopiedPixels = 24'000'000;
// Smaller ones are read in a fraction of a millisecond.
constexpr float LargePicture = 20'000;
// Reading a pixel costs as much as making so many.
constexpr int ReadingCost = 2;

std::uint32_t frame = 1;
std::size_t copiedPixels = 0;

std::unordered_set<Sprite::Art*>& ArtWithCopies()
{
	static auto& set = *new std::unordered_set<Sprite::Art*>;
	return set;
}

std::size_t PixelsOf(const Picture& picture)
{
	return static_cast<std::size_t>(picture.Width()) * picture.Height();
}

} // namespace

Sprite::Art::~Art()
{
	DropOldCopies(frame + 1);
}

const Picture* Sprite::Art::Master()
{
	lastSeen = frame;
	if (master || file.empty())
		return master.get();
	const bool isRead = coming.valid();
	master = isRead ? coming.get() : Picture::Load(file);
	coming = {};
	if (!master) {
		Log::Error("The picture " + file + " cannot be read");
		Assets::Lack(file);
		file.clear();
	} else if (!isRead) {
		Allowance::Spend(master->Width() * ReadingCost, master->Height());
	}
	return master.get();
}

void Sprite::Art::Prepare()
{
	lastSeen = frame;
	if (master || file.empty() || coming.valid() || !Painter::Exists())
		return;
	if (size.x * size.y * pixelsPerUnit * pixelsPerUnit < LargePicture)
		return;
	coming = World::Current().crew.Share([path = file] { return Shared(Picture::Load(path)); });
}

const Picture* Sprite::Art::Near(float width, float height)
{
	const Picture* found = master.get();
	for (std::size_t i = 0;; ++i) {
		int w = (found->Width() + 1) / 2, h = (found->Height() + 1) / 2;
		if (w < width || h < height || found->Width() < 2 || found->Height() < 2)
			break;
		if (i == halves.size()) {
			if (Allowance::IsSpent())
				break;
			halves.push_back(std::make_shared<const Picture>(found->Resized(w, h)));
			Allowance::Spend(w, h);
		}
		found = halves[i].get();
	}
	return found;
}

Sprite::Art::Fitting& Sprite::Art::Ask(int width, int height, Vec2 exact)
{
	for (Fitting& fitting : fittings)
		if (fitting.width == width && fitting.height == height && fitting.exact == exact) {
			fitting.lastAsked = frame;
			return fitting;
		}
	// Passing sizes would pile up.
	std::erase_if(fittings, [](const Fitting& old) { return !old.picture && old.lastAsked + 2 < frame; });
	fittings.push_back({width, height, exact, frame, frame, nullptr});
	return fittings.back();
}

template <class Make>
const Picture* Sprite::Art::Kept(int width, int height, Vec2 exact, const Make& make)
{
	if (width < 1 || height < 1 || width > 4096 || height > 4096)
		return nullptr;
	// The first size that is asked for mostly stays.
	const bool first = fittings.empty();
	Fitting& fitting = Ask(width, height, exact);
	if (!fitting.picture && (first || fitting.firstAsked < frame) && !Allowance::IsSpent()) {
		fitting.picture = std::make_shared<const Picture>(make());
		Allowance::Spend(width, height);
		copiedPixels += PixelsOf(*fitting.picture);
		ArtWithCopies().insert(this);
	}
	return fitting.picture.get();
}

const Picture* Sprite::Art::Copy(int width, int height, Vec2 exact)
{
	if (width == master->Width() && height == master->Height())
		return master.get();
	return Kept(width, height, exact, [&] { return master->Resized(width, height); });
}

// `scale` pixels for a unit of the borders. If they find no room they shrink together.
Sprite::Art::Parts Sprite::Art::Divide(Vec2 pixels, Vec2 scale, bool whole) const
{
	const auto fit = [&](float value) { return whole ? std::round(value) : value; };
	const auto cut = [&](float first, float last, float length) -> Cuts {
		length = fit(length);
		const float shrink = std::min(1.f, length / std::max(first + last, 1e-3f));
		const float head = fit(first * shrink);
		return {0, head, std::max(head, length - fit(last * shrink)), length};
	};
	return {cut(slice.left * scale.x, slice.right * scale.x, pixels.x),
	    cut(slice.top * scale.y, slice.bottom * scale.y, pixels.y)};
}

Picture Sprite::Art::MakePanel(const Parts& parts) const
{
	const Parts own = Divide(size * pixelsPerUnit, {pixelsPerUnit, pixelsPerUnit}, false);
	Picture panel(static_cast<int>(parts.x[3]), static_cast<int>(parts.y[3]));
	for (int row = 0; row < 3; ++row)
		for (int column = 0; column < 3; ++column) {
			const int left = static_cast<int>(parts.x[column]), width = static_cast<int>(parts.x[column + 1]) - left;
			const int top = static_cast<int>(parts.y[row]), height = static_cast<int>(parts.y[row + 1]) - top;
			if (width == 0 || height == 0)
				continue;
			const Picture part =
			    master->Resized(width, height, own.x[column], own.y[row], own.x[column + 1], own.y[row + 1]);
			for (int i = 0; i < height; ++i)
				std::copy_n(part.Row(i), width, panel.Row(top + i) + left);
		}
	panel.Finish();
	return panel;
}

Sprite::Art::Panel Sprite::Art::PanelOf(Vec2 units, float density)
{
	const Parts target = Divide(units * density, {density, density}, true);
	// The copy's middle is no larger than the picture's own.
	const auto shortened = [&](const Cuts& cuts, float middle) {
		const float spare = std::max(cuts[2] - cuts[1] - std::max(std::round(middle * density), 1.f), 0.f);
		return Cuts{0, cuts[1], cuts[2] - spare, cuts[3] - spare};
	};
	const Parts source{
	    shortened(target.x, size.x - slice.left - slice.right), shortened(target.y, size.y - slice.top - slice.bottom)};
	// The same size at another density has other borders.
	if (const Picture* copy = Kept(static_cast<int>(source.x[3]), static_cast<int>(source.y[3]), size * density,
	        [&] { return MakePanel(source); }))
		return {copy, source, target, true};

	const Picture* near = Near(size.x * density, size.y * density);
	const Vec2 pixels{static_cast<float>(near->Width()), static_cast<float>(near->Height())};
	const Vec2 scale{pixels.x / size.x, pixels.y / size.y};
	return {near, Divide(pixels, scale, false), Divide(units * scale, scale, false), false};
}

void Sprite::Art::DropOldCopies(std::uint32_t before)
{
	std::erase_if(fittings, [&](const Fitting& fitting) {
		if (fitting.lastAsked >= before)
			return false;
		if (fitting.picture)
			copiedPixels -= PixelsOf(*fitting.picture);
		return true;
	});
	if (std::none_of(
	        fittings.begin(), fittings.end(), [](const Fitting& fitting) { return fitting.picture != nullptr; }))
		ArtWithCopies().erase(this);
}

void Sprite::Art::ReleaseIfUnseen()
{
	if (file.empty() || frame - lastSeen < 60)
		return;
	coming = {};
	if (!master)
		return;
	DropOldCopies(frame + 1);
	fittings.shrink_to_fit();
	halves.clear();
	master.reset();
}

void Sprite::Art::NextFrame()
{
	++frame;
	// Half a minute unseen goes first; if that is not enough, all that this picture does not need.
	for (std::uint32_t unseen : {1800u, 1u}) {
		if (copiedPixels <= MostCopiedPixels)
			return;
		auto all = ArtWithCopies();
		for (Art* art : all)
			art->DropOldCopies(frame > unseen ? frame - unseen : 0);
	}
}
