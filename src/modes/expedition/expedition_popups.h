// What the popup is opened with that tells how an expedition went.
#pragma once

#include <functional>

#include "data/records/expedition_records.h"

struct ExpeditionResultArg {
  USER_EXPEDITION_INFO info = {};
  std::array<USER_EXPEDITION_VS_INFO, 5> vsInfo = {};
  std::function<void()> won = {};  // called after a victory, when the popup closes
};
