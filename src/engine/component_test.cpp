/*
 * Checks that a component's methods can be called by name, at once or later, and that later calls
 * can repeat and be cancelled.
 */
#include "engine/component.h"

#include "engine/test_recorder.h"

namespace engine {
namespace {

using testing::ElementsAre;
using ComponentTest = RecorderTest;

TEST_F(ComponentTest, MethodsAreCalledByName) {
  EXPECT_EQ(object.send("Hear", std::string("hello")), 1);
  EXPECT_EQ(object.send("Unknown"), 0);
  object.send("Count", 2);
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("heard hello", "1", "started", "update", "2"));
  // Due between the next two frames: what the first records is thrown away, and the second has to
  // show the call.
  recorder.invoke("Hear", 0.15f);
  world.frame(0.1);
  take();
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("update", "heard "));
}

TEST_F(ComponentTest, DelayedCallsComeAlsoToInactiveObjectsUntilTheyAreCancelled) {
  recorder.invoke("Hear", 0.1f, 0.17f);
  recorder.invoke("Count", 0.1f);
  recorder.cancelInvoke("Count");
  object.setActive(false);
  take();
  // The calls are due at 0.1, 0.27, 0.44, 0.61, 0.78 and 0.95, six within this second.
  for (int i = 0; i < 10; ++i) world.frame(0.1);
  EXPECT_EQ(take(), std::vector<std::string>(6, "heard ")) << "late calls don't delay the next ones";
  recorder.cancelInvoke();
  for (int i = 0; i < 10; ++i) world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre());
}

}  // namespace
}  // namespace engine
