// On an alert: keeps it on the screen where the piece or the block stands that it belongs to.
#pragma once

#include <optional>

#include "engine/draw.h"
#include "engine/object.h"
#include "engine/routine.h"

// How far the players' panels and the signs hang down from the upper edge between two places of the screen.
// All in units of its templates, `left` and `right` counted from its middle. A panel that tells of a buff is longer.
float panelsAbove(float left, float right, bool tellBuffs = false);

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

  void lateUpdate() override;
  void disabled() override;

 private:
  struct Box {  // of its frame around its place, in units of the screen's templates
    float half = 0, low = 0, high = 0;
  };
  struct Span {
    float low, high;
  };
  void settle();
  void standBesideNames();
  bool place();      // false when something else stands in its place
  bool keepClear();  // the same
  bool hidesRollButton() const;
  std::optional<Span> inTheWay(engine::Vec3 place) const;
  float chooseSide(engine::Vec3 seen);  // how far up its place is from the target's
  void measure();
  void showArrows(bool below);

  engine::Ref<engine::Object> traceTarget_, bottomArrow_, topArrow_;
  std::optional<Box> box_;  // none: it makes way for nobody
  bool isCrowded_ = false;  // there is no room above its piece, so it stands below
  bool isLeaving_ = false;
};
