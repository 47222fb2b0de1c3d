#pragma once

// A snake on two by three cells, in six parts under a crust. The first hit of a part breaks its crust, the second sends
// it flying, which counts and frees its cell: from the top down.

#include "obstacles/Block.h"

#include <string>
#include <vector>

class SugarStrandMonster : public Block
{
public:
	std::vector<Ref<Object>> Bits; // crust and part in turn
	std::string HitSound;

	bool TakesProjectiles() const override { return true; }
	Cell Aim() const override; // the part that the next hit reaches

private:
	void React(const BlockHit& hit) override;
	Cell CellOf(int part) const;
	int HitPoints = 0; // hits that it has taken
};
