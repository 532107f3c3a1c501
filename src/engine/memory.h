#pragma once

namespace engine {

// The system hands out fresh memory page by page, in the middle of the frame that first writes to it. This
// takes some beforehand, and keeps from then on what is let go.
void reserveMemory(int megabytes);

}  // namespace engine
