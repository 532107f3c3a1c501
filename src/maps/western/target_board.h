// The outlaw of planks in the middle of the board: the player's five marks on it, and its shooting.
#pragma once

#include "engine/object.h"
#include "maps/western/western_model.h"

class MatchStage;

class UIWesternMark : public engine::Component {
 public:
  void Initialize(MatchStage& stage);
  void showMarks() const;
  void showTurn();  // the marks in the own turn; the outlaw stands still while the own side plays

  engine::Routine shoot(int64_t shooter, int32_t diceSum, bool isHit);
  engine::Routine counterAttack(int64_t playerID);

 private:
  const ingame_main& main() const;
  engine::Ref<engine::Object> markOf(int32_t type) const;
  engine::Routine HitMarkAsync(int32_t diceSum);
  engine::Pending OnPlayAnimationAsync(std::string_view aniName) const;
  engine::Routine PlayShotAnimationAsync() const;
  engine::Routine PlayCountAttackHitAnimationAsync() const;

  engine::Ref<MatchStage> stage_;
  bool isAttacking_ = false;
};

const char* nameOfMark(int32_t type);  // as templates and pictures have it; from the head to the body
