// A value from 0 to 1 as a part of a widget: a progress bar; one that is dragged: a slider; and the bar
// beside a list.
#pragma once

#include "widgets/call_list.h"
#include "widgets/events.h"
#include "widgets/image.h"

namespace widget {

class ProgressBar : public Receiver {
 public:
  // A value that differs from all others, so that the first one counts as a change.
  static constexpr float unset = -1;
  enum class Direction { right, left, up, down };

  float value() const { return value_; }
  void setValue(float value, bool tell = true);

  engine::Ref<Widget> foreground;     // the part of it that is seen shows the value; it keeps its size
  engine::Ref<engine::Object> thumb;  // stands at the end of that part
  Direction direction = Direction::right;
  CallList changed;

  Turn turn() const override { return Turn::state; }
  void fields(engine::FieldVisitor& f) override;
  void fieldsChanged() override { show(); }
  void created() override { show(); }  // in a copy the foreground has no size before this

 protected:
  bool horizontal() const { return direction == Direction::right || direction == Direction::left; }
  bool backwards() const { return direction == Direction::left || direction == Direction::down; }
  // Where a touch lies on the bar, from 0 to 1 in its direction.
  float touched() const;
  virtual void show();

 private:
  float value_ = 0;
};
constexpr const char* valueNames(ProgressBar::Direction) { return "right left up down"; }

// The value follows the touch, on the bar as on its thumb.
class Slider : public ProgressBar {
 public:
  void started() override;
  void onPress(bool down) override;
  void onDrag(engine::Vec2) override { follow(); }

 protected:
  virtual void follow() { setValue(touched()); }
  virtual engine::Ref<engine::Object> grip() const { return thumb; }  // takes touches for the bar
};

// Its foreground is the thumb: as long as the part of the list that is seen.
class ScrollBar final : public Slider {
 public:
  ScrollBar() { direction = Direction::down; }

  float size() const { return size_; }
  void setSize(float size);

  void onPress(bool down) override;
  void fields(engine::FieldVisitor& f) override;

 private:
  void follow() override;
  engine::Ref<engine::Object> grip() const override;
  void show() override;
  float size_ = 1;
  float held_ = 0;  // where on the thumb the touch holds it
};

}  // namespace widget
