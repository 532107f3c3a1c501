#include "widgets/toggle.h"

#include <gtest/gtest.h>

#include "widgets/test_screen.h"

namespace widget {
namespace {

using namespace engine;

struct ToggleTest : testing::Test, TestScreen {};

TEST_F(ToggleTest, OneToggleOfAGroupIsOnUnlessCodeSaysOtherwise) {
  Toggle* toggles[4];
  for (int i = 0; i < 4; ++i) {
    toggles[i] = &box("tab", {i * 100.f, 0, 50, 50}).add<Toggle>();
    toggles[i]->group = i < 2 ? 1 : 0;
  }
  const auto values = [&] {
    std::string text;
    for (const Toggle* toggle : toggles) text += toggle->value() ? '1' : '0';
    return text;
  };
  tap({0, 0});
  tap({200, 0});
  tap({300, 0});
  EXPECT_EQ(values(), "1011");
  tap({100, 0});
  tap({100, 0});
  tap({200, 0});
  EXPECT_EQ(values(), "0101");
  toggles[1]->setValue(false);
  EXPECT_EQ(values(), "0001");
}

}  // namespace
}  // namespace widget
