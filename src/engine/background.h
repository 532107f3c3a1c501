// Work that takes longer than a frame has, done beside the main thread, one piece after the other:
//
//   const Picture picture = co_await beside([file] { return decodePicture(file, gamePictures); });
//
// The work itself has to hold all that it needs, because whoever waits for it may be gone before it is done.
#pragma once

#include <functional>
#include <future>

#include "engine/task.h"

namespace engine {

enum class Thread { common, movies };  // movies have their own, so that nothing else holds them up
Pending inBackground(std::function<void()> work, Thread thread = Thread::common);

// As above, with a result. What the work throws is thrown where the result is awaited.
template <class Work>
Task<std::invoke_result_t<Work>> beside(Work work, Thread thread = Thread::common) {
  const auto task = std::make_shared<std::packaged_task<std::invoke_result_t<Work>()>>(std::move(work));
  auto result = task->get_future();
  co_await inBackground([task] { (*task)(); }, thread);
  co_return result.get();
}

}  // namespace engine
