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
    float up = 0;      // how far the widget was moved up
    float higher = 0;  // how much higher its frame, text or list was made
  };
  void change(engine::Object& object, float up, float higher = 0);
  void stretch(engine::Object& part, float line, float by, int lowestFrame);

  std::vector<Change> changes_;
};

// Stands on a part that keeps its height, with all that code puts into it. When the parts around it grow by
// some height, it moves down by `sinks` of that.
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

  void fields(engine::FieldVisitor& f) override {
    f("line", line);
    f("most", most);
  }
  void created() override {
    // Without a parent the object is about to be put into another part.
    if (isEnabled() && object().parent()) update();
  }
  void started() override { update(); }  // before it is drawn
  void update() override;

 private:
  Stretch stretch_;
  int higher_ = 0;  // than the lowest screen
};

// Stretches an object only as its clip "fit_height" says. The time in the clip is the height of the screen.
class FitsHeight final : public engine::Component {
 public:
  void created() override {
    if (object().parent()) update();
  }
  void started() override { update(); }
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
  bool staysCentred = true;  // if false, the upper edge keeps its place, and so do the tabs there

  void fields(engine::FieldVisitor& f) override {
    f("content", content);
    f("least", least);
    f("room", room);
    f("centred", staysCentred);
  }
  void lateUpdate() override;

 private:
  Stretch stretch_;
  float taken_ = 0;
};

}  // namespace widget
