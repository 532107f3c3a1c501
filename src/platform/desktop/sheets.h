// A phone's store and adverts cover the game with windows of their own. On a desktop the game draws them.
#pragma once

#include "engine/task.h"

namespace desktop {

struct Sheet {
  std::string title, message, yes, no;
};
// False for `no`, and for a sheet that is taken away.
inline constinit engine::Task<bool> (*showSheet)(Sheet) = nullptr;

}  // namespace desktop
