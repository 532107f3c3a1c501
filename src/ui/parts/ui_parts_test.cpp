/*
 * Drives small parts of the user interface with simulated touches and counted frames, and checks
 * what they report or show. The drag test runs inside a playing game, once on a screen and once in
 * a popup, while the UiParts tests need only a test screen. Several tests collect callbacks in a
 * string or a list, so that one expectation covers their order and their number.
 */
#include "testing/playing.h"
#include "ui/gui_manager.h"
#include "ui/parts/animators.h"
#include "ui/parts/clip_parts.h"
#include "ui/parts/drag_items.h"
#include "ui/parts/effect_parts.h"
#include "ui/parts/label_layout.h"
#include "ui/parts/moving_texts.h"
#include "ui/parts/object_tools.h"
#include "ui/parts/state_controller.h"
#include "ui/popup_info.h"
#include "ui/ui_root_ex.h"
#include "widgets/make.h"
#include "widgets/test_screen.h"

namespace {

using namespace engine;
using namespace widget;
using testing::ElementsAre;

struct Card : GUIRuvDragDropItem {
  std::vector<std::string> told;
  void OnFinishMoveSpring() override { told.push_back("back"); }
  void ProcessOnDragDropRelease(GUIRuvDragDropItem* target) override {
    GUIRuvDragDropItem::ProcessOnDragDropRelease(target);
    // The release may be handled by another item than the row, so the name goes to the origin's
    // list, which is the one the test reads. A drop on the origin itself is not counted.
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
  panel.setDepth(91), panel.setClipping(Clipping::soft), panel.setClipRegion({}, {300, 300});
  list.add<ScrollView>();
  const auto card = [](Object& parent, const char* name, Vec2 place, Card::Type type) -> Card& {
    Sprite& face = addSprite(parent, "common", "frame_card");
    face.setSize(200, 140);
    face.object().setName(name), face.object().setPosition(place);
    addWidgetCollider(face.object());
    Card& made = face.object().add<Card>();
    made.Initialize(type, 0);
    return made;
  };
  Card& row = card(list, "held", {0, 75}, SKILL_LARGE);
  card(list, "second", {0, -75}, SKILL_LARGE), card(list, "third", {0, -225}, SKILL_LARGE);
  // The slots are children of top, not of the list, so its clipping does not touch them and a drop
  // there leaves the scroll view.
  card(top, "deck", {400, 100}, SKILL_SMALL_EQUIP), card(top, "mix", {400, -100}, SKILL_SMALL_MIX);
  row.object().add<DragScroll>();
  row.RegisterDropPossibleType(SKILL_SMALL_EQUIP);
  const Ref<Object> carried = DragDropRoot::find();
  ASSERT_TRUE(carried);

  drag("held", "deck"), pass(1);
  EXPECT_THAT(row.told, ElementsAre()) << "not held long enough";
  drag("held", "deck", 0.4);
  drag("held", "mix", 0.4);
  dragBy("held", {-400, 0}, 0.4);
  // Holding without moving adds nothing yet: the entries come from the deck, from mix, whose type
  // is not registered, and from the drag to nowhere.
  hold("held", 0.6), pass(1);
  EXPECT_THAT(row.told, ElementsAre("deck", "back", "back"));
  row.UsePressToDrag = true;
  hold("held", 0.6), pass(1);
  EXPECT_THAT(row.told, ElementsAre("deck", "back", "back", "back"));
  // A copy left behind, or a row that did not return to its list, would show in these counts.
  EXPECT_EQ(carried->childCount(), 0u);
  EXPECT_EQ(list.childCount(), 3u);
}

struct UiParts : testing::Test, TestScreen {
  Label& label(int width, int height) {
    Label& made = addChild(anchor, "label").add<Label>();
    made.setSize(width, height);
    return made;
  }
};

TEST_F(UiParts, ASwipeTellsItsDirectionsAndATapNone) {
  using enum DragEventReceiver::DIRECTION;
  std::vector<DragEventReceiver::DIRECTION> told;
  anchor.add<DragEventReceiver>()._cbDrag = [&](auto way) { told.push_back(way); };
  // Three swipes give three directions: 115 to the side is too short, 128 is enough, and the
  // slanted one tells both left and down.
  for (const Vec2 to : {Vec2{115, 0}, Vec2{128, 0}, Vec2{-200, -100}}) down({}), move({}), up(to);
  tap({500, 300});
  EXPECT_THAT(told, ElementsAre(TORIGHT, TOLEFT, TODOWN));
}

TEST_F(UiParts, IconsAndFramesFollowALabel) {
  Label& text = label(100, 30);
  text.setPivot(Pivot::left), text.object().setPosition({});
  Object &icon = box("icon", {0, 0, 20, 20}), &frame_ = box("frame", {0, 0, 20, 20});
  // Off while its parts are added, so that they have their targets before they are switched on.
  text.object().setActive(false);
  auto& resizer = text.object().add<GUIWidgetResizerFromLabel>();
  resizer._target = frame_.get<Widget>(), resizer._maxWidth = 200;
  text.object().add<GUILabelIconAttacher>().GetInfo() = {
      {icon.get<Widget>(), LabelIconAttacherInfo::ALIGN::RIGHT, {5, 0}}};
  text.object().setActive(true);
  for (const bool isLong : {true, false}) {
    text.setText(isLong ? "A text that is far too long for one line" : "Hi");
    frame(2);
    EXPECT_EQ(text.width() == 200, isLong);
    EXPECT_EQ(frame_.get<Widget>()->width(), text.width() + 20);
    // With the pivot at the left and at x = 0, the label ends at its own width; the long text
    // gives 200 + 5 = 205.
    EXPECT_EQ(icon.position().x, text.width() + 5);
  }
}

TEST_F(UiParts, OnlyATextThatDoesNotFitRuns) {
  Label& text = label(120, 30);
  text.object().add<ScrollLabel>()._removeNewLine = true;
  text.setText("A text that is\nfar too long");
  frame(3);
  const Ref<Object> running = text.object().findDeep("scroll_text");
  ASSERT_TRUE(running);
  EXPECT_EQ(running->get<Label>()->text(), "A text that is far too long");
  EXPECT_FALSE(text.isEnabled());
  const float before = running->position().x;
  frame(10);
  // Ten frames move it 30 to the left, so 3 in each.
  EXPECT_NEAR(running->position().x, before - 30, 0.01f);
  text.setText("Hi");
  EXPECT_TRUE(text.isEnabled());
  EXPECT_EQ(running->get<Label>()->text(), "");
}

TEST_F(UiParts, ATextListKeepsTheNewestOnTop) {
  Label& text = label(200, 50);
  auto& list = text.object().add<UITextListEx>();
  list.paragraphHistory = 6;
  frame();
  for (int i = 0; i < 7; ++i) list.Add(std::to_string(i));
  // Seven were added and six are kept, so "0" is gone. The label has room for two lines.
  EXPECT_EQ(text.text(), "6\n5");
  // Two of six lines are visible, which leaves four steps to scroll. Half of that skips 6 and 5; a
  // value of 2 counts as 1 and skips all four.
  list.setScrollValue(0.5f);
  EXPECT_EQ(text.text(), "4\n3");
  list.setScrollValue(2);
  EXPECT_EQ(text.text(), "2\n1");
  list.Clear(), list.Add("new");
  EXPECT_EQ(text.text(), "new");
}

TEST_F(UiParts, AFadeGoesThereAndBack) {
  Object& object = box("glow", {0, 0, 10, 10});
  int cycles = 0;
  object.add<TweenAlphaPingPong>().cycle.add([&] { ++cycles; });
  frame(25);
  EXPECT_NEAR(object.get<Widget>()->alpha(), 0.75f, 0.01f);
  frame(16);
  EXPECT_EQ(cycles, 1);
}

TEST_F(UiParts, AJumpBouncesBack) {
  Object& die = Object::create("die");
  std::vector<int> bounces;
  TweenJump& jump = TweenJump::Begin(die, 1, {}, {2, 0}, 1, 1, 2);
  jump.SetDelegate([&](int left, int, int) { bounces.push_back(left); });
  frame(5);
  EXPECT_NEAR(die.position().y, 1, 0.01f);
  frame(20);
  EXPECT_TRUE(jump.IsDone());
  // The delegate gets what is left at each bounce, counting down from 2; the end of the jump adds
  // no 0.
  EXPECT_THAT(bounces, ElementsAre(2, 1));
}

TEST_F(UiParts, StatesRunTheirActions) {
  enum class State { a, b, unknown };
  auto& states = anchor.add<StateController>();
  std::string told;
  states.ExitState(State::a, [&] { told += "-a"; });
  states.EnterState(State::b, [&] { told += "+b"; });
  states.UpdateState(State::b, [&] { told += "."; });
  states.InitializeState(State::a, true);
  // The second change to b must not run the enter action again.
  states.ChangeState(State::b), states.ChangeState(State::b), frame();
  states.ChangeState(State::unknown), frame();
  EXPECT_EQ(told, "-a+b..");
  EXPECT_EQ(states.PreState<State>(), State::b);
}

TEST_F(UiParts, ASkipJumpsAndIsToldOnce) {
  auto& player = anchor.add<ClipPlayer>();
  player.add(Clip::parse(R"(<clip name="ingame_my_turn" length="5"/>)"));
  AnimationSkipController skip;
  int told = 0;
  skip.SetCallback([&](const std::string&) { ++told; });
  skip.AddSkipEvent(player, "ingame_my_turn"), skip.Start();
  player.play("ingame_my_turn"), frame();
  EXPECT_EQ(told, 0);
  skip.CurrentAnimationSkip(player), frame(2);
  // The clip is 5 long and has barely begun, so only the skip can have caused the report.
  EXPECT_EQ(told, 1);
}

TEST_F(UiParts, FinishedEffectsSwitchOffAndPlayAgain) {
  Object& effect = Object::create("effect");
  Object &once = Object::create("once", &effect), &endless = Object::create("endless", &effect);
  once.add<ParticleSystem>(), endless.add<ParticleSystem>().loop = true;
  effect.add<ParticleSystemAutoDeactive>();
  frame(25);
  EXPECT_TRUE(!once.active() && endless.active());
  effect.setActive(false), effect.setActive(true), frame(2);
  EXPECT_TRUE(once.active());
}

TEST_F(UiParts, NamesAreBoundAtAnyDepth) {
  Object& outer = box("star", {});
  Object& inner = box("star", {}, 0, &outer);
  Ref<Object> first;
  std::vector<Ref<Widget>> all;
  // Both boxes are named "star": the single binding takes the outer one, while "ta" matches part
  // of the name and collects both, the inner first.
  BindProperty (*anchor.get<Panel>())("star", first).MultiContains("ta", all);
  EXPECT_EQ(first.get(), &outer);
  ASSERT_EQ(all.size(), 2u);
  EXPECT_EQ(&all[0]->object(), &inner);
}

TEST(CachedNumbers, AreCutOffAfterTwoPlaces) {
  std::string text;
  // Rounding would turn 12.345 into 12.35. As a float 3.07 lies slightly below that value, yet it
  // must not become 3.06. A negative number shows as zero.
  for (const float value : {12.345f, 3.07f, -1.f}) CachedNumbers::AppendLookup(text += ' ', value);
  EXPECT_EQ(text, " 12.34 3.07 0.00");
}

}  // namespace
