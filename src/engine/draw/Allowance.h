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
// Whether something that has never been drawn comes in a later frame; then `SomethingWaits`. It can wait while it fades
// in, and if that is over, until its turn comes. While another thread is reading it, it waits where it can.
bool PutOff(bool isFadingIn, bool isComing = false);

} // namespace Allowance
