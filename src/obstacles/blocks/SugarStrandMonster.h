#pragma once

// A snake on two by three cells: six parts, each under a crust, which are hit from the top down. A part's first hit
// breaks its crust; the second sends it flying, counts for the goal and frees its cell.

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
	int hitsTaken = 0;
};
