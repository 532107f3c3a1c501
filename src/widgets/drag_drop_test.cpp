#include "widgets/drag_drop.h"

#include <gmock/gmock.h>

#include "widgets/scroll_view.h"
#include "widgets/test_screen.h"

namespace widget {
namespace {

using namespace engine;
using testing::ElementsAre;

std::vector<std::string> dropped;

struct DragDropTest : testing::Test, TestScreen {
  struct Row : DragDropItem {
    void onRelease(Ref<Object> surface) override {
      dropped.push_back(surface ? surface->name() : "nothing");
      DragDropItem::onRelease(surface);
    }
  };
  Object& dragged = Object::create("DragAndDropRoot", &root);
  Object& object = box("row", {0, 0, 100, 100});
  Row& row = object.add<Row>();

  DragDropTest() {
    dragged.add<DragDropRoot>();
    dragged.add<Panel>().setDepth(9);
    dropped.clear();
  }
};

TEST_F(DragDropTest, ACopyFollowsTheTouchToASurface) {
  row.cloneOnDrag = true;
  object.add<DragScroll>();
  box("slot", {300, 0, 100, 100});
  down({10, 10});
  move({50, 10});
  ASSERT_EQ(dragged.childCount(), 1u);
  const Object& copy = dragged.child(0);
  EXPECT_NEAR(copy.position().x, 40, 0.01f);
  move({310, 10});
  EXPECT_NEAR(copy.position().x, 300, 0.01f);
  EXPECT_EQ(object.position().x, 0);
  EXPECT_FALSE(row.isPressed());
  up({310, 10});
  down({10, 10});
  up({10, 300});
  EXPECT_THAT(dropped, ElementsAre("slot", "nothing"));
  frame();
  EXPECT_EQ(dragged.childCount(), 0u);
}

TEST_F(DragDropTest, ATouchThatIsTakenAwayDropsNothing) {
  box("slot", {300, 0, 100, 100});
  down({0, 0});
  move({300, 0});
  touch({300, 0}, TouchPhase::cancelled);
  down({0, 0});
  move({300, 0});
  Events::get().ignoreAll = true;
  frame();
  EXPECT_THAT(dropped, ElementsAre("nothing", "nothing"));
  EXPECT_EQ(object.position(), Vec3());
}

TEST_F(DragDropTest, TheRestrictionDecidesWhatStartsADrag) {
  struct Case {
    DragDropItem::Restriction restriction;
    Vec2 to;
    int heldFrames;
    bool starts;
  };
  using R = DragDropItem::Restriction;
  const Case cases[] = {
      {R::none, {20, 30}, 0, true},        {R::horizontal, {30, 20}, 0, true},
      {R::horizontal, {20, 30}, 0, false}, {R::vertical, {20, 30}, 0, true},
      {R::vertical, {30, 20}, 0, false},   {R::pressAndHold, {30, 0}, 0, false},
      {R::pressAndHold, {1, 0}, 4, true},
  };
  row.holdDelay = 0.3f;
  box("next", {300, 0, 100, 100});
  for (const Case& one : cases) {
    row.restriction = one.restriction;
    down({0, 0});
    frame(one.heldFrames);
    move(one.to);
    EXPECT_EQ(row.isDragging(), one.starts) << int(one.restriction) << ' ' << one.to.x;
    up(one.to);
    EXPECT_FALSE(row.isDragging());
    EXPECT_EQ(object.parent().get(), &anchor) << "it goes back";
    EXPECT_EQ(object.siblingIndex(), 0u) << "to its own place in the list";
    EXPECT_EQ(object.position(), Vec3());
  }
}

TEST_F(DragDropTest, ATapPicksUpAndTheNextOnePutsDown) {
  row.clickToDrag = true;
  box("slot", {300, 0, 100, 100});
  tap({0, 0});
  EXPECT_TRUE(row.isDragging());
  down({300, 0});
  EXPECT_NEAR(object.worldPosition().x * 360, 300, 1) << "it comes to the finger";
  up({300, 0});
  EXPECT_FALSE(row.isDragging());
  EXPECT_THAT(dropped, ElementsAre("slot"));
}

}  // namespace
}  // namespace widget
