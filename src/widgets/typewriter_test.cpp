#include "widgets/typewriter.h"

#include "widgets/test_widgets.h"

namespace widget {
namespace {

using TypewriterTest = WidgetTest;

TEST_F(TypewriterTest, WritesOneLetterAfterAnotherAndEndsOnce) {
  Label& label = add<Label>("label");
  label.setText("████");
  const auto isSeen = [&](int letter) {
    return pixel(engine::Screen::draw(), (letter * 2 - 3) * label.width() / 8, 0) != 0;
  };
  Typewriter& writer = label.object().add<Typewriter>();
  writer.lettersPerSecond = 10;
  int ends = 0;
  writer.finished.add([&] { ++ends; });
  world.frame(0.2);
  EXPECT_TRUE(writer.running() && isSeen(1) && !isSeen(2));
  world.frame(0.3);
  EXPECT_TRUE(ends == 1 && isSeen(3));
  writer.restart();
  writer.finish();
  writer.finish();
  EXPECT_EQ(ends, 2);
}

}  // namespace
}  // namespace widget
