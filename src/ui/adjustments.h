#pragma once

#include "engine/clip.h"

namespace util {
void UpdateAnimationSpeed(engine::ClipPlayer* animation);  // in a match: all its clips at the match's speed
}
