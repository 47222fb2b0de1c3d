#pragma once

// The pieces that a colour bomb is about to strike, in that order. Lines and blasts pass over them until they are
// struck, or until the bomb is gone. A piece that another one replaces meanwhile hands on its place.

#include "engine/core/Ref.h"

#include <vector>

class CandyController;

class Chosen
{
public:
	Chosen();
	~Chosen();
	Chosen(const Chosen&) = delete;

	std::vector<Ref<CandyController>> pieces;

	static void Replace(const CandyController& piece, CandyController& by);
};
