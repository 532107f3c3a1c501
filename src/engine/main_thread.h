// Other threads hand their results over here: everything else in the program runs on the main thread.
#pragma once

#include <functional>

namespace engine {

// Any thread may call it. The action runs at the beginning of a frame, in the order of the calls.
void onMainThread(std::function<void()> action);
void runHandedOver();
int handOverDescriptor();  // of a file that can be read while actions wait: for poll()

}  // namespace engine
