// Labels that are filled by key, and labels whose lines end between words.
#include "ui/pavlek_localize.h"

#include <gtest/gtest.h>

#include "engine/template.h"
#include "engine/world.h"
#include "text/test_texts.h"
#include "ui/word_line.h"

namespace {

// Makes labels the way the game gets them: read into a hidden prototype, copied, and then shown.
// The table has a font size, 31, beside the text of "ok".
struct LocalizeTest : testing::Test {
  engine::World world;
  TestTexts texts{{{"ok", "Fine", "31"}, {"count", "{0} left"}}};
  engine::Object& prototype = engine::Object::create("prototype");

  // A copy, as engine::assets::instantiate makes it.
  engine::Ref<engine::Object> open(const std::string& xml) {
    prototype.setActive(false);
    engine::TemplateReader reader([&](std::string_view) { return std::optional(xml); });
    EXPECT_TRUE(reader.read(prototype, "test"));
    EXPECT_TRUE(reader.problems().empty());
    engine::Object& copy = prototype.instantiate();
    copy.setActive(true);
    return copy;
  }
};

TEST_F(LocalizeTest, TemplatesNameTheirTextsByKey) {
  const auto shown = open(R"(<object><label path="a" text="@ok"/><label path="b" text="ok"/></object>)");
  const auto a = shown->find("a")->get<widget::Label>();
  EXPECT_EQ(a->text(), "Fine");
  EXPECT_EQ(a->fontSize(), 31);
  // Without the @ the text is taken as it stands, though a key of that name exists.
  EXPECT_EQ(shown->find("b")->get<widget::Label>()->text(), "ok");
}

TEST_F(LocalizeTest, TheKeyFillsTheLabelUntilCodeDoes) {
  const auto shown = open(R"(<object><label path="a" text="@count"/></object>)");
  const auto localize = shown->find("a")->get<PavlekLocalize>();
  // Hiding and showing runs enabled(), which fills the label from its key unless code has written
  // a text.
  const auto refill = [&] {
    shown->setActive(false);
    shown->setActive(true);
    return localize->label()->text();
  };
  localize->key = "ok";
  EXPECT_EQ(refill(), "Fine");
  // Marks the text as written by code, so the key "ok" no longer comes through.
  localize->SetTextKeyArg("count", {3});
  EXPECT_EQ(refill(), "3 left");
  // Forcing fills from the key once more, without taking that mark away.
  localize->OnLocalize(true);
  EXPECT_EQ(refill(), "Fine");

  const auto other =
      open(R"(<object><label path="a" text="@ok"/></object>)")->find("a")->get<widget::Label>();
  // Bypasses the component, which notices at the next showing that "straight" differs from the
  // "Fine" it had put there.
  other->setText("straight");
  other->object().setActive(false);
  other->object().setActive(true);
  EXPECT_EQ(other->text(), "straight");
}

TEST_F(LocalizeTest, LinesEndBetweenWords) {
  const auto shown = open(R"(<object><label path="a" width="120" fontSize="20"/></object>)");
  const auto label = shown->find("a")->get<widget::Label>();
  label->object().add<PavlekWordLine>();
  // Two spaces become one and the empty line disappears.
  label->setText("one  two\n\nextraordinarily long words move");
  // The label itself breaks a word that is too wide. The next word has room behind the rest of it.
  EXPECT_EQ(label->text(), "one two\nextraordinarily long\nwords\nmove");
  label->setText("short");
  EXPECT_EQ(label->text(), "short");
}

}  // namespace
