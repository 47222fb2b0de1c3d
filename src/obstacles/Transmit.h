#pragma once

// One of two portals: a piece that comes to rest on the entrance (odd code) drops out of the exit (the next code).

#include "engine/core/Component.h"

class CandyController;

class Transmit : public Component
{
public:
	int Code = 0;
	int Column = -1;
	int Row = -1;
	bool IsDown = true;   // an entrance
	Ref<Transmit> target; // of an exit: its entrance

	CandyController* GetJewel() const; // what waits on an entrance
	bool CanTeleport() const;          // an exit that can take a piece now
	void Update() override;
};
