#include "ui/ui_grid_reuse.h"

#include <gmock/gmock.h>

#include "widgets/measure.h"
#include "widgets/scroll_view.h"
#include "widgets/test_screen.h"

namespace {

using engine::Object;
using engine::Ref;

// A view of 200 x 300 over slots of 50 x 100, four in a line.
struct GridReuseTest : testing::Test, widget::TestScreen {
  Object& list = Object::create("ScrollView", &anchor);
  widget::Panel& panel = list.add<widget::Panel>();
  widget::ScrollView& view = list.add<widget::ScrollView>();
  Object& slots = Object::create("Grid", &list);
  Object& rowTemplate = box("ROW", {500, 0, 50, 100});
  UIGridReuse* reuse = nullptr;
  int filled = 0;

  GridReuseTest() {
    panel.setClipping(widget::Clipping::soft);
    panel.setClipRegion({0, 0}, {200, 300});
    rowTemplate.setActive(false);
  }
  void initialize(int perLine, bool delayed = false) {
    widget::Grid& grid = slots.add<widget::Grid>();
    grid.cellWidth = 50;
    grid.cellHeight = 100;
    grid.itemsPerLine = perLine;
    reuse = &slots.add<UIGridReuse>();
    reuse->RowTemplate = rowTemplate;
    reuse->Initialize(
        [this](int index, Object& row) {
          ++filled;
          row.get<widget::Widget>()->setDepth(index);
        },
        delayed);
  }
  // What is seen: every shown row with its index, when it stands in that slot and was filled for it.
  std::string seen() {
    std::set<int> shown;
    for (const auto& row : reuse->LstItem()) {
      if (!row->object().active()) continue;
      const engine::Vec3 at = row->object().position();
      const int perLine = slots.get<widget::Grid>()->itemsPerLine;
      const int slot = int(std::lround(-at.y / 100)) * perLine + int(std::lround(at.x / 50));
      const bool right = slot == row->Index && row->object().get<widget::Widget>()->depth() == slot;
      EXPECT_TRUE(right && shown.insert(slot).second) << row->Index << " stands in slot " << slot;
    }
    if (shown.empty()) return "none";
    EXPECT_EQ(*shown.rbegin() - *shown.begin() + 1, int(shown.size())) << "a gap";
    return std::to_string(*shown.begin()) + " to " + std::to_string(*shown.rbegin());
  }
};

TEST_F(GridReuseTest, AFewRowsShowALongList) {
  initialize(1);
  reuse->ResetPosition(1000);
  frame();
  EXPECT_EQ(seen(), "0 to 4");
  EXPECT_EQ(reuse->DummyEnd()->position().y, -99900);
  reuse->MoveToLineImmediately(500, UIGridReuse::TOP);
  frame();
  EXPECT_EQ(seen(), "500 to 504");
  EXPECT_EQ(reuse->LstItem().size(), 5u);
  EXPECT_EQ(reuse->GetItemByIndex<UIGridReuseItem>(502)->Index, 502);
  EXPECT_FALSE(reuse->GetRowObjectByIndex(3));
  filled = 0;
  view.moveBy({0, 100});
  frame();
  EXPECT_EQ(seen(), "501 to 505");
  EXPECT_EQ(filled, 1) << "rows that stay are not filled again";
  reuse->Refresh();
  EXPECT_EQ(filled, 6);
}

TEST_F(GridReuseTest, WindowsFollowCountAndPlace) {
  initialize(4);
  struct Case {
    int count;
    int line;
    const char* seen;
    bool end;
  };
  const Case cases[] = {{7, 9, "0 to 6", true},
                        {0, 0, "none", false},
                        {1, 0, "0 to 0", false},
                        {100, 9, "36 to 55", true},
                        {100, 99, "88 to 99", true}};
  for (const Case& one : cases) {
    reuse->ResetPosition(one.count);
    frame(20);
    reuse->MoveToLineImmediately(one.line, UIGridReuse::TOP);
    frame();
    EXPECT_EQ(seen(), one.seen);
    EXPECT_EQ(bool(reuse->DummyEnd()), one.end);
  }
  // A list that shrinks below what is seen rolls back to its new end.
  reuse->Refresh(40);
  frame(20);
  EXPECT_EQ(seen(), "28 to 39");
  reuse->MoveToLineImmediately(5, UIGridReuse::CENTER);
  frame();
  EXPECT_EQ(seen(), "16 to 35");
}

// As when the window is made higher.
TEST_F(GridReuseTest, RowsFillAViewThatGrows) {
  initialize(1);
  reuse->ResetPosition(20);
  frame(20);
  EXPECT_EQ(seen(), "0 to 4");
  const auto above = [this] {
    return panel.clipRect().top() - widget::bounds(*reuse->DummyStart(), &list).max.y;
  };
  const float before = above();
  panel.setClipRegion({}, {200, 700});
  frame(20);
  EXPECT_EQ(seen(), "0 to 8");
  EXPECT_NEAR(above(), before, 1);
  // The end of the list stays at the end of the view.
  reuse->MoveToLineImmediately(19, UIGridReuse::BOTTOM);
  frame();
  panel.setClipRegion({}, {200, 1100});
  frame(20);
  EXPECT_EQ(seen(), "9 to 19");
}

TEST_F(GridReuseTest, ADragBetweenTwoRowsScrolls) {
  rowTemplate.get<widget::Widget>()->setHeight(80);
  rowTemplate.get<widget::Widget>()->fitCollider();
  initialize(1);
  reuse->ResetPosition(100);
  frame(20);
  const float before = list.position().y;
  down({0, 50});
  move({0, 90});
  move({0, 190});
  up({0, 190});
  EXPECT_GT(list.position().y, before + 50);
}

TEST_F(GridReuseTest, DelayedListsMakeOneRowAFrame) {
  initialize(1, true);
  reuse->ResetPosition(10);
  EXPECT_EQ(seen(), "0 to 0");
  frame();
  EXPECT_EQ(seen(), "0 to 1");
  frame(10);
  EXPECT_EQ(seen(), "0 to 4");
}

TEST_F(GridReuseTest, APressedRowStaysUntilItIsLetGo) {
  initialize(1);
  reuse->ResetPosition(100);
  frame(20);
  std::vector<int> pressed;
  reuse->CbItemPress = [&](int index, bool on) { pressed.push_back(on ? index : -index); };
  down({0, -60});
  const int held = pressed.at(0);
  move({0, 340});
  move({0, 740});
  const Ref<Object> row = reuse->GetRowObjectByIndex(held);
  ASSERT_TRUE(row);
  EXPECT_LT(held, reuse->StartIndex());
  up({0, 740});
  EXPECT_EQ(pressed.back(), -held);
  frame(20);
  EXPECT_FALSE(reuse->GetRowObjectByIndex(held));
}

}  // namespace
