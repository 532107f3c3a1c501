#include "widgets/drag_drop.h"

#include "engine/draw.h"
#include "engine/world.h"
#include "widgets/button.h"
#include "widgets/collider.h"
#include "widgets/grid.h"
#include "widgets/scroll_view.h"

namespace widget {

using namespace engine;

namespace {
const ComponentClass<DragDropRoot> dragDropRoot{"DragDropRoot"};
const ComponentClass<DragDropItem> dragDropItem{"DragDropItem"};
std::vector<DragDropRoot*> roots;
}  // namespace

void DragDropRoot::enlist(bool on) {
  if (on)
    roots.push_back(this);
  else
    std::erase(roots, this);
}
Ref<Object> DragDropRoot::find() {
  return roots.empty() ? Ref<Object>() : Ref<Object>(roots.back()->object());
}

void DragDropItem::fields(FieldVisitor& f) {
  f("restriction", restriction);
  f("cloneOnDrag", cloneOnDrag);
  f("clickToDrag", clickToDrag);
  f("interactable", interactable);
  f("holdDelay", holdDelay);
}

void DragDropItem::onPress(bool down) {
  const TouchPtr& now = Events::get().touch();
  if (!interactable || now->isOtherButton()) return;
  if (down) {
    if (pressed_ || carried_) return;
    pressed_ = true;
    touch_ = now;
    dragStartTime_ = engine::realTime() + holdDelay;
  } else if (pressed_ && touch_ == now) {
    pressed_ = false;
    if (!dragging_) touch_.reset();
  }
}

bool DragDropItem::allowed() const {
  if (touch_ == nullptr) return false;
  const float x = std::abs(touch_->total.x), y = std::abs(touch_->total.y);
  switch (restriction) {
    case Restriction::none:
      return true;
    case Restriction::horizontal:
      return x >= y;
    case Restriction::vertical:
      return y >= x;
    case Restriction::pressAndHold:
      return pressed_ && engine::realTime() >= dragStartTime_;
  }
  return true;
}

void DragDropItem::onDragStart() {
  if (interactable && !dragging_ && touch_ == Events::get().touch() && allowed()) startDragging();
}

void DragDropItem::update() {
  if (restriction == Restriction::pressAndHold && pressed_ && !dragging_ && allowed()) startDragging();
  if (!carried_) return;
  // Picked up by a tap: the next touch moves it and puts it down.
  for (const TouchPtr& next : Events::get().touches()) {
    if (next == touch_) continue;
    onDrag(next->position - touch_->position);
    touch_->position = next->position;
    if (next->over) return letGo(next->under);
  }
}

void DragDropItem::onClick() {
  if (!clickToDrag || !interactable || dragging_) return;
  touch_ = Events::get().touch();
  carried_ = true;
  startDragging();
}

void DragDropItem::startDragging() {
  if (dragging_ || touch_ == nullptr) return;
  touch_->dragging = true;
  touch_->click = ClickRule::never;
  if (!cloneOnDrag) {
    dragging_ = true;
    takeTouches(false);
    hangUnderRoot();
    return onDragging();
  }
  const Ref<Object> parent = object().parent();
  Object& made = object().instantiate(parent.get());
  made.setName(object().name());
  DragDropItem& clone = *made.get<DragDropItem>();
  clone.copy_ = clone.dragging_ = clone.pressed_ = true;
  clone.touch_ = std::exchange(touch_, nullptr);
  clone.carried_ = std::exchange(carried_, false);
  pressed_ = false;
  clone.onClone(object());
  if (!clone.carried_) Events::get().handOver(*clone.touch_, made);
  clone.onDragging();
}

void DragDropItem::onClone(Object&) {
  takeTouches(false);
  hangUnderRoot();
}

// What is dragged must not be its own drop target.
void DragDropItem::takeTouches(bool on) {
  if (const Ref<DragScroll> scroll = object().get<DragScroll>()) scroll->setEnabled(on);
  if (const Ref<Button> button = object().get<Button>())
    button->setEnabled(on);
  else if (const Ref<Collider> collider = object().get<Collider>())
    collider->setEnabled(on);
}

void DragDropItem::hangUnderRoot() {
  formerParent_ = object().parent();
  formerPosition_ = object().position();
  formerIndex_ = object().siblingIndex();
  const Ref<Object> root = DragDropRoot::find();
  if (!root) return;
  object().setParent(root.get());
  object().setPosition(Vec2(object().position()));
}

void DragDropItem::onDrag(Vec2 pixels) {
  const Ref<Camera> camera = Camera::ofLayer(object().layer());
  if (!dragging_ || !camera) return;
  object().setWorldPosition(object().worldPosition() + camera->screenToWorld(pixels) -
                            camera->screenToWorld(Vec2()));
}

void DragDropItem::onDragEnd() {
  if (dragging_ && touch_ == Events::get().touch()) letGo(touch_->under);
}

void DragDropItem::letGo(Ref<Object> surface) {
  dragging_ = pressed_ = carried_ = false;
  touch_.reset();
  onRelease(surface);
}

void DragDropItem::onRelease(Ref<Object>) {
  if (copy_) return object().destroyNow();
  takeTouches(true);
  if (!formerParent_ || object().parent() == formerParent_) return;
  object().setParent(formerParent_.get());
  object().setSiblingIndex(formerIndex_);
  object().setPosition(formerPosition_);
  if (const Ref<Layout> layout = formerParent_->get<Layout>()) layout->repositionNextFrame();
}

void DragDropItem::disabled() {
  pressed_ = dragging_ = carried_ = false;
  touch_.reset();
}

}  // namespace widget
