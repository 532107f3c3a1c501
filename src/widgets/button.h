// A thing to tap on: it shows in which state it is and calls its list when it is clicked. While it is
// switched off, touches pass through it.
#pragma once

#include "widgets/call_list.h"
#include "widgets/events.h"
#include "widgets/sprite.h"

namespace widget {

class Button final : public Receiver {
 public:
  enum class State { normal, hover, pressed, disabled };
  // What it looks like in one state: the sprite's name (empty: the normal one) and a tint of the widget's own
  // colour.
  struct Appearance {
    std::string sprite;
    engine::Color tint;
    void fields(engine::FieldVisitor& f) {
      f("sprite", sprite);
      f("tint", tint);
    }
  };

  Button();

  CallList clicked;
  Appearance& appearance(State state) { return appearances_[static_cast<int>(state)]; }
  engine::Ref<Widget> target;  // shows the state; none: the widget on its object, or else the first one below

  State state() const { return state_; }
  void setState(State state, bool immediately = false);
  // Switches the button on or off, with its look, also on an inactive object.
  void setUsable(bool on);

  void onPress(bool down) override;
  void onClick() override;
  void fields(engine::FieldVisitor& f) override;
  void enabled() override;
  void disabled() override;

 private:
  engine::Ref<Widget> shownBy() const;
  void adopt(Widget& widget);  // what others painted meanwhile is the widget's own look now
  void paint(Widget& widget, engine::Color tint);
  engine::Routine fade(engine::Color to);

  Appearance appearances_[4];
  State state_ = State::normal;
  engine::Color own_, tint_, shown_;
  std::string shownSprite_;
};

// Makes its object, or another one, larger or smaller while it is pressed.
class PressScale final : public Receiver {
 public:
  engine::Ref<engine::Object> target;
  engine::Vec3 pressed{0.95f, 0.95f, 0.95f};
  float duration = 0.1f;

  void onPress(bool down) override;
  void fields(engine::FieldVisitor& f) override;
  void disabled() override;

 private:
  engine::Object& scaled() const { return target ? *target : object(); }
  engine::Vec3 normal_;
  bool down_ = false;
  engine::Ref<class TweenScale> tween_;
};

}  // namespace widget
