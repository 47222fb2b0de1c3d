#pragma once

// Offered: moves its object from the parent's origin along a straight line, with a hop on top if wanted.
//
//	Move2D::createMove_CurveUpDown(*coin, {4, 0, 0}, 0.8f, 2).OverMove.Listen(...);

#include "engine/core/Describe.h"

#include <optional>
#include <vector>

class Move2D : public Component
{
public:
	// How steeply a move begins. Without one, as it suits the height.
	using Steepness = std::optional<float>;

	Signal RunTime; // every frame, with the seconds that have passed
	Signal OverMove;

	// The object's own; it gets one if it has none.
	static Move2D& createMove(Object& object);
	static Move2D& createMove_Line(Object& object, Vec3 end, float time);
	static Move2D& createMove_CurveUp(Object& object, Vec3 end, float time, float height, Steepness steepness = {});
	static Move2D& createMove_CurveUpDown(Object& object, Vec3 end, float time, float height, Steepness steepness = {});
	static Move2D& createMove_Bounce3(Object& object, Vec3 end, float time, float height, Steepness steepness = {});

	Move2D& initMove_Line(Vec3 end, float time);
	Move2D& initMove_CurveUp(Vec3 end, float time, float height, Steepness steepness = {});
	Move2D& initMove_CurveUpDown(Vec3 end, float time, float height, Steepness steepness = {});
	Move2D& initMove_Bounce3(Vec3 end, float time, float height, Steepness steepness = {});
	void StopMove2D();

	bool IsMoveRuning() const { return isMoveRuning; }
	Vec3 MoveEndPosition() const { return Vec3(moveEndPosition); }
	float HeightAt(float time) const;

	void Update() override;

private:
	struct Key
	{
		float time;
		float height;
		float slopeIn = 0;
		float slopeOut = 0;
	};
	Move2D& Begin(Vec3 end, float time, std::vector<Key> keys);

	std::vector<Key> anmc;
	Vec3 speed;
	Vec2 moveEndPosition;
	float moveTime = 0;
	float timeDelta = 0;
	bool isMoveRuning = false;
};
