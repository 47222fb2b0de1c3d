#pragma once

// Things that fly from a launcher to one target on the board, hit it there, and may set off a pattern around it:
// butterflies and darts, the companion's shots, the yellow bird. Each picks its target by the goals that are still
// open, and holds the board's verdict until its last hit is done. One that finds nothing there any more flies on. The
// flight itself is only seen; its length is fixed.

#include "engine/core/Object.h"
#include "level/Match.h"

#include <string>

class CandyController;

namespace Projectiles {

enum Pattern
{
	HitOnly,
	Row,
	Column,
	Blast,
	Cross
};

struct Shot
{
	Vec3 from;
	std::string picture; // what flies: an effect's name; or an object that exists already:
	Ref<Object> object;
	float wait = 0; // before it picks its target; 0 = a frame
	Pattern pattern = HitOnly;
	bool spreadsLeaves = false;
	bool sparesTrophies = false;
	std::string color;
	Ref<CandyController> rider = {}; // hops on and comes along
};

void Launch(Shot shot);

// The companion's energy balls turn so many plain pieces into line pieces or area bombs.
void EnergyBalls(Vec3 from, int count, PowerUpCode powerUp);

struct Target
{
	Ref<Object> object;
	bool freesFruit = false; // follow this very piece, wherever it falls
	bool spreadsLeaves = false;
};
// What a flight should go for now. None if there is nothing on the board to hit.
Target Choose(const Shot& shot);

} // namespace Projectiles
