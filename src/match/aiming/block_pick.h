// Turns a touch on a framed block into its id, for whoever waits for one. A view of the match.
#pragma once

#include "engine/math.h"
#include "match/core/board_hold.h"

class MatchStage;

class Block_Pick : public engine::Component {
 public:
  void takeBoard();  // until end(): no block's card and no tolls, so that all blocks are in sight
  void begin(std::function<void(int32_t blockId)> onBlockPick) { onBlockPick_ = std::move(onBlockPick); }
  void end();  // ends the frames and the darkness on the blocks too, if somebody was waiting
  bool isPicking() const { return onBlockPick_ != nullptr; }

  void ScreenMouseRay(engine::Vec2 worldPoint);

  void created() override;
  void update() override;

 private:
  engine::Ref<MatchStage> stage_;
  std::function<void(int32_t)> onBlockPick_;
  BoardHold board_;
};
