/*
 * Collects what is reported between frames into the state that one frame shows. A touch report
 * takes effect at once if its touch can still change in this frame; otherwise it waits, and
 * endFrame plays it back after dropping what held for one frame. Mouse buttons take the same path
 * under negative ids. Reports therefore come before the frame is read, and endFrame after it.
 */
#include "engine/input.h"

namespace engine {

Input& Input::get() {
  static Input input;
  return input;
}

bool Input::pressed(Key key) const { return std::find(keys_.begin(), keys_.end(), key) != keys_.end(); }
bool Input::pressed(char letter) const { return letters_.find(letter) != std::string::npos; }

void Input::touch(int id, Vec2 position, TouchPhase phase) {
  const Report report{id, position, phase};
  // Once a report of an id waits, later ones of that id wait behind it, so an end cannot overtake
  // its beginning.
  const bool queued =
      std::any_of(waiting_.begin(), waiting_.end(), [&](const Report& earlier) { return earlier.id == id; });
  if (queued || !take(report)) waiting_.push_back(report);
}

bool Input::take(const Report& report) {
  const auto known =
      std::find_if(touches_.begin(), touches_.end(), [&](const Touch& one) { return one.id == report.id; });
  if (report.phase == TouchPhase::began) {
    if (known != touches_.end()) return false;
    if (multiTouch_ || touches_.empty())
      touches_.push_back({report.id, report.position, {}, TouchPhase::began});
    // Also true for a second finger in single touch mode: it is dropped, and does not wait for its
    // turn.
    return true;
  }
  if (known == touches_.end()) return true;  // the touch began while only one was allowed, and was ignored
  // Moves of one frame merge, and an end may follow them, but after a beginning or an end the next
  // report has to wait.
  if (known->phase != TouchPhase::stationary && known->phase != TouchPhase::moved) return false;
  known->delta += report.position - known->position;
  known->position = report.position;
  known->phase = report.phase;
  return true;
}

void Input::cancelTouches() {
  for (const Touch& touch : std::vector(touches_))
    this->touch(touch.id, touch.position, TouchPhase::cancelled);
  // A later release of a button then finds it up already and reports no second end.
  buttons_ = 0;
}

void Input::movePointer(Vec2 position) {
  if (position == pointer_) return;
  pointer_ = position;
  for (int button = 0; button < 3; ++button)
    if (pointerDown(button)) touch(-1 - button, position, TouchPhase::moved);
}

void Input::button(int button, bool down) {
  if (pointerDown(button) == down) return;
  // Flipping is right because the line above has returned when the button already stood so.
  buttons_ ^= 1u << button;
  touch(-1 - button, pointer_, down ? TouchPhase::began : TouchPhase::ended);
}

void Input::scroll(Vec2 amount) { wheel_ += amount; }

// Those that delete also stand in the typed text, as their signs: there each press counts, and in its order.
void Input::press(Key key) {
  if (!pressed(key)) keys_.push_back(key);
  if (key == Key::backspace) typed_ += '\b';
  if (key == Key::remove) typed_ += '\x7F';
}
void Input::hold(Key key, bool down) {
  const uint64_t bit = uint64_t(1) << static_cast<int>(key);
  heldKeys_ = down ? heldKeys_ | bit : heldKeys_ & ~bit;
}
void Input::press(char letter) {
  if (!pressed(letter)) letters_ += letter;
}
void Input::type(std::string_view text) { typed_ += text; }

void Input::endFrame() {
  // These go before the waiting reports are played back, or a new touch with the same id would be
  // put off again.
  std::erase_if(touches_, [](const Touch& touch) {
    return touch.phase == TouchPhase::ended || touch.phase == TouchPhase::cancelled;
  });
  for (Touch& touch : touches_) {
    touch.phase = TouchPhase::stationary;
    touch.delta = {};
  }
  keys_.clear();
  letters_.clear();
  typed_.clear();
  wheel_ = {};
  // The list is emptied first because touch() searches it and appends to it. What still doesn't
  // fit waits again, in its old order.
  for (const Report& report : std::exchange(waiting_, {})) touch(report.id, report.position, report.phase);
}

}  // namespace engine
