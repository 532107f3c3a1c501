// What a board wears beside its blocks and buildings: the background's motion, the music, the marks that
// single blocks have.
#pragma once

#include "engine/object.h"

class BoardBlock;
class MatchStage;

class BoardDressing : public engine::Component {
 public:
  void created() override;

 private:
  void dress();
  void dressBlock(const BoardBlock& block);
  void animateBackground() const;
  void playMusic() const;

  engine::Ref<MatchStage> stage_;
};
