#pragma once

// A picture of the game's art, by its name: "pieces/red". A Sprite is a light value; the pixels are read when it is
// first drawn and are shared by all who name it. Pictures made while the game runs are sprites too.

#include "engine/core/Describe.h"
#include "engine/draw/Picture.h"

#include <memory>
#include <string>

class Sprite
{
public:
	// Borders that keep their size when the sprite is stretched as a panel, in its own units.
	struct Slice
	{
		float left = 0;
		float top = 0;
		float right = 0;
		float bottom = 0;
	};
	class Art;

	Sprite() = default;
	// An unknown name is reported once; such a sprite is drawn as nothing.
	explicit Sprite(const std::string& name);
	explicit Sprite(Picture picture, float pixelsPerUnit = 1, Slice slice = {0, 0, 0, 0});
	static bool Exists(const std::string& name);

	// Frees the memory of pictures that are not on the screen.
	static void ReleaseUnused();

	// None was named, which is not the same as a missing one.
	bool IsEmpty() const { return !art; }
	// There is a picture.
	explicit operator bool() const;
	bool operator==(const Sprite&) const = default;
	const std::string& Name() const;
	// In its own units: 256 are one cell of a board, one is one unit of a canvas.
	Vec2 Size() const;
	const Slice& Borders() const;
	// It will be drawn soon: large pictures are read meanwhile.
	void Prepare() const;
	// The pixels as they were read; none if there are none.
	const Picture* Pixels() const;

private:
	friend class Painter;
	std::shared_ptr<Art> art;
};

template <>
struct Reader<Sprite> : ValueReader<Sprite>
{
	static Sprite Read(const Json& json);
};
