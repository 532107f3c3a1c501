/*
 * Drives the inspector with text lines alone and checks both the answers and the component behind
 * them. The lines build on each other: a component must be added before its fields can be set or
 * its methods called, and the wrong lines at the end need the `BlockDownTest` that was added
 * first.
 */
#include "devtools/inspector.h"

#include <gmock/gmock.h>

#include "devtools/map_tools.h"

namespace {

using devtools::inspect;
using testing::AllOf;
using testing::HasSubstr;

TEST(Inspector, PutsComponentsIntoTheSceneAndChangesThem) {
  engine::World world;
  // The outer `create` returns the child, so `list` refers to the object named "row", which the
  // path list/row reaches.
  engine::Object& list = engine::Object::create("row", &engine::Object::create("list"));
  EXPECT_THAT(inspect("BlockDownTest"), HasSubstr("the scene has no"));
  EXPECT_THAT(inspect("add BlockDownTest list/row"),
              AllOf(HasSubstr("_speed:0.02"), HasSubstr("_maxValue:0.5")));
  ASSERT_TRUE(list.get<devtools::BlockDownTest>());
  EXPECT_THAT(inspect("BlockDownTest._speed=0.25"), HasSubstr("_speed:0.25"));
  EXPECT_FLOAT_EQ(list.get<devtools::BlockDownTest>()->_speed, 0.25f);
  EXPECT_THAT(inspect("row"), AllOf(HasSubstr("BlockDownTest"), HasSubstr("_speed:0.25")));

  EXPECT_THAT(inspect("add MapTestController"), HasSubstr("dice.y:2"));
  EXPECT_THAT(inspect("MapTestController.dice.y=6"), HasSubstr("dice.y:6"));
  EXPECT_THAT(inspect("MapTestController.AddStackTrace \"here\""), HasSubstr(": here"));
  const struct {
    const char *line, *answer;
  } wrong[]{
      {"BlockDownTest._speed=fast", "is no number"},      {"BlockDownTest.depth=1", "has no field \"depth\""},
      {"BlockDownTest.Rise", "has no method Rise"},       {"add Nothing", "no component class Nothing"},
      {"add BlockDownTest nowhere", "no object nowhere"}, {"nowhere", "no object nowhere"}};
  // The line itself is printed on failure, which tells the cases apart.
  for (const auto& [line, answer] : wrong) EXPECT_THAT(inspect(line), HasSubstr(answer)) << line;
}

}  // namespace
