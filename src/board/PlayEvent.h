#pragma once

// What happens in a level, told while it happens: the HUD shows it, the event log of a test writes it down. Nothing in
// the rules depends on who listens.

#include "engine/core/Vec.h"

#include <string_view>

class Object;

struct PlayEvent
{
	enum Kind
	{
		ModeChanged, // amount: the new GameModes
		Swapped,     // column, row: the touched piece; amount 1: it made something, 0: it went back
		PieceHit,    // name: colour
		PieceGone,   // it has left the board; name: its colour, "butterfly" or "bomb"
		SpecialMade, // name: colour; amount: power-up code; total: how many pieces have made it
		BlockHit,
		Scored,       // amount: points; total: the level's score; name: colour of the number to show, empty = none
		MovesChanged, // total: moves left; amount: the change
		TimeChanged,  // total: seconds left
		// name: goal; column: which named one, 0 to 2; amount: how many; total: still to come; item, place; seconds:
		// until the icon arrives
		GoalCounted,
		IconFlies,    // name: goal; place: from; item: to; amount: 0 to a curtain, 1 to a gun; seconds
		GoalsChanged, // all goals are to be shown anew
		Combo,        // amount: 1 to 6, the praise to show
		Rested,       // total: the combo count
		Dealt,        // the pieces are dealt anew; amount 1: because there was no move left
		EnergyGained, // amount: power-up code of the piece that went off
		FewMoves,     // five are left
	};
	Kind kind;
	int column = -1;
	int row = -1;
	int amount = 0;
	int total = 0;
	std::string_view name = {};
	Vec3 place = {};
	Object* item = nullptr;
	float seconds = 0;
};
