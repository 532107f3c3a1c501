// What the text keys of the hard-core mode's slots call the kinds of items.
#pragma once

#include <string_view>

#include "data/records/define.h"
#include "data/records/kinds.h"

constexpr std::string_view hardcoreSlotWord(ItemKind itemType) {  // empty for what has no slot
  switch (itemType) {
    case Define::ITEM_TYPE::ITEM_TYPE_CHARACTER:
      return "char";
    case Define::ITEM_TYPE::ITEM_TYPE_DICE:
      return "dice";
    case Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD:
      return "skill";
    case Define::ITEM_TYPE::ITEM_TYPE_GOODS:
      return "goods";
    default:
      return {};
  }
}
