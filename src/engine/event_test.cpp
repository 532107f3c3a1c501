/*
 * Checks that a routine raising an event is held up until its listeners are through, and that a
 * raise copes with listeners that come, go or throw. Time moves by hand through World::frame, so
 * the waits end at known steps.
 */
#include "engine/event.h"

#include <gmock/gmock.h>

#include "engine/world.h"
#include "testing/log_watch.h"

namespace engine {
namespace {

using testing::ElementsAre;

struct Purse {
  Event<int, std::string> paid;
  std::vector<std::string> done;
  Routine pay(int amount) {
    co_await paid(amount, "gold");
    done.push_back(std::to_string(amount));
  }
};

struct Hud : Component {
  std::vector<std::string> shown;
  Routine showPaid(int amount, std::string what) {
    co_await seconds(0.15);
    shown.push_back(std::to_string(amount) + ' ' + what);
  }
};

TEST(Event, LastsAsLongAsThoseWhoShowIt) {
  Purse purse;
  World world;
  startFree(purse.pay(1));
  EXPECT_THAT(purse.done, ElementsAre("1"));  // nobody watches

  Hud& hud = Object::create("hud").add<Hud>();
  std::vector<int> heard;
  Completion light;
  purse.paid.listen(hud, &Hud::showPaid);
  Subscription quick = purse.paid.listen([&](int amount, const std::string&) { heard.push_back(amount); });
  Subscription slow = purse.paid.listen([&](int, const std::string&) { return light; });
  startFree(purse.pay(2));
  // Two frames of 0.1 add up to 0.2, past the 0.15 that showPaid waits. After that only `light`
  // still holds up pay(2).
  world.frame(0.1);
  world.frame(0.1);
  EXPECT_THAT(hud.shown, ElementsAre("2 gold"));
  EXPECT_THAT(heard, ElementsAre(2));
  EXPECT_THAT(purse.done, ElementsAre("1"));
  light.complete();
  EXPECT_THAT(purse.done, ElementsAre("1", "2"));

  quick.end();
  slow.end();
  hud.destroyNow();
  // The Hud's listener has no Subscription to end: it goes with the component.
  EXPECT_FALSE(purse.paid.watched());
}

TEST(Event, ListenersMayComeGoAndFailWhileItIsRaised) {
  expectError("on purpose");
  auto event = std::make_unique<Event<>>();
  std::vector<std::string> heard;
  Subscription second, late;
  // Runs before `second`, so ending that one here keeps it from being called at all, while `late`
  // has to wait for a next raise. The throw must not keep `third` from its turn.
  Subscription first = event->listen([&] {
    heard.push_back("first");
    second.end();
    late = event->listen([&] { heard.push_back("late"); });
    throw std::runtime_error("on purpose");
  });
  second = event->listen([&] { heard.push_back("second"); });
  Subscription third = event->listen([&] {
    heard.push_back("third");
    event.reset();
  });
  (*event)();
  EXPECT_THAT(heard, ElementsAre("first", "third"));
}

}  // namespace
}  // namespace engine
