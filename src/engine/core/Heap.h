#pragma once

// Memory that the system hands out for the first time can cost more than all that is painted into it. So a game that is
// watched takes a stock while it starts, and the heap keeps what it has.

namespace Heap {

// Returns at once; another thread fetches the stock.
void TakeStock();

} // namespace Heap
