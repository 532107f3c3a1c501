// Dr. X himself, in the middle of the board: his moods, his raids on the blocks and the buff that he bears.
#pragma once

#include "engine/object.h"

class MatchStage;
struct BUFF_INFO;

class ingame_char_drx : public engine::Component {
 public:
  using Place = engine::Ref<engine::Object>;
  void Initialize(MatchStage& stage, int32_t season, const Place& goTargetEffect);

  void PlayRageStepAnimation(int32_t curRageStep) const;
  engine::Routine CoMoveToBlock(Place mount) const;
  engine::Routine ReturnPosition(int32_t curRageStep) const;
  engine::Pending CoActiveTargetEffect() const;

  // In place of the last one, which is seen to break. A buff without a type only takes that away.
  void showBuff(const BUFF_INFO& buff);
  void showTurns(const BUFF_INFO& buff) const;

  void lateUpdate() override;
  void destroyed() override;

 private:
  engine::Routine changeBuff(BUFF_INFO buff);
  Place showAlert(const std::string& name);

  engine::Ref<MatchStage> stage_;
  int32_t season_ = 1;
  Place body_, goTargetEffect_, curAlert_;
  std::map<std::string, Place> alerts_;
  int32_t shownBuffType_ = 0;
};
