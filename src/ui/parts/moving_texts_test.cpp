/*
 * Checks sliding, running and scrolled texts by stepping frames and comparing positions or the
 * visible lines. Ten frames make one second here, so a speed of 30 moves a text by 3 in each.
 * Results that depend on a moving label allow for a step or so, while changes of a text or a
 * scroll value are read without waiting.
 */
#include "ui/parts/moving_texts.h"

#include "ui/parts/test_parts.h"
#include "widgets/progress_bar.h"

namespace {

using namespace engine;
using namespace widget;
using testing::ElementsAre;

struct MovingTexts : PartsScreen {};

TEST_F(MovingTexts, LongTextsSlideAndACursorBlinks) {
  load(R"(<panel path="window" clipping="soft" clipSize="100,40">
      <label path="text" width="140" text="Long"/>
      <component class="PingPongLabel" _Label="window/text" _Speed="50"/></panel>
    <label path="typed" text="Hi"><component class="UILabelLoopCursorBlink" _blinkString="_"/></label>)");
  float least = 0, most = 0;
  std::set<std::string> typed;
  // The start is -50 + 70 + 4 = 24, and the tolerance leaves room for one step of 5.
  EXPECT_NEAR(at("window/text").position().x, 24, 5.1f);
  frame(8);
  for (int i = 0; i < 40; ++i) {
    least = std::min(least, at("window/text").position().x);
    most = std::max(most, at("window/text").position().x);
    typed.insert(the<Label>("typed").text());
    frame();
  }
  // The label turns once it has passed 24 on either side and finishes one more step after the
  // pause, hence about 30.
  EXPECT_NEAR(least, -30, 6);
  EXPECT_NEAR(most, 30, 6);
  EXPECT_THAT(typed, ElementsAre("Hi", "Hi_"));
}

TEST_F(MovingTexts, OnlyATextThatDoesNotFitRuns) {
  Label& text = label(120, 30);
  text.object().add<ScrollLabel>()._removeNewLine = true;
  text.setText("A text that is\nfar too long");
  // Time for the label to find its panel, which it looks for only from the next frame on.
  frame(3);
  const Ref<Object> running = text.object().findDeep("scroll_text");
  ASSERT_TRUE(running);
  EXPECT_EQ(running->get<Label>()->text(), "A text that is far too long");
  EXPECT_FALSE(text.isEnabled());
  const float before = running->position().x;
  frame(10);
  EXPECT_NEAR(running->position().x, before - 30, 0.01f);
  text.setText("Hi");
  // No frame is needed, because the change of text itself calls Reset().
  EXPECT_TRUE(text.isEnabled());
  EXPECT_EQ(running->get<Label>()->text(), "");
}

TEST_F(MovingTexts, ARunningTextStaysOnTopInACopyOfItsRow) {
  load(R"(<label path="row" width="60" text="A name that is too long"><component class="ScrollLabel"/></label>
    <panel path="carried" depth="9000"/>)");
  // The running text has to exist before the row is copied, or the copy would have nothing to
  // bring along.
  frame(3);
  Object& copy = at("row").instantiate(&at("carried"));
  frame(3);
  EXPECT_EQ(copy.allInChildren<Label>().size(), 3u) << "itself, the running text and its follower";
  EXPECT_EQ(copy.inChildren<Panel>()->depth(), 9001);
}

TEST_F(MovingTexts, ATextListKeepsTheNewestOnTop) {
  Label& text = label(200, 50);
  auto& list = text.object().add<UITextListEx>();
  list.paragraphHistory = 6;
  frame();
  for (int i = 0; i < 7; ++i) list.Add(std::to_string(i));
  // Seven were added and six are kept, so "0" is gone; the label has room for two lines.
  EXPECT_EQ(text.text(), "6\n5");
  list.setScrollValue(0.5f);
  // Four of the six lines are hidden, and half of that skips two.
  EXPECT_EQ(text.text(), "4\n3");
  list.setScrollValue(2);
  EXPECT_EQ(text.text(), "2\n1");
  // The scroll value stays at 1, but with a single line nothing is hidden, so the new text shows
  // all the same.
  list.Clear();
  list.Add("new");
  EXPECT_EQ(text.text(), "new");
}

TEST_F(MovingTexts, OnlyTheFirstLineOfAParagraphBeginsAtTheEdge) {
  Label& text = label(200, 400);
  auto& list = text.object().add<UITextListEx>();
  frame();
  const std::string said = "[FF0000]Ann[-]: hello hello hello hello hello Bob: I got it at a very fine place";
  list.Add(said);
  std::string together;
  int lines = 0;
  for (const auto part : std::views::split(text.text(), '\n')) {
    std::string line(part.begin(), part.end());
    EXPECT_EQ(line.starts_with("\u00A0"), lines++ > 0) << line;
    line.erase(0, line.find_first_not_of("\u00A0"));
    // Joined with single spaces, the lines must give the source again, which shows that no word is
    // lost or doubled at a break.
    together += (together.empty() ? "" : " ") + line;
  }
  EXPECT_GT(lines, 2);
  EXPECT_EQ(together, said);
  EXPECT_TRUE(text.wrap(text.text(), 10'000).text == text.text()) << "each fits";
}

TEST_F(MovingTexts, AChatIsScrolledByItsBarByDraggingAndByTheWheel) {
  load(R"(<scrollBar path="bar" at="200,0"/>
    <row path="chat" width="300" height="100"><label path="text" width="300" height="100" fontSize="20"/>
      <component class="UITextListEx" scrollBar="bar"/></row>)");
  auto& chat = the<UITextListEx>("chat");
  frame();
  // Counts down, so that "1" is the newest and the list reads 1 to 15 from the top. Five lines fit
  // and ten are hidden.
  for (int i = 15; i > 0; --i) chat.Add(std::to_string(i));
  the<ScrollBar>("bar").setValue(0.5f);
  EXPECT_EQ(the<Label>("chat/text").text(), "6\n7\n8\n9\n10");
  // The drag moves on by two lines, which is 0.2 of the ten hidden ones.
  swipe({0, -20}, {0, 40});
  EXPECT_EQ(the<Label>("chat/text").text(), "8\n9\n10\n11\n12");
  EXPECT_NEAR(the<ScrollBar>("bar").value(), 0.7f, 0.01f);
  // One step of the wheel goes back three lines, from a first line of 8 to 5.
  chat.onScroll(1);
  EXPECT_EQ(the<Label>("chat/text").text(), "5\n6\n7\n8\n9");
}

}  // namespace
