#include "engine/draw/Allowance.h"

#include <limits>

static constexpr long PixelsAFrame = 150'000;
static long left = std::numeric_limits<long>::max();

void Allowance::Renew(bool limited)
{
	left = limited ? PixelsAFrame : std::numeric_limits<long>::max();
}

void Allowance::Spend(int width, int height)
{
	left -= static_cast<long>(width) * height;
}

bool Allowance::IsSpent()
{
	return left <= 0;
}
