#pragma once

// How hard a cell is hit, and with it all that stands there. Some obstacles and monsters feel only some of these.
enum class Force
{
	Match,      // also what strikes no more than the lock or the cover of a piece
	Special,    // a line, a blast, a booster, a flight
	ColourBomb, // bursts in this cell or the next one; monsters do not feel it
	Piercing,   // breaks at once what else takes several hits; nor do they feel this
};
