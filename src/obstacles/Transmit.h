#pragma once

// One of two portals: a piece that comes to rest on the entrance (odd code) drops out of the exit (the next code).

#include "engine/core/Component.h"

#include <vector>

class CandyController;
class SpriteRenderer;
class Text;

class Transmit : public Component
{
public:
	int Code = 0;
	int Column = -1;
	int Row = -1;
	bool IsDown = true;   // an entrance
	Ref<Transmit> target; // of an exit: its entrance
	// The two ends of a pair show one colour and one letter.
	Ref<SpriteRenderer> Slot;
	Ref<Text> Letter;
	std::vector<Color> PairColors;

	CandyController* GetJewel() const; // what waits on an entrance
	bool CanTeleport() const;          // an exit that can take a piece now
	void Start() override;
	void Update() override;

private:
	// Pieces can find their way from the exit back to the entrance, and would go round for ever. Each passes only once,
	// until something is cleared and the score moves.
	bool HasPassed(const CandyController& piece) const;
	std::vector<Ref<CandyController>> passed;
	int passedAtScore = 0;
};
