/*
 * Calls OnPress directly to check when a tap closes things, in which order, and for which owners.
 */
#include "match/hud/empty_click.h"

#include <gmock/gmock.h>

#include "app/game_global.h"

namespace {

std::vector<std::string> closed;

// Stands in for the player's hand; its method is reached by the registered name.
struct Hand : engine::Component {
  void close() { closed.push_back("card"); }
};
const engine::ComponentClass<Hand> registered{"EmptyClickTestHand", {{"Empty_Click", &Hand::close}}};

TEST(EmptyClick, ClosesTheCardAndThenTheWidgetsOnRelease) {
  engine::World world;
  engine::Object& place = engine::Object::create("Empty_Click");
  auto& catcher = place.add<Empty_Click>();
  auto &hand = place.add<Hand>(), &gone = place.add<Hand>();
  // The second registration must have no effect, so "widget" is expected once.
  for (int twice = 0; twice < 2; ++twice) catcher.AddPressDelegate(hand, [] { closed.push_back("widget"); });
  catcher.AddPressDelegate(gone, [] { closed.push_back("gone"); });
  // Its callback stays in the list but must not run.
  gone.destroyNow();

  catcher.OnPress(false);  // no hand yet
  catcher.SkillHud = &hand;
  catcher.OnPress(true);
  // In the tutorial even a release closes nothing.
  global().takeRole({.learns = true});
  catcher.OnPress(false);
  EXPECT_THAT(closed, testing::IsEmpty());
  global().takeRole({});
  catcher.OnPress(false);
  // The card comes first, then the widgets.
  EXPECT_THAT(std::exchange(closed, {}), testing::ElementsAre("card", "widget"));
}

}  // namespace
