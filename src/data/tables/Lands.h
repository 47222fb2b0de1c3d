#pragma once

// The journey: the lands that the levels lie in, and what is seen on each page of the map. It is read from
// tables/map-pages.json, which tools/draw lays out. Places count from the middle of their page, y up.

#include "engine/core/Affine.h"
#include "engine/draw/Sprite.h"

#include <vector>

class Lands
{
public:
	static constexpr Vec2 PageSize{1080, 1500};

	struct Land
	{
		int firstLevel = 1;
		Color ground;
		std::string name; // of its pictures: the tiles of its boards, and what lies behind them
	};
	struct Placed
	{
		Sprite picture;
		Box box;
	};
	struct Page
	{
		const Land* land = nullptr;
		std::vector<Vec2> levels;
		// The hindmost first, the trail among them. What reaches over the edge is on the next page too.
		std::vector<Placed> scenery;
	};

	static const std::vector<Land>& All();
	static const Land& OfLevel(int level);
	// Levels begin on page 1. Page 0 and the one after the last show what lies beyond the two ends.
	static int LastPage();
	static Page PageAt(int number);
};
