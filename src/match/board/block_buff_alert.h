// On the object of a block: says over it which of its buffs lasts how long, keeps the number that the toll is
// multiplied by, and clears away what a buff that has ended leaves on the block.
#pragma once

#include "engine/component.h"

class BoardBlock;
class MatchStage;
struct BUFF_INFO;

class BlockBuffAlert : public engine::Component {
 public:
  void Init(MatchStage& stage, BoardBlock& block);  // from now on

  void ShowBuffAlert();
  void ShowBuffAlert(float delaySecond);
  void HideBuffAlert(bool immediately);

 private:
  void buffsChanged();
  void ended(int32_t buffType);
  void showTollMarker();
  void showAttached(std::initializer_list<int32_t> types, bool isRed);
  engine::Routine later(float delaySecond);

  engine::Ref<MatchStage> _stage;
  const BoardBlock* _block = nullptr;
  std::vector<int32_t> _seen;  // types of the buffs, as they were last
};
