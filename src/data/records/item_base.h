// The item reference and the reward entry that many messages and table rows nest.
#pragma once

#include "data/records/codec.h"

// `itemType` is a Define::ITEM_TYPE.
struct ITEM_BASE {
  int32_t itemType = 0;
  int32_t itemInfoID = 0;
  int64_t itemValue = 0;
  void fields(auto&& f) { FIELDS(itemType, itemInfoID, itemValue); }
};

// `nameIndex` and `messageIndex` are keys of the string tables.
struct REWARD_ITEM_INFO {
  int32_t reward_ItemType = 0;
  int32_t reward_iteminfoID = 0;
  int64_t reward_iteminfo_value = 0;
  data::Text<32> nameIndex = {};
  data::Text<32> messageIndex = {};
  void fields(auto&& f) {
    FIELDS(reward_ItemType, reward_iteminfoID, reward_iteminfo_value, nameIndex, messageIndex);
  }
};
