// The player's cards of the world run: a fan, of which one may be lifted and played.
#pragma once

#include "engine/task.h"
#include "modes/world_run/hud/run_part.h"
#include "net/messages/world_run.h"

class BlockRun;
class UIRunCard;

// How the fan lies; templates may change it. Lengths are UI units, times seconds.
struct RunCardEditor {
  float distance = 200;  // half the spread of a full hand
  float radius = 2000;   // of the circle that it lies on
  float offsetPosY = 0;
  int maxRunCardCount = USER_WORLD_RUN_INFO::MAX_WORLDRUN_CARD_COUNT;
  float bottomTargetScale = 0.5f, bottomTweenDuration = 0.1f;  // in the fan
  float centerTargetScale = 0.5f, centerTweenDuration = 0.1f;  // lifted

  struct Slot {
    float posX, posY, angleZ;
  };
  std::vector<Slot> GetTargetTransform(int cards) const;  // never more than fit
  void fields(engine::FieldVisitor& f);
};

class UIRunCardController : public RunPart {
 public:
  RunCardEditor runCardEditor;

  void Initialize(RunController& run) override;
  void CancelUseCard();
  void fields(engine::FieldVisitor& f) override { runCardEditor.fields(f); }
  void enabled() override;
  void disabled() override;
  void lateUpdate() override;

 private:
  using Card = engine::Ref<UIRunCard>;

  void InitializeRunCards();
  void followHand();  // after a stage the server may have changed it
  Card create(CARD_RUN_DATA data);
  void UpdateRunCardIndex();
  void putBack();
  void destroy(const Card& card);

  // --- motions. A newer layout stops the one before.
  engine::Pending layOut();
  engine::Routine Wait_Update(engine::Cancellation token);
  engine::Routine MoveCenter(Card card);
  engine::Routine Center_Update(Card card);

  // --- what the player does
  void ProcessEvent(engine::Object& clicked);
  bool CanUseRunCard(const UIRunCard& card) const;
  engine::Routine UseCard(Card card);
  engine::Task<engine::Ref<BlockRun>> askWhere(int32_t card);  // none: the player has cancelled
  engine::Task<engine::Ref<BlockRun>> PickBlock();
  void giveBack(const Card& card);  // it was not played after all

  // --- what the server says
  engine::Routine AddRunCard(CARD_RUN_DATA data);
  engine::Routine AddRunCardByBlockAngel(CARD_RUN_DATA data);
  engine::Routine arrive(CARD_RUN_DATA data, bool isLucky);
  void RemoveSelectedCard(CARD_RUN_DATA data);
  engine::Routine RemoveCard(CARD_RUN_DATA data);
  engine::Routine ClearCard();

  std::vector<Card> runCards_;  // the fan, from the left
  Card selectedRunCard_;        // lifted out of it
  engine::Ref<RunController> runCtrl_;
  engine::Cancellation layout_;
  bool isCancelled_ = false;  // the choice of a block
  int clicks_ = 0;
  items::Part cards_{this, "cards"}, eff_start_turn_{this, "eff_start_turn"};
};

// Shown while a card asks where to.
class UIRunCardCancel : public RunPart {
 public:
  void Initialize(RunController& run) override;
  void Show() { object().setActive(true); }
  void Close() { object().setActive(false); }
};

// How far a played card leads.
class UIRunCardNum : public RunPart {
 public:
  void Initialize(RunController& run) override;

 private:
  engine::Pending Show(int32_t count);
  Bound<widget::Label> text_numberLabel_{this, "dice_number_frame/text_number"};
};
