#pragma once

// What stands behind a Sprite: its large picture, and copies of it in the sizes in which it is shown. Scaling a picture
// down well costs much more than laying down a copy that fits.

#include "engine/draw/Sprite.h"

#include <cstdint>
#include <functional>
#include <future>
#include <vector>

class Sprite::Art
{
public:
	std::string name;
	// The asset that its pixels are read from; none where there are none, or no more.
	std::string file;
	Vec2 size;
	float pixelsPerUnit = 1;
	Slice slice;

	explicit Art(std::shared_ptr<const Picture> master = nullptr);
	~Art();
	Art(const Art&) = delete;
	Art& operator=(const Art&) = delete;

	// The picture, which the first call reads. None if there is nothing to draw; what follows is for art that has one.
	const Picture* Master();
	bool IsRead() const { return master != nullptr; }
	// Another thread has not finished reading it.
	bool IsComing() const;
	// Begins to read a large picture on another thread, if anything is drawn at all.
	void Prepare();

	// A copy of width x height pixels for something that is shown `exact` large. None yet while it grows or shrinks, or
	// if this frame has no time left to make one: then `Near` will do.
	const Picture* Copy(int width, int height, Vec2 exact);
	const Picture* Copy(int width, int height, Vec2 exact, const std::function<Picture()>& make);
	// The smallest of the master's halved versions that is at least that large.
	const Picture* Near(float width, float height);

	// Frees all pixels if nobody saw or prepared them in the last second; they are read again when they are needed.
	void ReleaseIfUnseen();
	// Tells resting sizes from passing ones, and keeps the memory for copies within bounds.
	static void NextFrame();

private:
	// A size in which it is shown.
	struct Shown
	{
		int width;
		int height;
		Vec2 exact;
		std::uint32_t firstAsked;
		std::uint32_t lastAsked;
		// None until it rests.
		std::shared_ptr<const Picture> copy;
	};

	std::shared_ptr<const Picture> master;
	std::shared_future<std::shared_ptr<const Picture>> coming;
	std::vector<std::shared_ptr<const Picture>> halves;
	std::vector<Shown> shown;
	std::uint32_t lastSeen = 0;
};
