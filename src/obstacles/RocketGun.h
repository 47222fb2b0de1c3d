#pragma once

// A gun that no hit harms. It collects pieces of a colour, or other goals; when it has enough it fires once and leaves
// a plain cell. A cannon shoots along its direction; a bird has a way of its own for each colour (the tag):
//
//	blue, others   its row and column, with the force of a butterfly
//	green          its row and column
//	red            everything around it, two cells far
//	yellow         the cells beside it, and flies on to where it is needed
//	pink           all pink pieces, and those of a second colour

#include "board/Holds.h"
#include "engine/draw/Text.h"
#include "level/Level.h"
#include "level/Machines.h"

class RocketGun : public Collector
{
public:
	bool IsBird = false;
	Ref<Object> Picture;
	Ref<Text> NumText;
	float PerNum = 0.7f; // from this part of its count on a bird is ready
	Sprite Ready;
	std::string HitSound, ShootSound;
	std::string ClickSound, ClickSoundAngry; // a bird that is ready wants no touch

	void OnHit(const BlockHit& /*hit*/) override {}
	void OnTouchAni() override;
	void SetInfo(std::string_view target, int count, int direction) override;
	bool IsFull() const override { return CurCollect >= targetNum; }
	void UpdateNum() override;
	void UpdateShowNum() override;

private:
	bool IsAngry() const { return IsBird && static_cast<float>(arrived) >= PerNum * static_cast<float>(targetNum); }
	Routine Shoot();
	void LeaveCell();
	Routine PlayFull();
	Routine CrossBird(bool asButterfly);
	void BlastBird();
	void NeighbourBird();
	Routine ColourBird();
	// Carries spreading leaves on if `carries`, which then says whether the next cell gets them too.
	void HitCell(Cell cell, int strike, bool& carries) const;

	int targetNum = 6;
	int CurCollect = 0;
	int Direction = 1;
	int arrived = 0;
	bool IsShooted = false;
	Hold shooting;
};
