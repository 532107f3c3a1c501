#include "widgets/events.h"

#include "engine/cause.h"
#include "engine/draw.h"
#include "engine/log.h"
#include "engine/world.h"
#include "widgets/event_camera.h"
#include "widgets/last_click.h"
#include "widgets/listener.h"
#include "widgets/progress_bar.h"
#include "widgets/scroll_view.h"
#include "widgets/text_input.h"

namespace widget {

using namespace engine;

namespace {

using Turn = Receiver::Turn;

// Handlers may destroy the object, and each other.
template <class Action>
void tell(Object& object, std::string_view method, const Argument& argument, Action action) {
  const Ref<Object> self(object);
  const auto receivers = object.all<Receiver>();
  const auto round = [&](Turn turn) {
    for (const Ref<Receiver>& receiver : receivers)
      if (receiver && receiver->isEnabled() && receiver->turn() == turn)
        guarded(receiver->type().name.c_str(), [&] { action(*receiver); });
  };
  round(Turn::state);
  round(Turn::action);
  if (self && !method.empty()) self->send(method, argument);
  round(Turn::listener);
}

// Whatever is touched in a list moves it, also what has come into a row only later; but not what follows the
// finger itself.
void letMoveItsList(const Ref<Object>& touched) {
  if (!touched || touched->get<DragScroll>() || !touched->inParents<ScrollView>()) return;
  const Ref<Listener> listener = touched->get<Listener>();
  if (!touched->get<Slider>() && (!listener || listener->drag.empty())) touched->add<DragScroll>();
}

}  // namespace

Events& Events::get() {
  static std::weak_ptr<Events> current;
  std::shared_ptr<Events> events = current.lock();
  if (events == nullptr) {
    // The events live as long as their world.
    events = std::make_shared<Events>();
    current = events;
    World::current().on(Phase::input, [events] { events->process(); });
  }
  return *events;
}

float Events::dragThreshold() { return std::max(1.f, Screen::width() * 0.01f); }

bool Events::handling() const {
  if (ignoreAll) return true;  // what the widgets ignore isn't meant for the board either
  return std::any_of(touches_.begin(), touches_.end(),
                     [](const TouchPtr& touch) { return touch->beganOnWidget || touch->onWidget; });
}

int Events::activePresses() const {
  return std::count_if(touches_.begin(), touches_.end(),
                       [](const TouchPtr& touch) { return !touch->over && touch->pressed; });
}

void Events::process() {
  const Because why(Cause::player);
  std::erase_if(touches_, [](const TouchPtr& touch) { return touch->over; });
  watchLastClick();
  const auto reported = Input::get().touches();
  for (const TouchPtr& touch : std::vector(touches_)) {
    const bool known =
        std::any_of(reported.begin(), reported.end(), [&](const Touch& one) { return one.id == touch->id; });
    if (known && !ignoreAll) continue;
    touch_ = touch;
    release(*touch, false);
  }
  for (const Touch& one : std::vector(reported.begin(), reported.end()))
    if (!ignoreAll) follow(one);
  forceDrag = false;
  if (!ignoreAll) turnWheel();
}

void Events::follow(const Touch& reported) {
  const auto held = std::find_if(touches_.begin(), touches_.end(), [&](const TouchPtr& touch) {
    return touch->id == reported.id && !touch->over;
  });
  if (reported.phase == TouchPhase::began) {
    if (held != touches_.end()) release(**held, false);
    touch_ = std::make_shared<TouchState>();
    touch_->id = reported.id;
    touch_->position = reported.position;
    if (touch_->isOtherButton()) touch_->click = ClickRule::belowThreshold;
    touches_.push_back(touch_);
    const TouchPtr own = touch_;
    press(*own);
    return;
  }
  if (held == touches_.end()) return;  // it began while input was off
  const TouchPtr touch = touch_ = *held;
  touch->delta = reported.position - touch->position;
  touch->position = reported.position;
  touch->total += touch->delta;
  lookUnder(*touch);
  drag(*touch);
  if (reported.phase == TouchPhase::ended) release(*touch, true);
  if (reported.phase == TouchPhase::cancelled) release(*touch, false);
}

void Events::lookUnder(TouchState& touch) {
  const Hit hit = hitTest(touch.position);
  touch.under = lastHit_ = hit.object;
  touch.onWidget = hit.onWidget;
}

void Events::press(TouchState& touch) {
  lookUnder(touch);
  touch.pressed = touch.under;
  const bool isLate = isUnread(touch.position);
  if (isLate) touch.click = ClickRule::never;
  touch.beganOnWidget = touch.onWidget || isLate;  // it was meant for one that has just gone
  if (selection_ && selection_ != touch.pressed) {
    if (selection_->get<TextInput>()) noteEndOfTyping();
    select(nullptr);
  }
  if (!touch.pressed) return;
  letMoveItsList(touch.pressed);
  pressed(*touch.pressed, true);
  if (touch.pressed) tell(*touch.pressed, "OnPress", 1, [](Receiver& one) { one.onPress(true); });
}

void Events::drag(TouchState& touch) {
  if (!touch.pressed || !touch.pressed->activeInHierarchy()) return;
  Vec2 delta = touch.delta;
  if (!touch.dragging) {
    const bool forced = std::exchange(forceDrag, false);
    if (!forced && touch.total.length() <= dragThreshold()) return;
    if (forced) touch.click = ClickRule::never;
    touch.dragging = true;
    delta = touch.total;
    tell(*touch.pressed, {}, {}, [](Receiver& one) { one.onDragStart(); });
  } else if (delta == Vec2()) {
    return;
  }
  touch.delta = delta;
  if (touch.pressed) tell(*touch.pressed, "OnDrag", {}, [&](Receiver& one) { one.onDrag(delta); });
  const float limit = touch.isOtherButton() ? mouseClickThreshold : dragThreshold();
  if (touch.click == ClickRule::belowThreshold && touch.total.length() > limit)
    touch.click = ClickRule::never;
}

void Events::release(TouchState& touch, bool clicks) {
  touch.over = true;
  if (!clicks) touch.under = {};  // it was taken away, and what it drags is dropped nowhere
  const Ref<Object> object = touch.pressed;
  if (!object) return;
  pressed(*object, false);
  if (object) tell(*object, "OnPress", 0, [](Receiver& one) { one.onPress(false); });
  if (touch.dragging && object) tell(*object, {}, {}, [](Receiver& one) { one.onDragEnd(); });
  if (!clicks || touch.click == ClickRule::never || !object || touch.under != object ||
      !object->activeInHierarchy())
    return;
  // What hears nothing was not meant: the player taps ahead, where a button is to appear.
  if (object->get<Receiver>()) noteClick(touch.position, {object, touch.onWidget});
  select(object.get());
  if (object) clicked(*object);
  if (object) tell(*object, "OnClick", {}, [](Receiver& one) { one.onClick(); });
}

void Events::handOver(TouchState& touch, Object& to) {
  const Ref<Object> from = std::exchange(touch.pressed, Ref<Object>(to));
  touch.click = ClickRule::never;
  if (!from || from.get() == &to) return;
  pressed(*from, false);
  if (from) tell(*from, "OnPress", 0, [](Receiver& one) { one.onPress(false); });
}

void Events::select(Object* object) {
  if (selection_.get() == object) return;
  const Ref<Object> before = std::exchange(selection_, Ref<Object>(object));
  const auto change = [&](Object& one, bool on) {
    const Ref<Object> self(one);
    selected(one, on);
    if (self) tell(*self, {}, {}, [&](Receiver& receiver) { receiver.onSelect(on); });
  };
  if (before) change(*before, false);
  if (const Ref<Object> now = selection_; now && now.get() == object) change(*now, true);
}

void Events::turnWheel() {
  const Vec2 steps = Input::get().wheel();
  if (steps == Vec2()) return;
  const Hit hit = hitTest(Input::get().pointer());
  lastHit_ = hit.object;
  letMoveItsList(hit.object);
  if (hit.object && steps.y != 0) tell(*hit.object, {}, {}, [&](Receiver& one) { one.onScroll(steps.y); });
  if (hit.object && steps.x != 0) tell(*hit.object, {}, {}, [&](Receiver& one) { one.onPan({steps.x, 0}); });
}

}  // namespace widget
