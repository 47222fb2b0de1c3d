/*
 * Counts down the pixels left for this frame, and remembers whether something waits now or waited
 * in the frame before.
 */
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

bool Allowance::IsLimited()
{
	// Without a limit, the count starts at the largest long, far above this.
	return left <= PixelsAFrame;
}

bool Allowance::SomethingWaits()
{
	return waitsNow;
}

bool Allowance::PutOff(bool isFadingIn, bool isComing)
{
	// What is still being read waits even with pixels left, but only in a limited frame.
	const bool shouldWait = IsSpent() || (IsLimited() && isComing);
	const bool mayWait = isFadingIn || waitedLastFrame;
	const bool waits = shouldWait && mayWait;
	waitsNow |= waits;
	return waits;
}

void Allowance::NoteMissingCopy()
{
	waitsNow |= IsSpent();
}
