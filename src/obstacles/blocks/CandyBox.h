#pragma once

// A cup that never breaks. Every third hit makes it throw a handful of pieces across the board: plain ones of its own
// colour, or butterflies, darts or pieces of changing colour.

#include "obstacles/blocks/Frog.h"

class CandyController;

class CandyBox : public Frog
{
public:
	enum class Gift
	{
		Colour,
		Butterfly,
		Darts,
		Pufferfish
	};
	Gift Kind = Gift::Colour;
	int hitLevel = 3;
	int ejectNum = 4;

	void OnHit(const BlockHit& hit) override;

private:
	Routine Volley();
	Routine Throw(Ref<CandyController> target);
	CandyController* MakePiece(const std::string& color) const;
	void ShowLamps();
	int curhitLevel = 0;
	bool WaitEjectJewel = false;
};
