// Long work that no frame waits for: on another thread where there is a window, else at once.
//
//   const bool isWhole = co_await beside([archive] { return archive->isWhole(); });
#pragma once

#include <future>

#include "engine/task.h"
#include "engine/texture_parts.h"

namespace engine {

template <class Work>
Task<std::invoke_result_t<Work>> beside(Work work) {
  using std::chrono::seconds;
  auto result = std::async(decodesAhead ? std::launch::async : std::launch::deferred, std::move(work));
  co_await until([&result] { return result.wait_for(seconds(0)) != std::future_status::timeout; });
  co_return result.get();
}

}  // namespace engine
