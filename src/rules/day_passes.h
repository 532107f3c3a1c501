// How long before its end a pass that was bought for some days can be extended.
#pragma once

#include <cstdint>

struct ITEM_DAYPASS_EXTEND;

const ITEM_DAYPASS_EXTEND* dayPassExtension(int32_t id);  // null for a pass that can't be extended
int64_t extensionTime(int32_t id);                        // seconds; 0 for such a one
