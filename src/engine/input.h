// Touches, the pointer and keys, as they stand in this frame. The mouse's buttons arrive as touches as well,
// for those to whom a finger and the left button are the same.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/math.h"

namespace engine {

enum class TouchPhase { began, moved, stationary, ended, cancelled };

struct Touch {
  int id = 0;     // fingers from 0; the mouse's buttons are -1 left, -2 right, -3 middle
  Vec2 position;  // pixels from the bottom left
  Vec2 delta;
  TouchPhase phase = TouchPhase::began;
};

enum class Key {
  none,
  escape,
  enter,
  space,
  tab,
  backspace,
  left,
  right,
  up,
  down,
  home,
  end,
  remove,
  f1,
  f2,
  f3,
  f4,
  f5,
  f6,
  f7,
  f8,
  f9,
  f10,
  f11,
  f12
};

class Input {
 public:
  static Input& get();

  std::span<const Touch> touches() const { return touches_; }
  void setMultiTouch(bool on) { multiTouch_ = on; }  // off: only the first touch counts
  Vec2 pointer() const { return pointer_; }
  bool pointerDown(int button) const { return (buttons_ >> button & 1) != 0; }  // 0 left, 1 right, 2 middle
  Vec2 wheel() const { return wheel_; }
  // Went down in this frame. While a text is written, a key that is held does so again and again.
  bool pressed(Key key) const;
  bool held(Key key) const { return (heldKeys_ >> static_cast<int>(key) & 1) != 0; }
  bool pressed(char letter) const;                     // 'a' to 'z', '0' to '9'
  const std::string& typed() const { return typed_; }  // text entered in this frame, UTF-8
  // To be called when a text is being edited: a phone then shows its keyboard.
  void askForText(bool on) { wantsText_ = on; }
  bool wantsText() const { return wantsText_; }

  // What the window or a test reports, before the frame begins. A touch that begins and ends between two
  // frames still lasts for two.
  void touch(int id, Vec2 position, TouchPhase phase);
  void movePointer(Vec2 position);
  void button(int button, bool down);
  void scroll(Vec2 amount);
  void press(Key key);
  void hold(Key key, bool down);  // beside `press`, for a key that stays down
  void press(char letter);
  void type(std::string_view text);
  void cancelTouches();  // the system took them away
  void endFrame();       // forgets what held for this frame only

 private:
  struct Report {
    int id;
    Vec2 position;
    TouchPhase phase;
  };
  bool take(const Report& report);  // false: it has to wait for the next frame

  std::vector<Touch> touches_;
  std::vector<Report> waiting_;
  std::vector<Key> keys_;
  std::string letters_, typed_;
  Vec2 pointer_, wheel_;
  unsigned buttons_ = 0;
  uint64_t heldKeys_ = 0;
  bool multiTouch_ = true, wantsText_ = false;
};

}  // namespace engine
