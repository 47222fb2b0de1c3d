#pragma once

// What stands behind a Sprite: its large picture, and copies of it in the sizes in which it is shown. Scaling a picture
// down well costs much more than laying down a copy that fits.

#include "engine/draw/Sprite.h"

#include <array>
#include <cstdint>
#include <future>
#include <vector>

class Sprite::Art
{
public:
	using Shared = std::shared_ptr<const Picture>;

	std::string name;
	// What its pixels are read from; none where there are none, or no more.
	std::string file;
	Vec2 size;
	float pixelsPerUnit = 1;
	Slice slice;

	explicit Art(Shared master = nullptr) : master(std::move(master)) {}
	~Art();
	Art(const Art&) = delete;
	Art& operator=(const Art&) = delete;

	// The picture as it was read, at the first call. None if there is nothing to draw, now or later; what follows asks
	// only where there is.
	const Picture* Master();
	bool IsRead() const { return master != nullptr; }
	// Another thread has not finished reading it.
	bool IsComing() const
	{
		return coming.valid() && coming.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
	}
	// Begins to read a large picture on another thread, if anything is drawn at all.
	void Prepare();
	// The smallest of the master's halved versions that is at least that large.
	const Picture* Near(float width, float height);
	// A copy of width x height pixels for something that is shown `exact` large. None yet while it grows or shrinks, or
	// if this frame has no time left to make one: then `Near` will do.
	const Picture* Copy(int width, int height, Vec2 exact);

	// Along one side of a panel, in pixels: where it begins, its borders meet its middle, and it ends.
	using Cuts = std::array<float, 4>;
	struct Parts
	{
		Cuts x;
		Cuts y;
	};
	// The nine parts of a picture, and what they become on a panel. At rest both lie on whole pixels, and only the
	// middle ones are stretched.
	struct Panel
	{
		const Picture* picture;
		Parts source;
		Parts target;
		bool rests;
	};
	// For a panel of that size, `density` pixels for a unit.
	Panel PanelOf(Vec2 units, float density);

	// Frees all pixels if nobody saw or prepared them in the last second; they are read again when they are needed.
	void ReleaseIfUnseen();
	// Tells resting sizes from passing ones, and keeps the memory for copies within bounds.
	static void NextFrame();

private:
	struct Fitting
	{
		int width;
		int height;
		Vec2 exact;
		std::uint32_t firstAsked;
		std::uint32_t lastAsked;
		Shared picture;
	};
	Fitting& Ask(int width, int height, Vec2 exact);
	template <class Make>
	const Picture* Kept(int width, int height, Vec2 exact, const Make& make);
	Parts Divide(Vec2 pixels, Vec2 scale, bool whole) const;
	Picture MakePanel(const Parts& parts) const;
	void DropOldCopies(std::uint32_t before);

	Shared master;
	std::vector<Shared> halves;
	std::vector<Fitting> fittings;
	std::shared_future<Shared> coming;
	std::uint32_t lastSeen = 0;
};
