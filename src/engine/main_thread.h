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
// A transfer was cancelled, say, and ends soon without its server's answer.
void hurryElsewhere(uint64_t task);
// The test player holds the game's time until all threads have done their work. Transfers whose answers the stand-in
// servers hold back don't count: of five tasks, two of which wait for such an answer, three are at work.
bool isWorkingElsewhere(int waiting);
bool isBusyElsewhere(int waiting);  // also when one has ended, and the main thread has yet to hear of it

}  // namespace engine
