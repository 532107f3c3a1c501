// Marks that float over the world run's blocks.
#pragma once

#include "modes/world_run/hud/run_part.h"

class BlockRun;
struct CARD_RUN_INFO;

// Where a card may lead: those blocks rise and can be chosen.
class UIRunBlockLineController : public RunPart {
 public:
  void Initialize(RunController& run) override;
  void ShowAll();
  void ShowAllExceptionSelf(int32_t currentIndex);
  void ShowForward(int32_t currentIndex, int32_t distance);
  void ShowBackward(int32_t currentIndex, int32_t distance);
  void ShowSide(int32_t currentIndex, int32_t distance);
  void Close();
  void lateUpdate() override;

 private:
  void show(const engine::Ref<BlockRun>& block);

  engine::Ref<RunController> runCtrl_;
  std::vector<engine::Ref<engine::Object>> blockLines_;  // by block
};

// One number over a block: so many steps lead there. Template "INGAME_ALERT_MOVABLE_DICE_NUM".
class UIRunMovableDiceNum : public engine::Component {
 public:
  void On(engine::Ref<BlockRun> block, int32_t number);
  void Off();
  void lateUpdate() override;

 private:
  Bound<widget::Label> numLabel_{this, "main/text_num"};
  items::Part safetyGo_{this, "main/img_safety_arrow"}, dangerGo_{this, "main/img_danger_arrow"};
  engine::Ref<BlockRun> blockRun_;
};

// Where the cards of the hand would lead.
class UIRunMovableDiceNumController : public RunPart {
 public:
  void Initialize(RunController& run) override;

 private:
  void OnAll();
  void On(const CARD_RUN_INFO* card);
  void Off();

  engine::Ref<RunController> runCtrl_;
  std::vector<engine::Ref<UIRunMovableDiceNum>> movableBlockNumbers_;
};
