#pragma once

// A mailbox gives a letter at every hit, and never wears out.

#include "obstacles/blocks/Frog.h"

class Mailbox : public Frog
{
public:
	void OnHit(const BlockHit& hit) override;
};
