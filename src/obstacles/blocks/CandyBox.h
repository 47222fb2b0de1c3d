#pragma once

// A trophy that never breaks. Every third hit makes it throw a handful of pieces across the board: plain ones of its
// own colour, or butterflies, darts or pieces of changing colour.

#include "level/PieceKind.h"
#include "obstacles/blocks/Frog.h"

#include <string>
#include <string_view>

class CandyBox : public Frog
{
public:
	PieceKind Kind = PieceKind::Plain; // what it throws
	int hitLevel = 3;
	int ejectNum = 4;

	bool IsBusy() const override { return WaitEjectJewel || Frog::IsBusy(); }

private:
	void React(const BlockHit& hit) override;
	Routine Volley();
	Routine Throw(Ref<Object> flyer, std::string color, Ref<CandyController> target);
	CandyController* ChooseTarget() const;
	bool CanLandIn(int column, int row, std::string_view color) const;
	void ShowLamps();
	int curhitLevel = 0;
	bool WaitEjectJewel = false;
};
