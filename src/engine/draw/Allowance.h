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
// Puts off what has never been drawn to a later frame if the allowance is spent, or if another thread is still reading
// it (`isComing`). It may wait while it fades in, or if something waited in the frame before. Tells whether it waits.
bool PutOff(bool isFadingIn, bool isComing = false);
// What will soon be seen has no copy in its size yet. If the allowance is spent, `SomethingWaits` for that too.
void NoteMissingCopy();

} // namespace Allowance
