#pragma once

// A mailbox gives a letter at every hit, and never wears out. Nobody aims at it while no goal waits for letters.

#include "obstacles/blocks/Frog.h"

class Mailbox : public Frog
{
public:
	bool FeelsHits() const override;

private:
	void React(const BlockHit& hit) override;
};
