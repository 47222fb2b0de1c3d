#include "engine/draw/Allowance.h"

#include <limits>
#include <utility>

static constexpr long PixelsAFrame = 100'000;
static long left = std::numeric_limits<long>::max();
static bool waitsNow = false;
static bool waitedLastFrame = false;

void Allowance::Renew(bool limited)
{
	waitedLastFrame = std::exchange(waitsNow, false);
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

bool Allowance::MustWait(bool isFadingIn, bool isComing)
{
	const bool isLimited = left <= PixelsAFrame;
	const bool waits = (IsSpent() || (isLimited && isComing)) && (isFadingIn || waitedLastFrame);
	waitsNow |= waits;
	return waits;
}
