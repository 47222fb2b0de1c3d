#include "engine/draw/SpriteArt.h"

#include "engine/core/Assets.h"
#include "engine/core/Crew.h"
#include "engine/core/Log.h"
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
constexpr int Readers = 2;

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
		coming = {};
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
	if (size.x * size.y * pixelsPerUnit * pixelsPerUnit < LargePicture)
		return;
	static Crew readers(Readers);
	coming = readers.Share([path = file] { return Shared(Picture::Load(path)); });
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

Sprite::Art::Shared Sprite::Art::Kept(int width, int height, Vec2 exact, const std::function<Picture()>& make)
{
	if (!Master() || width < 1 || height < 1 || width > 4096 || height > 4096)
		return nullptr;
	if (width == master->Width() && height == master->Height())
		return master;
	bool first = fittings.empty();
	Fitting& fitting = Ask(width, height, exact);
	if (!fitting.picture && (first || fitting.firstAsked < frame) && !Allowance::IsSpent()) {
		fitting.picture = std::make_shared<const Picture>(make());
		Allowance::Spend(width, height);
		copiedPixels += PixelsOf(*fitting.picture);
		ArtWithCopies().insert(this);
	}
	return fitting.picture;
}

Sprite::Art::Shared Sprite::Art::Copy(int width, int height, Vec2 exact)
{
	return Kept(width, height, exact, [&] { return master->Resized(width, height); });
}

Sprite::Art::Shared Sprite::Art::PanelCopy(const Cuts& columns, const Cuts& rows, float density)
{
	struct Axis
	{
		float from[4];
		int to[4];
	};
	const auto axis = [&](const Cuts& cuts, float first, float last, float length) {
		const int head = static_cast<int>(cuts[1]), tail = static_cast<int>(cuts[3] - cuts[2]);
		const int own = std::max(static_cast<int>(std::lround((length - first - last) * density)), 1);
		const int middle = head + std::min(own, static_cast<int>(cuts[2] - cuts[1]));
		return Axis{{0, first * pixelsPerUnit, (length - last) * pixelsPerUnit, length * pixelsPerUnit},
		    {0, head, middle, middle + tail}};
	};
	const Axis x = axis(columns, slice.left, slice.right, size.x), y = axis(rows, slice.top, slice.bottom, size.y);
	return Kept(x.to[3], y.to[3], size, [&] {
		Picture copy(x.to[3], y.to[3]);
		for (int row = 0; row < 3; ++row)
			for (int column = 0; column < 3; ++column) {
				const int width = x.to[column + 1] - x.to[column], height = y.to[row + 1] - y.to[row];
				if (width == 0 || height == 0)
					continue;
				const Picture part =
				    master->Resized(width, height, x.from[column], y.from[row], x.from[column + 1], y.from[row + 1]);
				for (int i = 0; i < height; ++i)
					std::copy_n(part.Row(i), width, copy.Row(y.to[row] + i) + x.to[column]);
			}
		copy.Finish();
		return copy;
	});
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
