#pragma once

// Small things that fly: a burst at every show, or a stream for as long as it is shown. All is said in data. Where each
// one is follows from when and how it set out, so nothing is carried on from frame to frame: what nobody draws costs
// nothing, and no chance of the game is drawn.
//
//	"Particles": { "Sprites": ["effects/wood-1", "effects/wood-2"], "Count": 8, "Life": [0.4, 0.6], "Speed": [2, 4],
//		"Gravity": -14, "Turn": [-400, 400], "Size": [0.15, 0.3], "Sizes": [1, 1, 0] }
//
// A pair of numbers is a range, of which everyone takes its own part. Lengths are in the object's own units.

#include "engine/draw/Graphic.h"
#include "engine/draw/Sprite.h"

#include <optional>
#include <vector>

class Particles : public Graphic
{
public:
	// The first ones come at once. Then so many a second come, for some seconds; 0 seconds = as long as it is shown.
	int Count = 0;
	float Rate = 0;
	float Duration = 0;
	Vec2 Life = {0.3f, 0.5f};

	// They set out within a box around the object, or from a ring, in which case `Direction` counts from their way
	// outwards.
	Vec2 Area;
	float Ring = 0;
	// Degrees, 0 is to the right; as many to both sides as half the spread.
	float Direction = 90;
	float Spread = 360;
	Vec2 Speed = {1, 2};
	float Gravity = 0;
	// How much of its speed one loses: at 5 it has nearly stopped after half a second.
	float Drag = 0;

	std::vector<Sprite> Sprites;
	// The width of their picture, and what becomes of it from the beginning of their life to its end.
	Vec2 Size = {0.2f, 0.3f};
	std::vector<float> Sizes = {1, 0};
	// Each one takes one of the tints; all of them go through the colours. The graphic's own colour is laid over
	// everything.
	std::vector<Color> Tints;
	std::vector<Color> Colors;
	Vec2 Angle;
	Vec2 Turn;
	bool Glows = false;
	// Stays where it is when the object moves on, as a trail.
	bool StaysBehind = false;

	Particles() { takesTouches = false; }
	// How many there were in the last drawing.
	std::size_t Flying() const { return flying.size(); }

	void OnEnable() override;
	void Draw(Painter& painter, const Affine& toPixels, float groupAlpha) override;
	Box GetBox() const override { return Box::Around({}, Area); }

private:
	struct Particle
	{
		double born;
		float life;
		Vec2 from;
		Vec2 speed;
		float size;
		float angle;
		float turn;
		std::size_t sprite;
		Color tint;
	};
	// Brings out those that have set out since the last picture.
	void Emit(double now);
	void EmitStream(double now, const Affine& place);
	void Add(double born, const Affine& place);
	Vec2 PlaceAfter(const Particle& one, float age) const;

	std::vector<Particle> flying;
	double begun = 0;
	// When the next one of the stream sets out.
	double next = 0;
	// Where the object was in the last picture; none before the first.
	std::optional<Affine> lastPlace;
};
