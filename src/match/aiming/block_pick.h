// Turns a touch on a framed block into its id, for whoever waits for one. A view of the match.
#pragma once

#include "engine/component.h"
#include "engine/math.h"

class MatchStage;

class Block_Pick : public engine::Component {
 public:
  // Keeps the blocks in sight: closes the popup about a block, lets none open, and hides the tolls. Who ends
  // the choice allows that popup again.
  void takeBoard() const;
  void begin(std::function<void(int32_t blockId)> onBlockPick) { onBlockPick_ = std::move(onBlockPick); }
  void end();  // ends the frames and the darkness on the blocks too, if somebody was waiting
  bool isPicking() const { return onBlockPick_ != nullptr; }

  void ScreenMouseRay(engine::Vec2 worldPoint);

  void created() override;
  void update() override;

 private:
  engine::Ref<MatchStage> stage_;
  std::function<void(int32_t)> onBlockPick_;
};
