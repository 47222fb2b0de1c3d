#include "obstacles/Block.h"

#include "engine/Describe.h"

static const auto description = Describe<Block>("Block");

void Block::SetIsButterflyAttack()
{
	IsButterflyAttack = true;
	After(2, [this] { IsButterflyAttack = false; });
}
