// Draws in memory, where no window or no graphics card is at hand.
#pragma once

#include "engine/frame_list.h"

namespace engine {

void drawInMemory(const FrameList& frame, Picture& screen);

}  // namespace engine
