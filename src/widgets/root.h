// The top of a widget tree. Below it one unit is a 1280th of the screen's width, whatever the screen's shape;
// the screen's height is 2 in the world, so a UI camera has the size 1.
#pragma once

#include "engine/draw.h"
#include "engine/object.h"

namespace widget {

class Root : public engine::Component {
 public:
  static constexpr int unitsWide = 1280;

  void setHeights(int minimum, int maximum);
  int activeHeight() const;                     // of the screen, in units
  engine::Vec2 size() const;                    // of the screen, in units
  void fit(int screenWidth, int screenHeight);  // both heights for that screen; a width of 0 changes nothing

  static float pixelsPerUnit() { return pixelsPerUnit_; }     // of the last root that was fitted
  static engine::Ref<Root> of(const engine::Object& object);  // at or above it, else the first there is

  void fields(engine::FieldVisitor& f) override;
  void fieldsChanged() override;
  void created() override;
  void update() override;

 private:
  inline static float pixelsPerUnit_ = 1;

  void scale();
  void layOutAgain();
  int minimum_ = 720, maximum_ = 720;
  int screenWidth_ = 0, screenHeight_ = 0;
};

enum class Side { bottomLeft, left, topLeft, top, topRight, right, bottomRight, bottom, center };
constexpr const char* valueNames(Side) {
  return "bottomLeft left topLeft top topRight right bottomRight bottom center";
}
// Pins its object to a side, corner or the centre of the visible area.
class Anchor : public engine::Component {
 public:
  Side side = Side::center;
  engine::Vec2 relativeOffset;  // in parts of the visible area
  engine::Vec2 offset;          // in units

  void place();

  void fields(engine::FieldVisitor& f) override;
  void fieldsChanged() override;
  void enabled() override { place(); }
};

// Limits the camera on its object to the screen rectangle between two marks of the template, so that models
// and particles stay inside a list.
class Viewport : public engine::Component {
 public:
  engine::Ref<engine::Camera> source;  // the camera that sees the marks
  engine::Ref<engine::Object> topLeft, bottomRight;
  float fullSize = 1;  // of the own camera when the rectangle is the whole screen

  void fields(engine::FieldVisitor& f) override;
  void lateUpdate() override;
};

}  // namespace widget
