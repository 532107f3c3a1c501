#include "widgets/widget.h"

#include "widgets/make.h"
#include "widgets/test_widgets.h"

namespace widget {
namespace {

using engine::Vec3;

TEST_F(WidgetTest, KeepsItsPlaceWhenItsPivotChanges) {
  Widget& widget = add<Widget>("w", nullptr, {10, 0, 0});
  EXPECT_EQ(widget.rect(), engine::Rect(-50, -50, 100, 100));
  widget.setSize(40, 20);
  widget.setPivot(Pivot::topLeft);
  EXPECT_EQ(widget.object().position(), Vec3(-10, 10));
}

TEST_F(WidgetTest, GivesItsSizeToItsCollider) {
  Widget& widget = add<Widget>("w");
  widget.setPivot(Pivot::topLeft);
  widget.setSize(60, 30);
  Collider& collider = addWidgetCollider(widget.object());
  EXPECT_EQ(collider.center, Vec3(30, -15));
  widget.setColliderFollows(true);
  widget.setHeight(50);
  world.frame(0.1);
  EXPECT_EQ(collider.size, Vec3(60, 50, 0));
}

}  // namespace
}  // namespace widget
