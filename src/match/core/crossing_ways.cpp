#include "match/core/crossing_ways.h"

#include "match/core/ingame_main.h"

bool isCrossing(const BoardBlock& block) {
  return block.BlockType() == BoardBlock::BT_GOOD_CROSS || block.BlockType() == BoardBlock::BT_BAD_CROSS;
}

bool bringsMisfortune(int32_t blockType) {
  switch (blockType) {
    case BoardBlock::BT_BAD_CROSS:
    case BoardBlock::BT_GO_TAX:
    case BoardBlock::BT_DONATE_BLOCK:
    case BoardBlock::BT_TORNADO:
    case BoardBlock::BT_PANDORA_BOX:
      return true;
    default:
      return false;
  }
}

bool areOnOneWay(const ingame_main& main, const BoardBlock& one, const BoardBlock& other) {
  return (main.IsGoodBlock(one.BlockType()) && main.IsGoodBlock(other.BlockType())) ||
         (main.IsBadBlock(one.BlockType()) && main.IsBadBlock(other.BlockType()));
}
