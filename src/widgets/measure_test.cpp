#include "widgets/measure.h"

#include "widgets/test_widgets.h"

namespace widget {
namespace {

using engine::Object;
using engine::Vec2;
using engine::Vec3;
using MeasureTest = WidgetTest;

TEST_F(MeasureTest, APlaceOfOneCameraIsFoundInAnother) {
  Object& other = Object::create("other");
  engine::Camera& eye = other.add<engine::Camera>();
  eye.size = 36;
  eye.layers = 1ull << engine::layerByName("Dice");
  camera->layers = 1;
  other.setPosition({100, 0, -5});
  other.setLayer(engine::layerByName("Dice"));
  EXPECT_NEAR((seenFrom({110, 18, 0}, other, root) - Vec3(10 / 36.f, 0.5f)).length(), 0, 1e-4f);
  const Vec2 place = uiPosition({110, 18, 0}, other);
  EXPECT_NEAR(place.x, 74, 1e-2f);
  EXPECT_NEAR(place.y, 54, 1e-2f);
}

TEST_F(MeasureTest, BoundsHoldEveryActiveWidget) {
  Widget& widget = add<Widget>("w", nullptr, {10, 0, 0});
  widget.setSize(60, 30);
  Object& child = add<Widget>("child", &widget.object(), {100, 0, 0}).object();
  const Bounds box = bounds(widget.object(), &root);
  EXPECT_NEAR((box.min - Vec3(-20, -50)).length(), 0, 1e-3f);
  EXPECT_NEAR((box.max - Vec3(160, 50)).length(), 0, 1e-3f);
  child.setActive(false);
  EXPECT_NEAR(bounds(widget.object()).size().x, 60, 1e-3f);
  EXPECT_TRUE(bounds(add<Panel>("empty").object()).empty);
}

}  // namespace
}  // namespace widget
