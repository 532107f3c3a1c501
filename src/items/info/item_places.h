// What is told of an item beside its picture, and where it can be had.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/records/kinds.h"

struct ItemPlaceInfo {
  // Each is the id of an ITEM_GET_PLACE_INFO, or a string key that leads nowhere.
  std::vector<std::string> _lstItemGetPlaceInfoID;
  std::string _itemGetPlaceInfoDesc;  // in the player's language
};

std::optional<ItemPlaceInfo> GetItemPlaceInfo(ItemKind itemType, int32_t itemInfoID);
