// What characters and cards are for: ITEM_CHARACTER::equip_flag and ITEM_SKILLCARD::equip_flag. Equipment has
// Define::GOODS_EQUIP_FLAG.
#pragma once

#include <cstdint>

struct EquipFlag {
  enum Type : int32_t { none, playable, material };  // materials: evolution stones and kits for editions
};
