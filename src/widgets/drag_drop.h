// The base of rows and slots that can be dragged onto another one. The item itself follows the touch, or a
// copy of it does, which then hangs under the drag root and gets the rest of the touch.
#pragma once

#include "widgets/events.h"

namespace widget {

// Marks the object under which dragged things hang.
class DragDropRoot final : public engine::Component {
 public:
  static engine::Ref<engine::Object> find();

 protected:
  void enlist(bool on) final;
};

class DragDropItem : public Receiver {
 public:
  enum class Restriction { none, horizontal, vertical, pressAndHold };
  Restriction restriction = Restriction::none;  // which movement starts a drag; others scroll the list
  bool cloneOnDrag = false;
  bool clickToDrag = false;  // a tap picks it up, the next one puts it down
  bool interactable = true;
  float holdDelay = 1;  // real seconds, for pressAndHold

  bool isPressed() const { return pressed_; }
  bool isDragging() const { return dragging_; }

  void onPress(bool down) override;
  void onClick() override;
  void onDragStart() override;
  void onDrag(engine::Vec2 pixels) override;
  void onDragEnd() override;
  void update() override;  // a press that is held long enough starts the drag by itself
  void disabled() override;
  void fields(engine::FieldVisitor& f) override;

 protected:
  bool allowed() const;  // by the restriction
  void startDragging();  // of the copy, with cloneOnDrag

  // Called on the copy: it leaves the list and takes no touches.
  virtual void onClone(engine::Object& original);
  virtual void onDragging() {}  // the copy has begun to follow the touch
  // The object that was hit, never one above it; may be none. A copy goes, the item itself goes back.
  virtual void onRelease(engine::Ref<engine::Object> surface);

  bool pressed_ = false, dragging_ = false;
  TouchPtr touch_;
  double dragStartTime_ = 0;  // real time, for pressAndHold

 private:
  void takeTouches(bool on);
  void hangUnderRoot();
  void letGo(engine::Ref<engine::Object> surface);

  engine::Ref<engine::Object> formerParent_;
  engine::Vec3 formerPosition_;
  size_t formerIndex_ = 0;
  bool copy_ = false, carried_ = false;
};
constexpr const char* valueNames(DragDropItem::Restriction) {
  return "none horizontal vertical pressAndHold";
}

}  // namespace widget
