/*
 * Brings work from other threads to the main thread through a locked queue, with an eventfd that
 * wakes a poll. Tasks done elsewhere stay in a map until their end comes through the same queue.
 * The map and the hurried set have no lock, so what touches them has to run on the main thread.
 */
#include "engine/main_thread.h"

#include <sys/eventfd.h>

#include <atomic>
#include <mutex>

#include "engine/log.h"

namespace engine {

namespace {
struct Queue {
  std::mutex mutex;
  std::vector<std::function<void()>> actions;
  const int event = eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC);
};
Queue& queue() {
  static Queue& one = *new Queue;  // threads may still hand something over while the program ends
  return one;
}
}  // namespace

void onMainThread(std::function<void()> action) {
  std::lock_guard lock(queue().mutex);
  queue().actions.push_back(std::move(action));
  eventfd_write(queue().event, 1);
}

void runHandedOver() {
  std::vector<std::function<void()>> actions;
  {
    std::lock_guard lock(queue().mutex);
    // The actions run after the lock is released, so one of them may hand over another, which then
    // runs at the next call.
    actions.swap(queue().actions);
    eventfd_t count = 0;
    // Reading sets the event back to zero, under the lock that also guards writing, so no wake-up
    // is lost.
    if (!actions.empty()) eventfd_read(queue().event, &count);
  }
  for (const auto& action : actions) guarded("handed over to the main thread", action);
}

int handOverDescriptor() { return queue().event; }

namespace {
std::map<uint64_t, Pending>& elsewhere() {
  static auto& all = *new std::map<uint64_t, Pending>;  // threads may still be busy while the program ends
  return all;
}
std::set<uint64_t> hurried;
std::atomic<int> ended = 0;  // and nobody has been told yet
}  // namespace

uint64_t beginElsewhere(Pending task) {
  static uint64_t newest = 0;
  elsewhere().emplace(++newest, std::move(task));
  return newest;
}

void endElsewhere(uint64_t task) {
  ++ended;
  onMainThread([task] {
    --ended;
    hurried.erase(task);
    if (const auto own = elsewhere().extract(task)) own.mapped().state()->finish();
  });
}

int tasksElsewhere() { return static_cast<int>(elsewhere().size()); }

void hurryElsewhere(uint64_t task) { hurried.insert(task); }

// With three tasks, one ended and two waiting, 3 - 1 > 2 is false, while isBusyElsewhere still
// finds 3 > 2.
bool isWorkingElsewhere(int waiting) { return tasksElsewhere() - ended > waiting; }

bool isBusyElsewhere(int waiting) { return !hurried.empty() || tasksElsewhere() > waiting; }

}  // namespace engine
