#include "widgets/font.h"

#include "testing/log_watch.h"
#include "widgets/label.h"
#include "widgets/test_store.h"

namespace widget {
namespace {

using FontTest = StoreTest;

TEST_F(FontTest, BitmapFontsDrawTheirSprites) {
  Font::setLanguage("");
  Label& money = add<Label>("money");
  money.setFont("money");
  money.setFontSize(20);
  money.setOverflow(Overflow::resizeFreely);
  money.setText("0A");
  EXPECT_EQ(money.width(), 30);
  const engine::Picture drawn = engine::Screen::draw();
  EXPECT_EQ(pixel(drawn, -8, 0), 0xFF0000u);
  EXPECT_EQ(pixel(drawn, 10, 0), 0x00FF00u);

  Font::setLanguage("kr");  // whose "A" is as wide as a digit
  money.setText("0A0");
  EXPECT_EQ(money.width(), 60);
  Font::setLanguage("");
  money.setText("0A");
  EXPECT_EQ(money.width(), 30);
}

// Each login reads the fonts anew.
TEST_F(FontTest, AFormerFontLastsAsLongAsALabelDrawsIt) {
  const std::weak_ptr<Font> former = Font::named("money").weak_from_this();
  Label& money = add<Label>("money");
  money.setFont("money");
  money.setText("0A");
  engine::Screen::draw();
  Font::setLanguage("");
  EXPECT_FALSE(former.expired());
  engine::Screen::draw();
  money.setText("A0");
  engine::Screen::draw();
  EXPECT_TRUE(former.expired());
}

TEST_F(FontTest, ATextFromBeforeALoginIsDrawnInItsSizeAlsoForTheFirstTime) {
  Label& money = add<Label>("money");
  money.setFont("money");
  money.setText("0");
  money.printedSize();
  Font::setLanguage("");
  const engine::Picture drawn = engine::Screen::draw();
  EXPECT_EQ(pixel(drawn, 0, 0), 0xFF0000u);
  EXPECT_EQ(pixel(drawn, 30, 0), 0u);
}

TEST_F(FontTest, ManySizesOfLettersShareFewPages) {
  Font& font = Font::named("");
  std::vector<std::weak_ptr<engine::Texture>> pages;
  for (int size = 200; size <= 240; ++size)
    for (const char* letter : {"M", "W", "@", "Q", "m"}) {
      const engine::TexturePtr& page = font.picture(font.letter(letter), size).page;
      if (pages.empty() || pages.back().lock() != page) pages.push_back(page);
    }
  EXPECT_GT(pages.size(), 6u);
  EXPECT_LE(std::ranges::count_if(pages, [](const auto& page) { return !page.expired(); }), 6);
  EXPECT_NE(font.picture(font.letter("M"), 200).page, nullptr);
}

TEST_F(FontTest, AFloodOfLettersIsForgottenAndTakesNoMarksFromOthers) {
  const std::weak_ptr<Font> first = Font::allLetters().weak_from_this();
  const auto marked = [](int number) {
    std::string letter = "a";
    for (const int mark : {number % 64, number / 64 % 64, number / 4096})
      letter += {'\xCC', char(0x80 + mark)};
    return letter;
  };
  for (int number = 0; number < 70'000; ++number) Font::allLetters().letter(marked(number));
  EXPECT_TRUE(first.expired());
  EXPECT_EQ(Font::allLetters().letter(marked(70'001)).text, marked(70'001));
}

TEST_F(FontTest, AListNamesOnlyFontsOfThisMachine) {
  expectError("font odd: \"../money.ttf\" is left out");
  expectError("font odd: \"NotoSans-Bold.ttf -1\" is left out");
  std::ofstream(folder / "odd.font") << "../money.ttf\nNotoSans-Bold.ttf -1\n";
  engine::assets::setFolder(folder.string());
  const float usual = Font::named("").letter("A").advance;
  EXPECT_GT(usual, 0);
  EXPECT_EQ(Font::named("odd").letter("A").advance, usual);
}

}  // namespace
}  // namespace widget
