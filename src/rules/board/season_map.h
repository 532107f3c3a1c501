// The map whose highest tolls are ranked.
#pragma once

#include <cstdint>

namespace util {

int32_t GetSeasonMapId();  // -1 without maps
bool IsSeasonMap(int32_t mapId);

}  // namespace util
