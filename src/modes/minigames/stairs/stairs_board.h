// The staircase as it is seen: 60 blocks that are used over and over, with clouds, items and decorations. All
// of them are made while the game loads.
#pragma once

#include <deque>

#include "engine/routine.h"
#include "modes/minigames/stairs/board_pieces.h"

namespace stairs {

class Board {
 public:
  void setPlace(Object& blocks, Object& pools) {
    GoBlockPivot = blocks;
    poolRoot_ = pools;
  }
  engine::Routine Load();  // a few things each frame; later games use the same ones again
  void Clear();

  void RecycleBlock(bool isFever);  // the blocks that were passed go on top, except the last nine
  void RecycleCloud(const MinigameBlock* current);
  void SetFever(bool flag);

  Track track;
  std::deque<MinigameBlock> Blocks;
  MinigameBlock* LastBlock = nullptr;  // the highest one
  int32_t LastIndex = 0;               // the step that the next block placed gets
  std::vector<MinigameBlock*> passed;  // and not placed anew yet
  Ref<Object> GoBlockPivot;

 private:
  engine::Routine fillPools();
  void place(MinigameBlock& block, int32_t fog, bool isFirst = false);

  Ref<Object> poolRoot_;
  std::vector<MinigameCloud> clouds_;
  Pool decorations_;
  std::map<int32_t, Pool> items_;
  bool isMade_ = false;
};

}  // namespace stairs
