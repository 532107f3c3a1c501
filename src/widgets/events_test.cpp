#include <gmock/gmock.h>

#include "engine/physics.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/listener.h"
#include "widgets/test_screen.h"
#include "widgets/toggle.h"

namespace widget {
namespace {

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

struct EventsTest : testing::Test, TestScreen {
  std::vector<std::string> said;
  std::vector<std::string> take() { return std::exchange(said, {}); }
  std::string under(Vec2 place) {
    const Hit hit = hitTest(place + Vec2{640, 360});
    return hit.object ? hit.object->name() : "";
  }
  // Notes in `said` whatever happens to the object.
  Listener& hear(Object& object) {
    Listener& listener = Listener::of(object);
    const std::string name = object.name() + ' ';
    listener.press.add([=, this](Object&, bool on) { said.push_back(name + (on ? "press" : "release")); });
    listener.click.add([=, this](Object&) { said.push_back(name + "click"); });
    listener.dragStart.add([=, this](Object&) { said.push_back(name + "start"); });
    listener.drag.add([=, this](Object&, Vec2 by) { said.push_back(name + std::to_string(int(by.x))); });
    listener.dragEnd.add([=, this](Object&) { said.push_back(name + "end"); });
    return listener;
  }
};

TEST_F(EventsTest, TheUppermostUnderTheTouchIsHit) {
  box("low", {0, 0, 100, 100}, 1);
  Object& high = box("high", {50, 0, 100, 100}, 2);
  box("later", {50, 0, 20, 20}, 2);
  Object& popup = Object::create("popup", &root);
  popup.add<Panel>().setDepth(5);
  box("window", {200, 0, 100, 100}, -7, &popup);
  box("behind", {200, 0, 100, 100}, 9);
  Object& clipped = Object::create("clipped", &popup);
  Panel& panel = clipped.add<Panel>();
  panel.setDepth(6);
  panel.setClipping(Clipping::soft);
  panel.setClipRegion({0, -200}, {100, 100});
  box("row", {0, -200, 400, 100}, 0, &clipped);
  Object& models = Object::create("models", &root);
  Camera& upper = models.add<Camera>();
  upper.size = 1;
  upper.depth = 3;
  upper.layers = 1ull << layerByName("DEPTH1");
  models.add<EventCamera>();
  Object& above = box("above", {0, 200, 50, 50}, -9);
  above.setLayer(layerByName("DEPTH1"));
  box("below", {0, 200, 50, 50}, 99);
  frame();
  const std::pair<Vec2, const char*> cases[] = {
      {{-30, 0}, "low"},   {{20, 0}, "high"}, {{50, 0}, "later"},  {{200, 0}, "window"},
      {{30, -200}, "row"}, {{120, -200}, ""}, {{0, 200}, "above"}, {{-300, 0}, ""},
  };
  for (const auto& [place, name] : cases) EXPECT_EQ(under(place), name) << place.x << ' ' << place.y;
  high.add<Button>().setEnabled(false);
  EXPECT_EQ(under({20, 0}), "low") << "a disabled button lets touches through";
}

TEST_F(EventsTest, ThingsOfTheSceneAreTouchedThroughTheirOwnCameras) {
  Object& eyes = Object::create("Main Camera");
  eyes.setPosition({0, 0, -10});
  Camera& camera = eyes.add<Camera>();
  camera.size = 1;
  camera.depth = -1;
  EventCamera& sight = eyes.add<EventCamera>();
  Object& flat = Object::create("flat");
  flat.add<BoxCollider2D>().size = {0.5f, 0.5f};
  Object& solid = Object::create("solid");
  solid.add<BoxCollider>().size = {0.5f, 0.5f, 0.5f};
  box("widget", {90, 0, 100, 100});
  frame();
  sight.sees = EventCamera::Sees::flatThings;
  EXPECT_EQ(under({0, 0}), "flat");
  sight.sees = EventCamera::Sees::solidThings;
  EXPECT_EQ(under({0, 0}), "solid");
  EXPECT_EQ(under({80, 0}), "widget");
  hear(solid);
  tap({0, 0});
  EXPECT_THAT(take(), ElementsAre("solid press", "solid release", "solid click"));
  EXPECT_FALSE(Events::get().handling()) << "the board's own things leave the touch to the board";
}

TEST_F(EventsTest, ATouchIsToldInOrder) {
  hear(box("a", {0, 0, 100, 100}));
  hear(box("b", {200, 0, 100, 100}));
  struct Case {
    const char* what;
    std::function<void()> act;
    std::vector<std::string> heard;
  };
  const Case cases[] = {
      {"tap", [&] { tap({0, 0}); }, {"a press", "a release", "a click"}},
      {"trembling finger",
       [&] {
         down({0, 0});
         move({9, 0});
         up({9, 0});
       },
       {"a press", "a release", "a click"}},
      {"drag on the object",
       [&] {
         down({0, 0});
         move({20, 0});
         move({30, 0});
         frame();
         up({30, 0});
       },
       {"a press", "a start", "a 20", "a 10", "a release", "a end", "a click"}},
      {"drag away",
       [&] {
         down({0, 0});
         up({200, 0});
       },
       {"a press", "a start", "a 200", "a release", "a end"}},
      {"forced drag",
       [&] {
         down({0, 0});
         Events::get().forceDrag = true;
         move({3, 0});
         up({3, 0});
       },
       {"a press", "a start", "a 3", "a release", "a end"}},
      {"input goes off",
       [&] {
         down({0, 0});
         Events::get().ignoreAll = true;
         up({0, 0});
         tap({0, 0});
       },
       {"a press", "a release"}},
      {"input is back",
       [&] {
         Events::get().ignoreAll = false;
         tap({200, 0});
       },
       {"b press", "b release", "b click"}},
  };
  for (const Case& one : cases) {
    one.act();
    EXPECT_EQ(take(), one.heard) << one.what;
  }
}

TEST_F(EventsTest, WhatHasJustComeUnderTheFingerIsNotClicked) {
  Object& window = Object::create("window", &root);
  window.add<Panel>().setDepth(5);
  Object& pay = box("pay", {0, 0, 100, 100}, 0, &window);
  Object::create("label", &pay).add<Label>().setText("Pay 5");
  hear(pay);
  hear(box("other", {200, 0, 100, 100}, 0, &window));
  window.setActive(false);
  hear(box("price", {0, 0, 100, 100}));
  box("neighbour", {-75, 0, 50, 100});
  tap({-55, 0});
  tap({-45, 0});
  tap({-45, 0});
  const auto clicked = [this] { return std::ranges::count(take(), "price click"); };
  EXPECT_EQ(clicked(), 2);
  frame(20);
  window.setActive(true);
  frame();  // a server had to answer first
  tap({10, 0});
  EXPECT_THAT(take(), ElementsAre("pay press", "pay release"));
  tap({200, 0});
  EXPECT_THAT(take(), ElementsAre("other press", "other release", "other click"));
  frame(3);
  tap({10, 0});
  EXPECT_THAT(take(), ElementsAre("pay press", "pay release", "pay click"));
}

TEST_F(EventsTest, WhoTapsAheadHasTheButtonAsSoonAsItsCoverIsGone) {
  Object& cover = box("cover", {0, 0, 100, 100}, 1);
  hear(box("roll", {0, 0, 100, 100}));
  tap({0, 0});
  cover.setActive(false);
  frame();
  tap({0, 0});
  EXPECT_THAT(take(), ElementsAre("roll press", "roll release", "roll click"));
}

TEST_F(EventsTest, QuickTapsTurnARingOfCardsOneByOne) {
  Object* cards[2];
  for (int i = 0; i < 2; ++i) {
    cards[i] = &Object::create("card_" + std::to_string(i), &root);
    cards[i]->add<Panel>().setDepth(5 + i);
    hear(box("back_" + std::to_string(i), {0, 0, 100, 100}, 0, cards[i]));
  }
  tap({0, 0});
  cards[1]->setPosition({200, 0});
  frame();
  tap({0, 0});
  const auto heard = take();
  EXPECT_EQ(std::ranges::count(heard, "back_1 click"), 1);
  EXPECT_EQ(std::ranges::count(heard, "back_0 click"), 1);
}

TEST_F(EventsTest, AnAnimationOfManyShortStepsCanBeSkipped) {
  hear(box("ok", {0, 0, 100, 100}));
  tap({0, 0});
  take();
  int steps = 0;
  for (; take().empty() && steps < 8; ++steps) {
    Object& cover = Object::create("cover", &root);
    cover.add<Panel>().setDepth(5);
    hear(box("skip", {0, 0, 100, 100}, 0, &cover));
    frame();
    tap({0, 0});
    cover.destroyNow();
  }
  EXPECT_LT(steps, 5);
}

TEST_F(EventsTest, GlobalHandlersComeFirstThenControlsThenListeners) {
  Object& object = box("row", {0, 0, 100, 100});
  Toggle& toggle = object.add<Toggle>();
  hear(object).click.set([&](Object&) { said.push_back(toggle.value() ? "is on" : "is off"); });
  Events::get().clicked.add(
      [&](Object& which) { said.push_back(which.name() + (toggle.value() ? " was on" : " was off")); });
  tap({0, 0});
  EXPECT_THAT(take(), ElementsAre("row press", "row release", "row was off", "is on"));
}

TEST_F(EventsTest, HandlersMayDestroyTheirObject) {
  Object& object = box("a", {0, 0, 100, 100});
  hear(object).press.add([](Object& self, bool) { self.destroyNow(); });
  hear(object);
  tap({0, 0});
  EXPECT_THAT(take(), ElementsAre("a press", "a press"));
  tap({0, 0});
  EXPECT_THAT(take(), IsEmpty());
}

TEST_F(EventsTest, TheBoardCanSeeThatATouchIsTheWidgets) {
  box("a", {0, 0, 100, 100});
  down({0, 0});
  EXPECT_TRUE(Events::get().handling());
  EXPECT_EQ(Events::get().activePresses(), 1);
  up({300, 0});
  EXPECT_TRUE(Events::get().handling()) << "the board may ask on the release as well";
  EXPECT_EQ(Events::get().activePresses(), 0);
  down({300, 0});
  EXPECT_FALSE(Events::get().handling());
}

}  // namespace
}  // namespace widget
