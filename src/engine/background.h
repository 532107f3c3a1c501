// Work that takes longer than a frame has, done beside the main thread, one piece after the other:
//
//   const auto picture = std::make_shared<Picture>();
//   co_await inBackground([picture, file] { *picture = Picture::decode(file); });
//
// What the work needs it holds itself: who waits for it may be gone before it is done.
#pragma once

#include <functional>

#include "engine/routine.h"

namespace engine {

Pending inBackground(std::function<void()> work);
int workInBackground();  // pieces whose end nobody has been told yet

}  // namespace engine
