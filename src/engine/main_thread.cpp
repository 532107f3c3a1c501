#include "engine/main_thread.h"

#include <sys/eventfd.h>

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
    actions.swap(queue().actions);
    eventfd_t count = 0;
    if (!actions.empty()) eventfd_read(queue().event, &count);
  }
  for (const auto& action : actions) guarded("handed over to the main thread", action);
}

int handOverDescriptor() { return queue().event; }

}  // namespace engine
