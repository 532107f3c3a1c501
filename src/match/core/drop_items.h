// The gifts of an event that lie on the board: main.notes<DroppedItems>().
#pragma once

#include <cstdint>
#include <map>

struct DroppedItems {
  struct DropItemData {
    int32_t dropItemType, dropItemID, grade;
  };
  std::map<int32_t, DropItemData> byBlock;

  // In place of what lay there. False: such an item does not drop in this kind of match.
  bool drop(int32_t blockId, int32_t eventItemId);
};

// A moment: a piece stands on a block, or passes it with a buff or an ability that collects.
struct GiftWithinReach {
  int64_t playerID;
  int32_t blockId;
};
