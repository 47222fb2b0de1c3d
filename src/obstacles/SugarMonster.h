#pragma once

// A crocodile that sits on a cell. After a counted move one of them, by chance, eats the piece on its cell.

#include "engine/core/Component.h"

class CandyController;

class SugarMonster : public Component
{
public:
	int Column = -1;
	int Row = -1;
	Ref<Object> Open, Shut; // its two faces

	bool HasJewel() const; // there is something to eat now
	void OnMove();         // eats it, once the board rests

private:
	Routine Eat();
};
