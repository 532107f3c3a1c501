// The platform's own questions. A phone covers the game with windows for its store and adverts; on a desktop
// the game draws them.
#pragma once

#include "engine/hook.h"
#include "engine/task.h"

namespace desktop {

struct Sheet {
  std::string title, message, yes = "b1017", no = {};  // "OK"; without `no` it only tells something
};
// False for `no`, and for a sheet that is taken away.
inline engine::Hook<engine::Task<bool>(Sheet)> showSheet;

// The same, and false when there is nobody to show it.
inline engine::Task<bool> isAccepted(Sheet sheet) {
  if (!showSheet) co_return false;
  co_return co_await showSheet(std::move(sheet));
}

}  // namespace desktop
