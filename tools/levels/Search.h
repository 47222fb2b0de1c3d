#pragma once

// Finds the board of one level: drafts are played a few times to weed them out and to learn whether the next ones
// should be easier or harder, the promising ones more often, and the best one in full.

#include "Fairness.h"
#include "layout/Drafter.h"
#include "play/Verdict.h"

struct Finding
{
	std::optional<WrittenLevel> board;
	Verdict verdict;
	bool isFair = false; // else it is the nearest miss
	int drafts = 0;
	float looks = 0;
	std::string trouble; // why there is none
};

struct Effort
{
	int drafts = 12; // at least; up to six times as many while none is fair
	int games = 100; // of the final verdict; 0 = nothing is played and looks alone decide
	// Without it, a level is drawn askew if that comes out clean and fair, else mirrored. With Askew it gets no board
	// in the second case.
	std::optional<Manner> manner;
};

Finding SearchBoard(
    const WrittenLevel& open, const Aim& aim, const Gallery& gallery, std::uint64_t seed, const Effort& effort);
