#pragma once

// How many pixels a frame may still make anew by reading, resizing and lettering. A window that opens wants dozens of
// new pictures at once; spread over its first frames, they hold none of them up. When the allowance is spent, a sharper
// copy waits for the next frame, and so does what is still fading in.

namespace Allowance {

// At the start of a frame. Only frames that are watched as they come need a limit.
void Renew(bool limited);
void Spend(int width, int height);
bool IsSpent();
bool IsLimited();
// The last frame that was drawn is not whole yet.
bool SomethingWaits();
// For something that has never been drawn; another thread may still be reading it. What began to wait while it faded in
// may wait until its turn comes.
bool MustWait(bool isFadingIn, bool isComing = false);

} // namespace Allowance
