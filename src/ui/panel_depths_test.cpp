#include "ui/panel_depths.h"

#include <gmock/gmock.h>

#include "engine/world.h"
#include "widgets/panel.h"

TEST(PanelDepths, FollowTheirOrderAboveTheirOwnPanel) {
  engine::World world;
  engine::Object& popup = engine::Object::create("popup");
  popup.add<widget::Panel>().setDepth(5);
  std::vector<widget::Panel*> inner;
  for (const int depth : {40, -3, 7}) {
    inner.push_back(&engine::Object::create("panel", &popup).add<widget::Panel>());
    inner.back()->setDepth(depth);
  }
  util::NormalizePanelDepths(popup);
  EXPECT_EQ(popup.get<widget::Panel>()->depth(), 5);
  EXPECT_EQ(inner[0]->depth(), 8);
  EXPECT_EQ(inner[1]->depth(), 6);
  EXPECT_EQ(inner[2]->depth(), 7);
  util::RedepthPanel(inner[1]->object(), 3);
  EXPECT_EQ(inner[1]->depth(), 8);
}
