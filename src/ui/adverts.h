// Adverts for the dialogs of this floor; the session's AdsManager stands above them and fills this in.
#pragma once

#include <functional>

#include "engine/component.h"
#include "engine/hook.h"

struct Adverts {
  engine::Hook<bool(int32_t advertisingType)> isOffered;
  // `claimed` runs once the reward has come. A failure is told to the player.
  engine::Hook<void(engine::Component& asker, int32_t advertisingType, int32_t value,
                    std::function<void()> claimed)>
      watch;
};
inline constinit Adverts adverts;
