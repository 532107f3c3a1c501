#include "widgets/label.h"

#include "widgets/test_widgets.h"

namespace widget {
namespace {

using engine::Vec2;

struct LabelTest : WidgetTest {
  Label& label = add<Label>("label");
  LabelTest() { label.setSize(1000, 100); }
  int widthOf(std::string_view text) const {
    return static_cast<int>(std::ceil(label.printedSize(text).x)) + 1;
  }
};

TEST_F(LabelTest, BreaksWhereALanguageAllowsIt) {
  struct Case {
    const char *widest, *text, *wrapped;
  };
  const Case cases[] = {
      {"one two", "one two three four", "one two\nthree\nfour"},
      {"one two", "one two\nthree", "one two\nthree"},
      {"one two", "one two three\n", "one two\nthree\n"},
      {"one", "one  two", "one\ntwo"},
      {"ab", "abcde", "ab\ncd\ne"},
      {"주사위", "주사위를굴려", "주사위\n를굴려"},
      {"주사위를 굴려", "주사위를 굴려서", "주사위를\n굴려서"},
      {"주사위를 굴려 도시", "주사위를 굴려 도시를", "주사위를 굴려\n도시를"},
      {"サイコ", "サイコロ。振る", "サイコ\nロ。振\nる"},
      {"掷骰子", "掷骰子，购", "掷骰\n子，购"},
      {"通行料", "通行「料」", "通行\n「料」"},
      {"ทอยลูกเต๋", "ทอยลูกเต๋า", "ทอยลูก\nเต๋า"},
      {"one two", "[ff0000]one[-] two [00ff00ff]three[-]", "[ff0000]one[-] two [00ff00ff]\nthree[-]"},
  };
  for (const Case& one : cases) {
    label.setWidth(1000);
    label.setWidth(widthOf(one.widest));
    EXPECT_EQ(label.wrap(one.text, 1000000).text, one.wrapped);
  }
  EXPECT_TRUE(label.wrap("one two three", 1000000).fits);
  EXPECT_FALSE(label.wrap("one two three", 24).fits);
}

TEST_F(LabelTest, CutsKoreanWordsOnlyWhereLinesAreFew) {
  label.setWidth(1000);
  label.setWidth(widthOf("가나 다"));
  const int line = label.finalFontSize();
  EXPECT_EQ(label.wrap("가나 다라 마바", 3 * line).text, "가나\n다라\n마바");
  EXPECT_EQ(label.wrap("가나 다라 마바", 2 * line).text, "가나 다\n라 마바");
}

TEST_F(LabelTest, ShrinksALittleRatherThanCutAKoreanWord) {
  label.setWidth(1000);
  const int wanted = label.finalFontSize();
  label.setSize(widthOf("가나 다라") - 3, 2 * wanted);
  label.setText("가나 다라 마바사");
  EXPECT_LT(label.finalFontSize(), wanted);
  EXPECT_GE(label.finalFontSize(), wanted * 0.8);
  label.setWidth(1000);
  label.setSize(widthOf("가나다라") - 3, 2 * wanted);
  label.setText("가나다라");
  EXPECT_LT(label.finalFontSize(), wanted) << "a single word";
  label.setWidth(1000);
  label.setSize(widthOf("가 나다라"), 2 * wanted);
  label.setText("가 나다라마바사아");
  EXPECT_EQ(label.finalFontSize(), wanted) << "words that are far too long are cut";
}

TEST_F(LabelTest, NoLastWordStandsAloneInTheMiddle) {
  label.setSize(widthOf("one two three"), 100);
  label.setText("one two three four");
  for (const auto& [alignment, longest] :
       {std::pair(Alignment::left, "one two three"), {Alignment::center, "three four"}}) {
    label.setAlignment(alignment);
    EXPECT_NEAR(label.printedSize().x, widthOf(longest), 2) << longest;
  }
  label.setWidth(1000);
  label.setWidth(widthOf("전속력으로"));
  label.setText("전속력으로 전진");
  EXPECT_NEAR(label.printedSize().x, widthOf("전속력으로"), 2) << "no word is cut for it";
}

TEST_F(LabelTest, PiledUpMarksStayNearTheirLetter) {
  std::string text = "o";
  for (int i = 0; i < 400; ++i) text += "\u0301";
  label.setSize(100, 10);
  label.setFontSize(10);
  label.setText(text);
  EXPECT_EQ(label.letterCount(), 1u);
  const engine::Picture drawn = engine::Screen::draw();
  int highest = -35;
  for (int y = -35; y < 36; ++y)
    for (int x = -64; x < 64; ++x)
      if (pixel(drawn, x, y) != 0) highest = y;
  EXPECT_TRUE(highest > 0 && highest < 25) << highest;
}

TEST_F(LabelTest, ColourCodesNestAndOtherBracketsStay) {
  struct Case {
    const char *text, *plain;
  };
  for (const Case& one : {Case{"[FF0000]a[00ff0080]b[-]c[-]d", "abcd"}, Case{"[-]x", "x"},
                          Case{"[b]x[/b] [12] [ff000] [gg0000]", "[b]x[/b] [12] [ff000] [gg0000]"},
                          Case{"[", "["}, Case{"[[ff0000]]", "[]"}}) {
    EXPECT_EQ(stripMarkup(one.text), one.plain);
    label.setText(one.text);
    EXPECT_EQ(label.letterCount(), std::string_view(one.plain).size()) << one.text;
  }
  // Each letter is a bar that fills its part of the line.
  label.setFontSize(40);
  label.setText("[ff0000]█[00ff00]█[-]█[-]█");
  const engine::Picture drawn = engine::Screen::draw();
  const float wide = label.printedSize().x / 4;
  std::vector<uint32_t> seen;
  for (const float at : {-1.5f, -0.5f, 0.5f, 1.5f})
    seen.push_back(pixel(drawn, static_cast<int>(at * wide), 0));
  EXPECT_THAT(seen, testing::ElementsAre(0xFF0000u, 0x00FF00u, 0xFF0000u, 0xFFFFFFu));
}

TEST_F(LabelTest, OverflowIsCurrentAtOnce) {
  label.setText("Some words for a label");
  EXPECT_EQ(label.finalFontSize(), 24);
  label.setSize(100, 24);
  EXPECT_LT(label.finalFontSize(), 24);
  EXPECT_LE(label.printedSize().x, 100.5f);
  EXPECT_EQ(label.width(), 100);

  label.setOverflow(Overflow::resizeHeight);
  const int lines = label.height() / 24;
  EXPECT_GT(lines, 1);
  EXPECT_EQ(label.width(), 100);
  label.setSpacing({0, 6});
  EXPECT_EQ(label.height(), lines * 30);

  label.setOverflow(Overflow::resizeFreely);
  EXPECT_EQ(label.height(), 30);
  const int before = label.width();
  label.setText("Some words for a label that grew");
  EXPECT_GT(label.width(), before);
  EXPECT_NEAR(label.endOfText().x, label.width() / 2.f, 1);

  label.setOverflow(Overflow::clamp);
  label.setSize(100, 24);
  EXPECT_EQ(label.finalFontSize(), 24);
  EXPECT_LT(label.letterCount(), label.text().size());
}

TEST_F(LabelTest, TextChangedSpeaksOfNewTextsOnly) {
  std::vector<std::string> heard;
  label.textChanged.add([&](const std::string& text) {
    heard.push_back(text);
    if (text == "b") label.setText("c");
  });
  label.setText("a");
  label.setText("a");
  label.setTextSilently("x");
  label.setText("b");
  EXPECT_THAT(heard, testing::ElementsAre("a", "b", "c"));
}

TEST_F(LabelTest, BrokenTextAndHugeLettersAreHarmless) {
  for (const std::string& text : {std::string("\xff\xc3"), std::string("a\0b", 3), std::string("\xe0\xb8"),
                                  std::string("\xf4\x90\x80\x80\t\x01"), std::string("\xcc\x81")}) {
    label.setText(text);
    engine::Screen::draw();
  }
  label.setFontSize(3000);
  label.setText("W");
  label.setSize(0, 0);
  engine::Screen::draw();
  label.setFontSize(24);
  label.setSize(1000, 100);
  label.setText("fine");
  EXPECT_EQ(label.letterCount(), 4u);
}

}  // namespace
}  // namespace widget
