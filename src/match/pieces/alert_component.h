// On an alert: keeps it on the screen where the piece or the block stands that it belongs to.
#pragma once

#include "engine/routine.h"
#include "match/board/sign_room.h"
#include "widgets/measure.h"

// How far from its target an alert stands.
struct ingame_block_alert_offset : engine::Component {
  engine::Vec3 offset;
  void fields(engine::FieldVisitor& f) override { f("offset", offset); }
};

class alert_component : public engine::Component {
 public:
  bool _leftRightOffset = false;           // stands beside its target, not above or below
  std::function<void()> OnDisableHandler;  // told whenever the alert is hidden

  void SetTrace(engine::Ref<engine::Object> go);
  void SetOffset(float up);  // 0 leaves it as it is

  // What it plays while it is shown. Alerts of items go by themselves; the others stay, and move a little now
  // and then.
  engine::Routine Show(bool isItem);
  engine::Routine SetDeactive(float second);  // hidden after that time
  engine::Routine Off();
  bool isLeaving() const { return isLeaving_; }

  void fields(engine::FieldVisitor& f) override { f("rank", rank_); }
  void lateUpdate() override;
  void disabled() override;

 private:
  void settle();
  void makeWay(engine::Vec3 target);
  void speak(const SignBox& usual, engine::Vec3 head, engine::Vec3 foot);
  widget::Bounds bodyBounds() const;

  engine::Ref<engine::Object> traceTarget_, bottomArrow_, topArrow_;
  engine::Ref<SignRoom> room_;
  SignRank rank_ = SignRank::status;  // with a tip, as a landmark's has, it ranks as speech
  widget::Bounds body_;
  bool isLeaving_ = false, isBelow_ = false;
};
