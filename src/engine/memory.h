#pragma once

namespace engine {

// The system hands out fresh memory page by page, in the middle of the frame that first writes to it. This
// takes some beforehand, and keeps from then on what is let go, until `returnMemory`.
void reserveMemory(int megabytes);

// Gives what is free back to the system. It takes a tenth of a second, so it is for a loading screen.
void returnMemory();

}  // namespace engine
