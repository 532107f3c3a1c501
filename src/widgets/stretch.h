// Templates are drawn for the lowest screen and for full windows. These make a part of one higher or lower
// afterwards: frames and lists that a line crosses grow downwards, and what lies below it moves along.
#pragma once

#include <vector>

#include "engine/object.h"

namespace widget {

class Stretch {
 public:
  // `line` and `by` are in the part's own space. Pictures lower than `lowestFrame` are no frames but stand in
  // one, and keep their height. What hangs on an anchor stays. The last call's changes are taken back first.
  void apply(engine::Object& part, float line, float by, int lowestFrame = 0);

 private:
  struct Change {
    engine::Ref<engine::Object> object;
    float up = 0;      // its place
    float higher = 0;  // its frame, text or list
  };
  void change(engine::Object& object, float up, float higher = 0);
  void stretch(engine::Object& part, float line, float by, int lowestFrame);

  std::vector<Change> changes_;
};

// On what keeps its height, with all that code puts into it: `sinks` is the part of the way that it goes
// down.
class Rigid final : public engine::Component {
 public:
  float sinks = 0.5f;
  void fields(engine::FieldVisitor& f) override { f("sinks", sinks); }
};

// Keeps its distance from the upper edge of the screen, and takes up to `most` of what is free below it.
// Within another such part it only grows.
class FillsScreen final : public engine::Component {
 public:
  float line = 0;
  int most = 1000;

  void fields(engine::FieldVisitor& f) override { f("line", line), f("most", most); }
  void created() override {
    if (isEnabled() && object().parent()) update();  // without one it is about to be put into another part
  }
  void update() override;

 private:
  Stretch stretch_;
  int higher_ = 0;  // than the lowest screen
};

// For what only grows where it is told to: the time of its clip "fit_height" is the height of the screen.
class FitsHeight final : public engine::Component {
 public:
  void created() override {
    if (object().parent()) update();
  }
  void update() override;

 private:
  int height_ = 0;
};

// A window as high as its content: a label, the rows of a list, or other things.
class FitsContent final : public engine::Component {
 public:
  engine::Ref<engine::Object> content;
  int least = 0;             // the height that stays
  float room = 0;            // that the window has for it; 0: a label's or a list's own height
  bool staysCentred = true;  // else its upper edge keeps its place, and the tabs there do

  void fields(engine::FieldVisitor& f) override {
    f("content", content), f("least", least), f("room", room), f("centred", staysCentred);
  }
  void lateUpdate() override;

 private:
  Stretch stretch_;
  float taken_ = 0;
};

}  // namespace widget
