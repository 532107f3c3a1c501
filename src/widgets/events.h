// Touches become events of objects: what lies under a touch is pressed, dragged and clicked.
//
// A press is told at once; past the drag threshold follow the start of the drag and each movement; at the end
// the release, the end of the drag, and the click when the touch is still on the object that it pressed.
// Each event reaches the handlers here first, then the object's own controls, then its listeners.
#pragma once

#include <memory>
#include <vector>

#include "engine/input.h"
#include "engine/object.h"
#include "widgets/handlers.h"

namespace widget {

enum class ClickRule { always, belowThreshold, never };

// A finger that is down, or a mouse button.
struct TouchState {
  int id = 0;  // fingers from 0; the mouse's buttons are -1 left, -2 right, -3 middle
  engine::Vec2 position, delta, total;  // pixels from the bottom left
  engine::Ref<engine::Object> pressed;  // gets the events; a drag may hand them to another object
  engine::Ref<engine::Object> under;    // what is under the touch now
  bool dragging = false;
  ClickRule click = ClickRule::always;
  bool beganOnWidget = false, onWidget = false;
  bool over = false;                              // ended in this frame
  bool isOtherButton() const { return id < -1; }  // the mouse's right or middle one
};
using TouchPtr = std::shared_ptr<TouchState>;

// Derive from it to hear of the events of the own object.
class Receiver : public engine::Component {
 public:
  virtual void onPress(bool /*down*/) {}
  virtual void onClick() {}
  virtual void onDragStart() {}
  virtual void onDrag(engine::Vec2 /*pixels*/) {}
  virtual void onDragEnd() {}
  virtual void onScroll(float /*steps*/) {}  // the wheel; upwards is positive
  virtual void onPan(engine::Vec2 /*steps*/) {}
  virtual void onSelect(bool /*on*/) {}

  enum class Turn { state, action, listener };
  virtual Turn turn() const { return Turn::action; }  // the order in which an object's components are told
};

class Events {
 public:
  static Events& get();  // of the current world

  // Told before the object itself.
  Handlers<engine::Object&> clicked;
  Handlers<engine::Object&, bool> pressed, selected;

  // The touch whose event is being told, else the last one.
  const TouchPtr& touch() const { return touch_; }
  const std::vector<TouchPtr>& touches() const { return touches_; }
  engine::Ref<engine::Object> lastHit() const { return lastHit_; }
  bool handling() const;  // a touch belongs to the widgets: the board ignores it
  int activePresses() const;

  engine::Ref<engine::Object> selection() const { return selection_; }
  void select(engine::Object* object);

  bool ignoreAll = false;  // ignores all input, and releases what is pressed
  bool forceDrag = false;  // the touch that is held now counts as a drag, so it won't click; resets itself
  float mouseClickThreshold = 10;  // pixels; for the right and the middle button
  static float dragThreshold();    // pixels

  // The rest of the touch belongs to `to`. The object that had it is released, without a click.
  void handOver(TouchState& touch, engine::Object& to);

  void process();  // once a frame, before everything else

 private:
  void follow(const engine::Touch& reported);
  void press(TouchState& touch);
  void drag(TouchState& touch);
  void release(TouchState& touch, bool clicks);
  void lookUnder(TouchState& touch);
  void turnWheel();

  std::vector<TouchPtr> touches_;
  TouchPtr touch_ = std::make_shared<TouchState>();
  engine::Ref<engine::Object> lastHit_, selection_;
};

}  // namespace widget
