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
constexpr int LongestCopy = 4096;
// Smaller ones are read in a fraction of a millisecond.
constexpr float LargePicture = 20'000;
// Reading a pixel costs as much as making so many.
constexpr int ReadingCost = 2;

std::uint32_t frame = 1;
std::size_t copiedPixels = 0;

std::unordered_set<Sprite::Art*>& AllArt()
{
	static auto& all = *new std::unordered_set<Sprite::Art*>;
	return all;
}

// Its pixels count as copied for as long as anybody holds it.
std::shared_ptr<const Picture> Counted(Picture made)
{
	const std::size_t pixels = static_cast<std::size_t>(made.Width()) * made.Height();
	copiedPixels += pixels;
	return {new Picture(std::move(made)), [pixels](const Picture* copy) {
		        copiedPixels -= pixels;
		        delete copy;
	        }};
}

} // namespace

Sprite::Art::Art(std::shared_ptr<const Picture> master) : master(std::move(master))
{
	AllArt().insert(this);
}

Sprite::Art::~Art()
{
	AllArt().erase(this);
}

const Picture* Sprite::Art::Master()
{
	lastSeen = frame;
	if (master || file.empty())
		return master.get();
	const bool isRead = coming.valid();
	master = isRead ? coming.get() : Picture::Load(Assets::Path(file));
	coming = {};
	if (!master) {
		Log::Error("The picture " + Assets::Path(file) + " cannot be read");
		Assets::Lack(file);
		file.clear();
	} else if (!isRead) {
		Allowance::Spend(master->Width() * ReadingCost, master->Height());
	}
	return master.get();
}

bool Sprite::Art::IsComing() const
{
	return coming.valid() && coming.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

void Sprite::Art::Prepare()
{
	lastSeen = frame;
	if (master || file.empty() || coming.valid() || !Painter::Exists())
		return;
	if (size.x * size.y * pixelsPerUnit * pixelsPerUnit < LargePicture)
		return;
	coming = World::Current().crew.Share(
	    [path = Assets::Path(file)] { return std::shared_ptr<const Picture>(Picture::Load(path)); });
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

const Picture* Sprite::Art::Copy(int width, int height, Vec2 exact)
{
	if (width == master->Width() && height == master->Height())
		return master.get();
	return Copy(width, height, exact, [&] { return master->Resized(width, height); });
}

const Picture* Sprite::Art::Copy(int width, int height, Vec2 exact, const std::function<Picture()>& make)
{
	if (width < 1 || height < 1 || width > LongestCopy || height > LongestCopy)
		return nullptr;
	// The first size that is asked for mostly stays. Any other rests if it is asked for in a second frame.
	const bool isFirst = shown.empty();
	auto found = std::ranges::find_if(shown,
	    [&](const Shown& known) { return known.width == width && known.height == height && known.exact == exact; });
	if (found == shown.end()) {
		// Passing sizes would pile up.
		std::erase_if(shown, [](const Shown& old) { return !old.copy && old.lastAsked + 2 < frame; });
		found = shown.insert(shown.end(), {width, height, exact, frame, frame, nullptr});
	}
	found->lastAsked = frame;
	if (!found->copy && (isFirst || found->firstAsked < frame) && !Allowance::IsSpent()) {
		found->copy = Counted(make());
		Allowance::Spend(width, height);
	}
	return found->copy.get();
}

void Sprite::Art::ReleaseIfUnseen()
{
	if (file.empty() || frame - lastSeen < 60)
		return;
	master = nullptr;
	coming = {};
	halves.clear();
	shown = {};
}

void Sprite::Art::NextFrame()
{
	++frame;
	// First go the copies that nobody saw for half a minute; if that is not enough, all that this frame does not show.
	for (const std::uint32_t unseen : {1800, 1})
		if (copiedPixels > MostCopiedPixels)
			for (Art* art : AllArt())
				std::erase_if(art->shown, [&](const Shown& old) { return old.lastAsked + unseen < frame; });
}
