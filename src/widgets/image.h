// What sprites and texture widgets have in common: ways to lay one picture over the widget.
#pragma once

#include "widgets/widget.h"

namespace widget {

enum class DrawType { simple, sliced, tiled, filled, innerSliced = 5 };
constexpr const char* valueNames(DrawType) { return "simple sliced tiled filled - innerSliced"; }
enum class FillDirection { horizontal, vertical, radial90, radial180, radial360 };
constexpr const char* valueNames(FillDirection) { return "horizontal vertical radial90 radial180 radial360"; }
enum class Flip { none, horizontal, vertical, both };
constexpr const char* valueNames(Flip) { return "none horizontal vertical both"; }

class Image : public Widget {
 public:
  DrawType drawType() const { return drawType_; }
  void setDrawType(DrawType type);
  float fillAmount() const { return fillAmount_; }  // 0 to 1
  void setFillAmount(float amount);
  FillDirection fillDirection() const { return fillDirection_; }
  void setFillDirection(FillDirection direction, bool fromTheEnd = false);
  // Inner-sliced: the picture's border is drawn around this part of the widget, and its middle inside.
  // The centre counts from the widget's lower left corner.
  void setInner(engine::Vec2 center, engine::Vec2 size);

  // "Unlit/Transparent Colored" or "Unlit/Transparent Masked", either with " GrayScale" behind it.
  void setShader(std::string_view name);
  void setGrey(bool on);

  virtual engine::SpritePtr picture() const = 0;  // none when there is nothing to draw
  void useNativeSize() override;

  void fields(engine::FieldVisitor& f) override;

 protected:
  void fill(Geometry& out) override;

 private:
  void fillPartly(Geometry& out, const engine::Paint& paint, engine::Color color, engine::Rect place,
                  engine::Rect uv) const;

  DrawType drawType_ = DrawType::simple;
  float fillAmount_ = 1;
  FillDirection fillDirection_ = FillDirection::radial360;
  bool fillFromEnd_ = false;
  Flip flip_ = Flip::none;
  engine::Vec2 innerCenter_, innerSize_;
  bool grey_ = false, masked_ = false;
  engine::TexturePtr mask_;
};

}  // namespace widget
