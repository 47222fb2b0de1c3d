#include "engine/draw/SpriteArt.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/draw/Allowance.h"
#include "engine/draw/Painter.h"

#include <algorithm>
#include <unordered_set>

namespace {

constexpr std::size_t MostCopiedPixels = 24'000'000;
// Smaller ones are read in less than a millisecond or two.
constexpr float LargePicture = 200'000;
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

const Sprite::Art::Shared& Sprite::Art::Master()
{
	lastSeen = frame;
	if (!master && !tried && !file.empty()) {
		tried = true;
		master = coming.valid() ? coming.get() : Picture::Load(file);
		if (master) {
			Allowance::Spend(master->Width() * ReadingCost, master->Height());
		} else {
			Log::Error("The picture " + file + " cannot be read");
			Assets::Lack(file);
		}
	}
	return master;
}

void Sprite::Art::Prepare()
{
	lastSeen = frame;
	if (master || tried || file.empty() || coming.valid() || !Painter::Exists())
		return;
	if (size.x * size.y * pixelsPerUnit * pixelsPerUnit >= LargePicture)
		coming = std::async(std::launch::async, [path = file] { return Picture::Load(path); });
}

Sprite::Art::Shared Sprite::Art::Near(float width, float height)
{
	Shared found = Master();
	for (std::size_t i = 0; found; ++i) {
		int w = (found->Width() + 1) / 2, h = (found->Height() + 1) / 2;
		if (w < width || h < height || found->Width() < 2 || found->Height() < 2)
			break;
		if (i == halves.size())
			halves.push_back(std::make_shared<const Picture>(found->Resized(w, h)));
		found = halves[i];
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

void Sprite::Art::Keep(Fitting& fitting, Picture picture)
{
	fitting.picture = std::make_shared<const Picture>(std::move(picture));
	Allowance::Spend(fitting.width, fitting.height);
	copiedPixels += PixelsOf(*fitting.picture);
	ArtWithCopies().insert(this);
}

Sprite::Art::Shared Sprite::Art::Copy(int width, int height, Vec2 exact)
{
	if (!Master() || width < 1 || height < 1 || width > 4096 || height > 4096)
		return nullptr;
	if (width == master->Width() && height == master->Height())
		return master;
	bool first = fittings.empty();
	Fitting& fitting = Ask(width, height, exact);
	if (!fitting.picture && (first || fitting.firstAsked < frame) && !Allowance::IsSpent())
		Keep(fitting, master->Resized(width, height));
	return fitting.picture;
}

Sprite::Art::Shared Sprite::Art::Panel(Vec2 units, float density)
{
	int width = static_cast<int>(std::lround(units.x * density));
	int height = static_cast<int>(std::lround(units.y * density));
	if (!Master() || width < 1 || height < 1 || width > 4096 || height > 4096)
		return nullptr;
	Fitting& fitting = Ask(width, height, units);
	if (!fitting.picture && (fitting.firstAsked == frame || Allowance::IsSpent()))
		for (const Fitting& other : fittings)
			if (other.picture && other.exact == units)
				return other.picture;
	if (!fitting.picture)
		Keep(fitting, MakePanel(width, height, density));
	return fitting.picture;
}

Picture Sprite::Art::MakePanel(int width, int height, float density) const
{
	Picture panel(width, height);
	struct Cut
	{
		float from[4];
		int to[4];
	};
	auto cut = [](float first, float last, float scale, int oldSize, int newSize, float newScale) {
		float shrink = std::min(1.f, newSize / std::max((first + last) * newScale, 1e-3f));
		int head = static_cast<int>(std::lround(first * newScale * shrink));
		int tail = std::min(static_cast<int>(std::lround(last * newScale * shrink)), newSize - head);
		return Cut{{0, first * scale, oldSize - last * scale, static_cast<float>(oldSize)},
		    {0, head, newSize - tail, newSize}};
	};
	Cut columns = cut(slice.left, slice.right, pixelsPerUnit, master->Width(), width, density);
	Cut rows = cut(slice.top, slice.bottom, pixelsPerUnit, master->Height(), height, density);
	for (int row = 0; row < 3; ++row)
		for (int column = 0; column < 3; ++column) {
			int w = columns.to[column + 1] - columns.to[column], h = rows.to[row + 1] - rows.to[row];
			if (w <= 0 || h <= 0)
				continue;
			// The middle is most of a panel, and needs no more than smooth samples while it is enlarged.
			const Vec2 step{(columns.from[2] - columns.from[1]) / w, (rows.from[2] - rows.from[1]) / h};
			const bool framed = std::min({slice.left, slice.right, slice.top, slice.bottom}) * pixelsPerUnit >= 2;
			if (row == 1 && column == 1 && framed && step.x <= 1 && step.y <= 1) {
				const auto fixed = [](float value) { return static_cast<std::int32_t>(value * 65536); };
				for (int y = 0; y < h; ++y)
					PixelRows::Sample(panel.Row(rows.to[1] + y) + columns.to[1], master->Row(0), master->Width(),
					    {fixed(columns.from[1] + step.x / 2 - 0.5f), fixed(rows.from[1] + step.y * (y + 0.5f) - 0.5f),
					        fixed(step.x), 0},
					    w);
				continue;
			}
			Picture part = master->Resized(
			    w, h, columns.from[column], rows.from[row], columns.from[column + 1], rows.from[row + 1]);
			for (int y = 0; y < h; ++y)
				std::copy_n(part.Row(y), w, panel.Row(rows.to[row] + y) + columns.to[column]);
		}
	panel.Finish();
	return panel;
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
	tried = false;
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
