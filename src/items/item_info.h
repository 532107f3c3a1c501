// What a tap on an item opens.
#pragma once

#include "data/records/item_base.h"
#include "engine/log.h"

namespace util {

inline void OnPackageOrItemGetInfo(const REWARD_ITEM_INFO& /*reward*/, int64_t /*ownerId*/ = -1) {
  engine::notBuilt("util.OnPackageOrItemGetInfo");
}

// Whether it is a package whose contents can be looked at.
inline bool hasContentsToView(const REWARD_ITEM_INFO& /*reward*/) {
  engine::notBuilt("util.IsPackage");
  return false;
}

}  // namespace util
