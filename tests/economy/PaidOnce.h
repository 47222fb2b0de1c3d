#pragma once

// The promise of every reward: whenever the game ends, and however eager the finger, the player has it exactly once or
// can still get it.
//
//	ExpectPaidOnce({.prepare = [](UsedPhone& game) { game.data.SaveOpendedLevel(8); },
//	    .way = {"Top/Stars", "OpenBtn"},
//	    .award = "9#50:0#1"});

#include "Phone.h"

using Step = std::function<void(UsedPhone&)>;

struct Claim
{
	// Makes the player to whom exactly one such reward is due. Only what it stores counts.
	Step prepare;
	// At every start, on the map: what a restart forgets, such as the advertising service or a window without a button.
	Step start;
	// What is tapped, one after the other; the last one claims. The way ends at what is not shown.
	std::vector<std::string> way;
	// What it changes, a price as a count below zero.
	std::string award;
	// How long the claim takes to play out.
	float seconds = 2;
	// Off for what can be had again and again, or is offered only for a moment. A restart then finds all or nothing.
	bool isRemembered = true;
	DateTime date = DateTime::Of(2023, 10, 16, 12);
};

// Plays the claim and starts the game anew from what each of its frames has left on the disk; then plays it with a
// second tap at several distances from the first.
void ExpectPaidOnce(const Claim& claim);

// For a reward that no single tap claims. `check` gets a new start of the game from what each frame of `play` has left.
void AfterEveryWrite(const Step& prepare, const Step& play, const Step& check);
