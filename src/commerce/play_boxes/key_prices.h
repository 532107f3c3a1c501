// What the keys cost that a box lacks. The server takes gift points where they suffice, else diamonds.
#pragma once

#include "items/owned/play_box.h"

namespace play_boxes {

constexpr uint32_t shortColor = 0xFF515BFF;  // of a price that can't be paid

std::optional<int64_t> GetRequireGp(const PlayBox& box);  // none: gift points buy no keys
int64_t GetNormalKeyCash(const PlayBox& box);             // each key by how many were bought before

}  // namespace play_boxes
