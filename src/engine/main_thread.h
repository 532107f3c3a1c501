// Other threads hand their results over here: everything else in the program runs on the main thread.
#pragma once

#include <functional>

namespace engine {

// Any thread may call it. The action runs at the beginning of a frame, in the order of the calls.
void onMainThread(std::function<void()> action);
void runHandedOver();
int handedOver();  // an event of the system's: there is something to read while actions wait

}  // namespace engine
