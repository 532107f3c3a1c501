#include "engine/background.h"

#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/log.h"
#include "engine/main_thread.h"

namespace engine {

namespace {

class Worker {
 public:
  static Worker& on(Thread thread) {
    if (thread == Thread::movies) {
      static Worker movies;
      return movies;
    }
    static Worker common;
    return common;
  }
  void add(uint64_t id, std::function<void()> work) {
    {
      std::lock_guard lock(mutex_);
      waiting_.emplace_back(id, std::move(work));
    }
    added_.notify_one();
  }

 private:
  // At the end of the program only the work that has begun is waited for.
  void run(const std::stop_token& stop) {
    for (;;) {
      std::pair<uint64_t, std::function<void()>> next;
      {
        std::unique_lock lock(mutex_);
        if (!added_.wait(lock, stop, [this] { return !waiting_.empty(); }) || stop.stop_requested()) return;
        next = std::move(waiting_.front());
        waiting_.pop_front();
      }
      guarded("in the background", next.second);
      next.second = nullptr;
      endElsewhere(next.first);
    }
  }

  std::mutex mutex_;
  std::condition_variable_any added_;
  std::deque<std::pair<uint64_t, std::function<void()>>> waiting_;
  std::jthread thread_{[this](const std::stop_token& stop) { run(stop); }};
};

}  // namespace

Pending inBackground(std::function<void()> work, Thread thread) {
  const Completion done;
  Worker::on(thread).add(beginElsewhere(done), std::move(work));
  return done;
}

}  // namespace engine
