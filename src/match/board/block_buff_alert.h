// On the object of a block: says over it which of its buffs lasts how long, keeps the number that the toll is
// multiplied by, and clears away what a buff that has ended leaves on the block.
#pragma once

#include "engine/object.h"
#include "match/core/block_buffs.h"
#include "match/core/buff_kinds.h"

class BoardBlock;
class MatchStage;

class BlockBuffAlert : public engine::Component {
 public:
  void Init(MatchStage& stage, const BoardBlock& block);  // follows the block from now on

  void Refresh();  // the alerts and the number
  void ShowBuffAlert();
  void ShowBuffAlert(float delaySecond);
  void HideBuffAlert(bool immediately);
  void HideAttachBuffAlert(int32_t buffType);

  // Statues and trainers wait for a number on the dice. It is shown beside the number of turns that they stay.
  using Kinds = BuffKinds;
  static constexpr Kinds statues = statueBuffs, trainers = trainerBuffs;
  void Show_ST_STATUES_DiceNum();
  void Hide_ST_STATUES_DiceNum();
  void Active_ST_STATUES();
  void Show_ST_SPARTA_TRAINING_DiceNum();
  void Hide_ST_SPARTA_TRAINING_DiceNum();
  engine::Routine Active_ST_SPARTA_TRAINING(bool isTarget);

 private:
  using Place = engine::Ref<engine::Object>;

  void ended(const BUFF_INFO& buff, blockBuff_control::End why);
  void showTollMarker();
  const BUFF_INFO* firstOf(Kinds kinds) const;
  Place attachAlert(Kinds kinds);  // none without such a buff
  void showAttached(Kinds kinds, bool isRed);
  void showDiceNum(Kinds kinds, std::string_view part);
  engine::Routine later(float delaySecond);

  engine::Ref<MatchStage> stage_;
  const BoardBlock* block_ = nullptr;
};

// Over the piece of who has completed a colour, if an ability of theirs raises its tolls.
void tellMonopolyAbility(const MatchStage& stage, int64_t playerID);
