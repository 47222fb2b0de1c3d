#pragma once

// A mailbox gives a letter at every hit, and never wears out. While nobody waits for letters, it feels nothing.

#include "obstacles/blocks/Frog.h"

class Mailbox : public Frog
{
public:
	void OnHit(const BlockHit& hit) override;
	bool FeelsHits() const override;
};
