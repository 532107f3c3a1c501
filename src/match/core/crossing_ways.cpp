#include "match/core/crossing_ways.h"

#include "match/core/ingame_main.h"

bool areOnOneWay(const ingame_main& main, const BoardBlock& one, const BoardBlock& other) {
  return (main.IsGoodBlock(one.BlockType()) && main.IsGoodBlock(other.BlockType())) ||
         (main.IsBadBlock(one.BlockType()) && main.IsBadBlock(other.BlockType()));
}
