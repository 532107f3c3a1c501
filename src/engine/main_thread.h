// Other threads hand their results over here: everything else in the program runs on the main thread.
#pragma once

#include <functional>

#include "engine/routine.h"

namespace engine {

// Any thread may call it. The action runs at the beginning of a frame, in the order of the calls.
void onMainThread(std::function<void()> action);
void runHandedOver();
int handOverDescriptor();  // of a file that can be read while actions wait: for poll()

// What another thread does for the main one. It is kept until its end, also when nobody else holds it.
uint64_t beginElsewhere(Pending task);
void endElsewhere(uint64_t task);  // any thread may call it; who waits for the task goes on in the next frame
int tasksElsewhere();              // the number of tasks that have not ended yet
void hurryElsewhere(uint64_t task);  // it was told to end, and no longer waits for anybody
// Whether some are still at it, if so many wait for a server: those that have ended may not have been told yet.
bool isWorkingElsewhere(int waiting);
// Whether other threads are at work, if so many of their tasks wait for a server.
bool isBusyElsewhere(int waiting);

}  // namespace engine
