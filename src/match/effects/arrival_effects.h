// What is seen on a block where a move has ended, and how the pieces take it. Stands on the match
// controller's object, after the stage.
#pragma once

#include "engine/component.h"

class BoardBlock;
class MatchStage;
class Player;
class ingame_main;

class ArrivalEffects : public engine::Component {
 public:
  // The effect of the block that hands buffs out, for others to wait on.
  engine::Pending arriveRandomBlockEffect;

  void created() override;

 private:
  engine::Routine arrive(int64_t playerID);
  void tellStoryOfArrival(int64_t playerID) const;
  engine::Routine stirConquest(const BoardBlock& block);
  engine::Routine showArrivalBuff(const Player& player, const BoardBlock& block);
  void PlayBlockAnimationAtArriveBlock(const Player& player);
  void reactTo(const BoardBlock& block, const Player& player);
  void play(int64_t playerID, std::string_view animation);

  engine::Ref<const ingame_main> main_;
  engine::Ref<MatchStage> stage_;
};
