#include "engine/broker.h"

#include <gmock/gmock.h>

#include "engine/world.h"

namespace engine {
namespace {

struct Listener : Component {};

struct Base {
  int value = 0;
};
struct Derived : Base {};

TEST(Broker, ReachesThoseWhoListenToTheClass) {
  World world;
  Listener& listener = Object::create("listener").add<Listener>();
  std::vector<int> heard;
  Broker broker, other;
  broker.publish(Base{1});
  broker.listen<Base>(listener, [&](const Base& message) { heard.push_back(message.value); });
  other.publish(Base{2});
  broker.publish(Derived{{3}});
  broker.publish(Base{4});
  broker.publish<Base>(Derived{{5}});
  EXPECT_THAT(heard, testing::ElementsAre(4, 5));
}

}  // namespace
}  // namespace engine
