// Plays the tweens of an object on a click, or when code says so. What is hidden appears first, and can hide
// again after the way back: so accordions open and close.
#pragma once

#include "widgets/events.h"
#include "widgets/tween.h"

namespace widget {

class PlayTween final : public Receiver {
 public:
  enum class When { click, press, never };
  enum class Direction { forward, reverse, toggle };
  When when = When::click;
  Direction direction = Direction::forward;
  engine::Ref<engine::Object> target;  // none: its own object
  int group = 0;                       // only tweens of this group are played
  bool children = false;               // also plays the tweens below the target
  bool fromStart = false;              // if false, the tweens go on from where they stand
  bool showFirst = false, hideAfterReverse = false;
  CallList finished;  // once all have arrived

  void play(bool forwards = true);
  void playByDirection();

  void onPress(bool down) override;
  void onClick() override;
  void fields(engine::FieldVisitor& f) override;

 private:
  std::vector<engine::Ref<Tween>> tweens() const;
  int round_ = 0, running_ = 0;
};
constexpr const char* valueNames(PlayTween::When) { return "click press never"; }
constexpr const char* valueNames(PlayTween::Direction) { return "forward reverse toggle"; }

}  // namespace widget
