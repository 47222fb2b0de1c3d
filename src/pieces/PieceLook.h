#pragma once

// What is seen of a piece. Its object stands where the rules see it; swaps, slides, jumps and pulses move its picture,
// the child in `Picture`. They are only for the eye: no rule waits for one, and where nobody looks nothing moves.

#include "engine/draw/Sprite.h"
#include "pieces/FlightTarget.h"

#include <functional>
#include <string_view>
#include <vector>

class SpriteRenderer;

class PieceLook : public FlightTarget
{
public:
	Vec3 SeenAt() const;
	void SetJewelTipsAni(Vec2 way = {});    // the pulse of a hint; leans this way, where it is to be moved
	void ShowTouch();                       // under the finger
	void ShowGather();                      // swells before it slides onto a new special piece
	void ShowCharge(float seconds);         // swells, and draws itself together just before it bursts
	void ShowSlide(Vec3 to, float seconds); // its picture goes there, and comes back when the piece is shown again
	void ShowSwap(Vec3 to, float seconds, bool inFront);
	void ShowAt(Vec3 place, float seconds, bool inFront = false); // its picture goes there evenly, and stays
	void ShowShrink(float seconds, float turn = 0);
	void ShowGrow(float seconds);
	void ShowDrop(Vec3 from, Vec2 size); // falls onto its cell, and is as small as this at first
	void SetJewelShakeAni();             // shakes its head
	void ShowHops(float seconds);        // two of them, on the spot
	void SetJewelOrbShakeAni();          // swells and trembles: lightning has chosen it
	void SetJewelVerticalAni();          // offered: gathers strength along its column
	void SetJewelHorizontalAni();        // offered: or along its row
	void ShowArrival(float size = 0.7f); // it has become something better, and grows from this size
	void HidePicture();
	void ShowLaser(bool isShow); // offered: a laser is aimed at it: it is marked, and stands before everything else

	// ---- Parts of its template ----
	Ref<Object> Picture;      // everything that is seen of it
	Ref<SpriteRenderer> Face; // the piece itself, on Picture
	// By PowerUp: plain, and for plain pieces then the line piece, along its row and upright, and the area bomb.
	std::vector<Sprite> Faces;
	// For kinds that have one template for all colours; in the order of Colors::Pictures.
	std::vector<Sprite> ColorFaces;
	// Lily pads and gift boxes: entry n - 1 with n hit points.
	std::vector<Sprite> LilipadRes;
	Ref<SpriteRenderer> Wrap; // shows them; without it the face does

protected:
	// Its pictures for this colour, this entry of Faces, and so many hit points: those of them that its template has.
	void Wear(std::string_view color, int face, int hitPoints);
	// Puts the picture at rest in its cell, or as far away and as large as it is to begin.
	void ResetPicture(Vec3 way = {}, Vec2 size = {1, 1});
	void ShowLanding(float strength);
	// Fades to grey, changes there, and comes back.
	void ShowColorChange(std::string_view color, std::function<void()> change);
	void ShowTimeBonus(int seconds); // 0 = none

private:
	void StopPicture(bool inFront = false);
	void ShowStretch(Vec2 size);

	Ref<Object> LaserBar;
	Ref<SpriteRenderer> badge; // of a time bonus
};
