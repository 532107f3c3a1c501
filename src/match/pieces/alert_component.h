// On an alert: keeps it on the screen where the piece or the block stands that it belongs to.
#pragma once

#include <optional>

#include "engine/draw.h"
#include "engine/object.h"
#include "engine/routine.h"

// How far the players' panels and what else belongs to the upper edge hang down over that stretch of the
// screen; all in units of its templates, from its middle.
float panelsAbove(float left, float right);

// Where an alert stands beside that place.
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

  // What it plays while it is shown. Item alerts come and go by themselves, others stay and stir now and
  // then.
  engine::Routine Show(bool isItem);
  engine::Routine SetDeactive(float second);  // hidden after that time
  engine::Routine Off();
  bool isLeaving() const { return isLeaving_; }

  void lateUpdate() override;
  void disabled() override;

 private:
  struct Box {  // of its frame around its place, in units of the screen's templates
    float half = 0, low = 0, high = 0;
  };
  bool place();      // false when its own place was taken
  bool keepClear();  // the same
  void measure();
  void showArrows(bool below);

  engine::Ref<engine::Object> traceTarget_, bottomArrow_, _TopArrow;
  std::optional<Box> box_;  // of what makes way for others
  bool isCrowded_ = false;  // above its piece, so it stands below
  bool isLeaving_ = false;
};
