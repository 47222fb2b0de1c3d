#pragma once

// Draws frames into a picture. It first only notes what is to be drawn; `Finish` compares the notes with those of the
// last frame and paints just the areas that changed. So a screen at rest costs next to nothing, and a moving piece
// costs no more than its surroundings. The same pixels come out for a window, a picture file and a test.

#include "engine/core/Crew.h"
#include "engine/draw/Changes.h"
#include "engine/draw/Sprite.h"

#include <vector>

// How something is drawn.
struct Paint
{
	// A part of the picture is shown from the left or from the bottom.
	enum class Fill
	{
		Whole,
		Horizontal,
		Vertical
	};

	Color color;
	Fill fill = Fill::Whole;
	float amount = 1;
	// The other way round: from the right, from the top.
	bool reversed = false;
	// Adds its light to what lies beneath.
	bool glows = false;
};

class Painter
{
public:
	Painter(int width, int height);
	Painter(const Painter&) = delete;
	// Whether anything has been drawn, or will be, since the program started.
	static bool Exists();
	int Width() const { return frame.Width(); }
	int Height() const { return frame.Height(); }

	// Its frames are watched as they come: see Allowance.h.
	bool isLive = false;

	void Begin(Color background = {0, 0, 0, 1});
	// Draws a sprite so that it fills a box. `toPixels` leads from the box's units (y up) to the painter's pixels (y
	// down).
	void Draw(const Sprite& sprite, const Affine& toPixels, const Box& box, const Paint& paint = {});
	// The same in nine parts, whose borders keep their width.
	void DrawPanel(const Sprite& sprite, const Affine& toPixels, const Box& box, const Paint& paint = {});
	// A picture that was made for this place, such as a text. It must last until `Finish`.
	void Draw(const Picture* picture, const Affine& toPixels, const Box& box, const Paint& paint = {});
	void Fill(Color color, const Affine& toPixels, const Box& box);

	// Nothing is drawn outside the box until the next PopClip.
	void PushClip(const Affine& toPixels, const Box& box);
	void PopClip() { clips.pop_back(); }
	bool CanSee(const Affine& toPixels, const Box& box) const;

	// Completes the frame, and tells what has changed since the last one.
	const std::vector<Area>& Finish();
	const Picture& Frame() const { return frame; }

private:
	// How a picture comes to lie on the frame.
	struct Place
	{
		// From its pixels to the frame's.
		Affine toFrame;
		// Its edges do not cut through any of those.
		bool snapped;
	};
	static Place Filling(Vec2 pixels, const Affine& toPixels, const Box& box);
	static Place Snapped(const Area& area, const Affine& toPixels);
	static Place Fitting(Vec2 pixels, const Affine& toPixels, const Box& box);

	bool Shows(const Sprite& sprite, const Affine& toPixels, const Box& box, const Paint& paint) const;
	void Note(const Picture& picture, const Place& place, const Paint& paint);
	void Note(const Picture& picture, const Place& place, const Box& part, const Paint& paint);
	void Add(Stroke stroke);
	void Repaint(const std::vector<Area>& changed);
	void Repaint(const Area& area);

	Picture frame;
	Color background;
	std::vector<Area> clips;
	std::vector<Stroke> strokes;
	Changes changes;
	// Helps where somebody waits for a large change.
	static constexpr int MostThreads = 4;
	Crew crew{MostThreads - 1};
};
