// Which decorations players wear.
#pragma once

#include "data/records/kinds.h"
#include "data/records/pet_records.h"

namespace util {
// Its place among the worn ones.
constexpr int32_t DecoTypeToIndex(DecoKind decoType) { return decoType - 1; }
}  // namespace util

int32_t wornDecoration(const USER_DECO_EQUIP_INFO& worn, DecoKind kind);  // 0 for the default, and for a flag
int32_t ownDecoration(DecoKind kind);  // the player's own; of the flags that of their country

int32_t characterOfSkin(int32_t decoration);  // whom a skin shows; -1 for none, and for the default skin
int32_t skinCharacter(const USER_DECO_EQUIP_INFO& worn);  // whom the worn one shows; -1 for the own character
int32_t ownShownCharacter();  // as whom the player appears: the skin that is worn, or else the character
