#include "ui/parts/drag_items.h"

#include "testing/playing.h"
#include "ui/gui_manager.h"
#include "ui/parts/test_parts.h"
#include "ui/popup_info.h"
#include "ui/ui_root_ex.h"
#include "widgets/make.h"

namespace {

using namespace engine;
using namespace widget;
using testing::ElementsAre;
using testing::IsEmpty;

struct Gestures : PartsScreen {};

struct Card : GUIRuvDragDropItem {
  std::vector<std::string> told;
  void OnFinishMoveSpring() override { told.push_back("back"); }
  void ProcessOnDragDropRelease(GUIRuvDragDropItem* target) override {
    GUIRuvDragDropItem::ProcessOnDragDropRelease(target);
    if (target && target != OriginItem())
      static_cast<Card*>(OriginItem())->told.push_back(target->object().name());
  }
};

struct Dragging : Playing, testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(Rows, Dragging, testing::Bool(),
                         [](const auto& info) { return info.param ? "InAPopup" : "OnAScreen"; });

TEST_P(Dragging, AHeldRowIsDraggedOntoASlotOrSpringsBack) {
  using enum Card::Type;
  if (GetParam()) open({.message = "Choose a card"});
  Object& top = addChild(
      GetParam() ? the("btn_ok").inParents<UIRootEx>()->object() : *GUIManager::Instance()->_goCurrentRootUI,
      "top");
  top.add<Panel>().setDepth(90);
  Object& list = addChild(top, "list");
  Panel& panel = list.add<Panel>();
  panel.setDepth(91);
  panel.setClipping(Clipping::soft);
  panel.setClipRegion({}, {300, 300});
  list.add<ScrollView>();
  const auto card = [](Object& parent, const char* name, Vec2 place, Card::Type type) -> Card& {
    Sprite& face = addSprite(parent, "common", "frame_card");
    face.setSize(200, 140);
    face.object().setName(name);
    face.object().setPosition(place);
    addWidgetCollider(face.object());
    Card& made = face.object().add<Card>();
    made.Initialize(type, 0);
    return made;
  };
  Card& row = card(list, "held", {0, 75}, SKILL_LARGE);
  card(list, "second", {0, -75}, SKILL_LARGE);
  card(list, "third", {0, -225}, SKILL_LARGE);
  card(top, "deck", {400, 100}, SKILL_SMALL_EQUIP);
  card(top, "mix", {400, -100}, SKILL_SMALL_MIX);
  row.object().add<DragScroll>();
  row.RegisterDropPossibleType(SKILL_SMALL_EQUIP);
  const Ref<Object> carried = DragDropRoot::find();
  ASSERT_TRUE(carried);

  drag("held", "deck");
  pass(1);
  EXPECT_THAT(row.told, ElementsAre()) << "not held long enough";
  drag("held", "deck", 0.4);
  drag("held", "mix", 0.4);
  dragBy("held", {-400, 0}, 0.4);
  hold("held", 0.6);
  pass(1);
  EXPECT_THAT(row.told, ElementsAre("deck", "back", "back"));
  row.UsePressToDrag = true;
  hold("held", 0.6);
  pass(1);
  EXPECT_THAT(row.told, ElementsAre("deck", "back", "back", "back"));
  EXPECT_EQ(carried->childCount(), 0u);
  EXPECT_EQ(list.childCount(), 3u);
}

TEST_F(Gestures, AGestureMovesTheStripOrTheListByHowItBegan) {
  const struct {
    Vec2 way, then;
    bool strip;
  } cases[] = {{{-80, 60}, {0, 100}, true}, {{-60, 60}, {-100, 0}, false}};
  for (const auto& [way, then, strip] : cases) {
    load(R"(<list path="list" width="300" height="300">
      <list path="strip" width="300" height="100" at="0,100" movement="horizontal">
        <row path="cell_{1..8}" at="-100,0" step="100,0" width="100" height="100">
          <component class="UIDragScrollViewEx"/></row></list>
      <widget path="rest" at="0,-350" width="300" height="800"/></list>)");
    const Vec2 from{0, 100};
    frame(2);
    down(from);
    move(from + way);
    move(from + way + then);
    frame(3);
    up(from + way + then);
    frame(10);
    EXPECT_EQ(at("list/strip").position().x < -20, strip);
    EXPECT_EQ(at("list").position().y > 20, !strip);
  }
}

TEST_F(Gestures, ATappedRowComesIntoView) {
  load(R"(<list path="list" width="300" height="250" clipCenter="0,-125" cellHeight="100" itemsPerLine="1">
    <row path="Grid/row_{1..6}" width="300" height="100" pivot="top">
      <component class="UIInScrollViewOnClick" sizeY="100"/></row></list>)");
  const auto topOf = [&](const char* row) { return at(row).worldPosition().y * 360; };
  frame(2);
  tap({0, -225});
  frame(20);
  EXPECT_NEAR(topOf("list/Grid/row_3"), -150, 1);
  tap({0, -25});
  frame(20);
  EXPECT_NEAR(topOf("list/Grid/row_1"), 0, 1);
}

TEST_F(Gestures, ASidewaysDragCountsByItsWeight) {
  for (const auto& [weight, starts] : {std::pair("2", true), std::pair("1", false)}) {
    load(R"(<row path="card" width="200" height="200">
      <component class="GUIRuvDragDropItem" cloneOnDrag="1" restriction="horizontal" _DeltaWeightX=")" +
         std::string(weight) + R"("/></row>)");
    frame();
    down({});
    move({40, -60});
    EXPECT_EQ(top->childCount(), starts ? 2u : 1u);
    up({40, -60});
    frame(20);
    EXPECT_EQ(top->childCount(), 1u);
  }
}

TEST_F(Gestures, ASwipeTellsItsDirectionsAndATapNone) {
  using enum DragEventReceiver::DIRECTION;
  std::vector<DragEventReceiver::DIRECTION> told;
  anchor.add<DragEventReceiver>()._cbDrag = [&](auto way) { told.push_back(way); };
  for (const Vec2 to : {Vec2{115, 0}, Vec2{128, 0}, Vec2{-200, -100}}) {
    down({});
    move({});
    up(to);
  }
  tap({500, 300});
  EXPECT_THAT(told, ElementsAre(TORIGHT, TOLEFT, TODOWN));

  down({});
  move({});
  touch({200, 0}, TouchPhase::began, 1);
  Input::get().touch(0, {640, 360}, TouchPhase::ended);  // in the same frame as the other finger
  touch({200, 0}, TouchPhase::ended, 1);
  told.clear();
  tap({500, 300});
  EXPECT_THAT(told, IsEmpty());
}

}  // namespace
