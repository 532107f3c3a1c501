// Adverts for the dialogs of this floor; the session's AdsManager stands above them and fills this in.
#pragma once

#include <functional>

#include "engine/component.h"

struct Adverts {
  bool (*CanAds)(int32_t advertisingType) = nullptr;
  // `claimed` runs once the reward has come. A failure is told to the player.
  void (*watch)(engine::Component& asker, int32_t advertisingType, int32_t value,
                std::function<void()> claimed) = nullptr;

  bool isOffered(int32_t advertisingType) const { return CanAds && CanAds(advertisingType); }
};
inline constinit Adverts adverts;
