#include "widgets/widget.h"

#include "widgets/make.h"
#include "widgets/measure.h"
#include "widgets/ui_test.h"

namespace widget {
namespace {

using engine::Object;
using engine::Vec3;
using WidgetTest = UiTest;

TEST_F(WidgetTest, KeepsItsPlaceWhenItsPivotChangesAndItsAspectWhenItsWidthDoes) {
  Widget& widget = add<Widget>("w", nullptr, {10, 0, 0});
  EXPECT_EQ(widget.rect(), engine::Rect(-50, -50, 100, 100));
  widget.setSize(40, 20);
  widget.setPivot(Pivot::topLeft);
  EXPECT_EQ(widget.object().position(), Vec3(-10, 10));
  widget.setAspectKeeping(AspectKeeping::byWidth);
  widget.setWidth(60);
  EXPECT_EQ(widget.height(), 30);
  Object& child = add<Widget>("child", &widget.object(), {100, 0, 0}).object();
  const Bounds box = bounds(widget.object(), &root);
  EXPECT_NEAR((box.min - Vec3(-10, -40)).length(), 0, 1e-3f);
  EXPECT_NEAR((box.max - Vec3(140, 60)).length(), 0, 1e-3f);
  child.setActive(false);
  EXPECT_NEAR(bounds(widget.object()).size().x, 60, 1e-3f);
  EXPECT_TRUE(bounds(*add<Panel>("empty").object().parent()->find("empty")).empty);

  Collider& collider = addWidgetCollider(widget.object());
  EXPECT_EQ(collider.center, Vec3(30, -15));
  widget.setColliderFollows(true);
  widget.setHeight(50);
  world.frame(0.1);
  EXPECT_EQ(collider.size, Vec3(60, 50, 0));
}

}  // namespace
}  // namespace widget
