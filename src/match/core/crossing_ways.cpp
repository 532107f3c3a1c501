#include "match/core/crossing_ways.h"

#include "match/core/ingame_main.h"

bool isCrossing(const BoardBlock& block) {
  return block.BlockType() == BoardBlock::BT_GOOD_CROSS || block.BlockType() == BoardBlock::BT_BAD_CROSS;
}

bool areOnOneWay(const ingame_main& main, const BoardBlock& one, const BoardBlock& other) {
  return (main.IsGoodBlock(one.BlockType()) && main.IsGoodBlock(other.BlockType())) ||
         (main.IsBadBlock(one.BlockType()) && main.IsBadBlock(other.BlockType()));
}
