#include "engine/main_thread.h"

#include <mutex>

#include "engine/log.h"

namespace engine {

namespace {
struct Queue {
  std::mutex mutex;
  std::vector<std::function<void()>> actions;
};
Queue& queue() {
  static Queue& one = *new Queue;  // threads may still hand something over while the program ends
  return one;
}
}  // namespace

void onMainThread(std::function<void()> action) {
  std::lock_guard lock(queue().mutex);
  queue().actions.push_back(std::move(action));
}

void runHandedOver() {
  std::vector<std::function<void()>> actions;
  {
    std::lock_guard lock(queue().mutex);
    actions.swap(queue().actions);
  }
  for (const auto& action : actions) guarded("handed over to the main thread", action);
}

}  // namespace engine
