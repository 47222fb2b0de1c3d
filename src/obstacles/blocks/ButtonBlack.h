#pragma once

// A button that is sewn to those of its group around it: when one tears off, the thread takes them along one by one.

#include "obstacles/blocks/Frog.h"

#include <array>

class ButtonBlack : public Frog
{
public:
	// From it: up, right, down, left, then the corners from the upper right one on.
	std::array<Ref<Object>, 8> ConnectPic;
	float explodeTime = 0.1f;

	// Tears it off, however many lives it has.
	void OnHitForce();                      // offered
	void Start() override { SetConnect(); } // when all of them stand

private:
	void React(const BlockHit& hit) override;
	void SetConnect();
	void Tear();
	Routine PullThreads();
	std::array<bool, 8> Connect{};
	bool isTorn = false;
};
