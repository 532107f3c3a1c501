/*
 * Checks that readPhases keeps arguments and lines, and that an unknown type or an argument that
 * is no number throws.
 */
#include "tutorial/lessons/tutorial_phase.h"

#include <gtest/gtest.h>

namespace {

TEST(TutorialPhases, AreReadWithTheirLines) {
  const auto phases = readPhases(R"([
    {"type": "SHOW_DIALOGUE", "args": ["a", 2], "endTriggers": [{"type": "TIME_END", "args": ["1.5"]}]},
    {"type": "HIDE_SPOT_LIGHT"}])");
  ASSERT_EQ(phases.size(), 2u);
  EXPECT_EQ(phases[0]._argList.number(1), 2);
  EXPECT_EQ(phases[0]._endTriggerList[0]._argList.decimal(0), 1.5);
  EXPECT_EQ(phases[1].lineCount, 3);
  EXPECT_THROW(readPhases(R"([{"type": "NOTHING"}])"), std::runtime_error);
  EXPECT_THROW(phases[0]._argList.number(0), std::invalid_argument);
}

}  // namespace
