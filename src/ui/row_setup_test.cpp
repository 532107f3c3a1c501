#include "ui/row_setup.h"

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "testing/log_watch.h"
#include "widgets/grid.h"
#include "widgets/label.h"
#include "widgets/scroll_view.h"
#include "widgets/sprite.h"
#include "widgets/test_screen.h"

namespace {

using engine::Object;
using engine::Ref;

struct RowSetup : testing::Test, widget::TestScreen {};

TEST_F(RowSetup, BindsAddsAndBlanks) {
  Object::create("name", &anchor).add<widget::Label>().setText("Fox");
  Object::create("icon", &anchor);
  Ref<widget::Label> name, absent;
  Ref<widget::Sprite> icon;
  using util::PathAttribute;
  util::InitializeComponent(anchor, PathAttribute{name, "name"}, PathAttribute{icon, "icon"},
                            PathAttribute{absent, "gone"});
  expectError("Find fail: UIRoot/Anchor gone");
  ASSERT_TRUE(name && icon && !absent);
  icon->setName("fox");
  util::SetEmpty(name, icon, absent);
  EXPECT_EQ(name->text() + icon->name(), "");
}

TEST_F(RowSetup, TheNewMarkIsHiddenFromReviewers) {
  Object& mark = Object::create("new", &anchor);
  const auto& count = Object::create("label", &mark).add<widget::Label>();
  util::SetActiveNew(anchor, false);
  EXPECT_FALSE(mark.active());
  util::SetActiveNew(anchor, true, 3);
  util::SetActiveNew(anchor, true);
  EXPECT_TRUE(mark.active());
  EXPECT_EQ(count.text(), "3");
  global()._versionServerType = VERSION_SERVER_TYPE::REVIEW;
  util::SetActiveNew(anchor, true, 4);
  EXPECT_FALSE(mark.active());
  EXPECT_EQ(count.text(), "4");
}

TEST_F(RowSetup, AListMovesToARowOrToAShareOfItsLength) {
  Object& list = Object::create("list", &anchor);
  auto& panel = list.add<widget::Panel>();
  panel.setClipping(widget::Clipping::soft);
  panel.setClipRegion({}, {200, 450});
  auto& view = list.add<widget::ScrollView>();
  auto& grid = Object::create("grid", &list).add<widget::Grid>();
  grid.arrangement = widget::Grid::Arrangement::vertical;
  grid.cellHeight = 100;
  for (int i = 0; i < 10; ++i) box("row", {0, 0, 200, 100}, 0, &grid.object());
  frame();
  view.resetPosition();
  const float start = list.position().y;
  for (const auto& [index, moved] : {std::pair{7, 250}, {4, 0}, {99, 550}}) {
    util::MoveGrid(grid, index);
    EXPECT_NEAR(list.position().y - start, moved, 1) << index;
  }
  for (const float share : {0.f, 0.5f, 1.f}) {
    util::MoveScroll(view, share);
    EXPECT_NEAR(list.position().y - start, 550 * share, 1);
  }
}

}  // namespace
