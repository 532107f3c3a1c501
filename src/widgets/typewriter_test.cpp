#include "widgets/typewriter.h"

#include "widgets/ui_test.h"

namespace widget {
namespace {

using TypewriterTest = UiTest;

TEST_F(TypewriterTest, EndsOnce) {
  Label& label = add<Label>("label");
  label.setText("abcd");
  Typewriter& writer = label.object().add<Typewriter>();
  writer.lettersPerSecond = 10;
  int ends = 0;
  writer.finished.add([&] { ++ends; });
  world.frame(0.2);
  EXPECT_TRUE(writer.running());
  world.frame(0.3);
  EXPECT_EQ(ends, 1);
  writer.restart();
  writer.finish();
  writer.finish();
  EXPECT_EQ(ends, 2);
}

}  // namespace
}  // namespace widget
