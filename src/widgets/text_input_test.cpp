#include "widgets/text_input.h"

#include <gmock/gmock.h>

#include "engine/composition.h"
#include "widgets/test_screen.h"

namespace widget {
namespace {

using namespace engine;
using testing::ElementsAre;

struct TextInputTest : testing::Test, TestScreen {};

TEST_F(TextInputTest, TextIsEditedByCharacters) {
  Object& object = box("input", {0, 0, 400, 40});
  Label& label = Object::create("label", &object).add<Label>();
  TextInput& input = object.add<TextInput>();
  input.placeholder = "name?";
  input.fieldsChanged();
  EXPECT_EQ(label.text(), "name?");
  std::vector<std::string> told;
  input.changed.add([&] { told.push_back(label.text()); });
  input.submitted.add([&] { told.push_back("enter"); });
  Input::get().type("lost");  // nobody asked for it
  frame();
  tap({0, 0});
  EXPECT_TRUE(input.selected() && Input::get().wantsText());
  const auto type = [&](std::string_view text) {
    Input::get().type(text);
    frame();
  };
  const auto press = [&](Key key) {
    Input::get().press(key);
    frame();
  };
  type("가나[b]");
  press(Key::home);
  press(Key::right);
  press(Key::backspace);
  type("é");
  press(Key::end);
  press(Key::backspace);
  press(Key::enter);
  EXPECT_THAT(told, ElementsAre("가나[b]", "나[b]", "é나[b]", "é나[b", "enter"));
  EXPECT_FALSE(input.selected());
  EXPECT_FALSE(Input::get().wantsText());
  tap({0, 0});
  type("s");
  tap({300, 0});
  EXPECT_EQ(input.value(), "é나[bs");
  EXPECT_FALSE(input.selected());
}

TEST_F(TextInputTest, EachPressDuringALongFrameCounts) {
  TextInput& input = box("input", {0, 0, 400, 40}).add<TextInput>();
  tap({0, 0});
  Input::get().type("dice");
  Input::get().press(Key::backspace);
  Input::get().press(Key::backspace);
  Input::get().type("ner");
  frame();
  EXPECT_EQ(input.value(), "diner");
}

TEST_F(TextInputTest, TheCaretNeverStandsInsideACharacter) {
  TextInput& input = box("input", {0, 0, 400, 40}).add<TextInput>();
  for (const std::string one :
       {"👨‍👩‍👧", "👍🏽", "❤️", "🇰🇷", "e\u0301", "ที่", "\u1100\u1161\u11A8"}) {
    input.setValue("x" + one + one + "y");
    tap({0, 0});
    input.setCaret(2 + one.size());
    input.move(-1);
    input.move(1);
    Input::get().press(Key::backspace);
    frame();
    EXPECT_EQ(input.value(), "x" + one + "y");
    Input::get().press(Key::remove);
    frame();
    EXPECT_EQ(input.value(), "xy");
  }
}

TEST_F(TextInputTest, WhatIsBeingComposedIsSeenAndNotLostByATapElsewhere) {
  Object& object = box("input", {0, 0, 400, 40});
  Label& label = Object::create("label", &object).add<Label>();
  TextInput& input = object.add<TextInput>();
  input.setValue("가다");
  tap({0, 0});
  input.move(-1);
  const auto compose = [&](std::string_view text) {
    Composition::get().set(text);
    frame();
  };
  compose("ㄴ");
  compose("나");
  EXPECT_EQ(label.text(), "가나다");
  EXPECT_EQ(input.value(), "가다");
  compose("");
  EXPECT_EQ(label.text(), "가다");
  compose("나");
  tap({300, 0});
  EXPECT_EQ(input.value(), "가나다");
  EXPECT_EQ(label.text(), "가나다");
  EXPECT_EQ(Composition::get().text(), "");
  EXPECT_TRUE(Composition::get().forgetTaken());
}

TEST_F(TextInputTest, ANumberIsTypedInPlaceOfTheOldOne) {
  TextInput& input = box("input", {0, 0, 400, 40}).add<TextInput>();
  input.validation = TextInput::Validation::digits;
  input.characterLimit = 2;
  const auto type = [&](std::string_view text) {
    Input::get().type(text);
    frame();
  };
  input.setValue("17");
  frame();
  tap({0, 0});
  type("x");
  EXPECT_EQ(input.value(), "17");
  type("2");
  type("4");
  type("6");
  EXPECT_EQ(input.value(), "24");
  input.setSelected(false);
  frame();
  tap({0, 0});
  Input::get().press(Key::left);
  frame();
  Input::get().press(Key::backspace);
  frame();
  type("5");
  EXPECT_EQ(input.value(), "54");
}

TEST_F(TextInputTest, LetsInWhatItMay) {
  struct Case {
    TextInput::Validation validation;
    int limit;
    const char *text, *value;
  };
  const Case cases[] = {
      {TextInput::Validation::none, 0, "a\n\tb [x]", "ab [x]"},
      {TextInput::Validation::none, 3, "가나다라", "가나다"},
      {TextInput::Validation::none, 2, "a👍🏽", "a"},
      {TextInput::Validation::digits, 0, "-1,234.5x", "12345"},
      {TextInput::Validation::names, 0, " Zoë  <b>王 1", "Zoë b王 1"},
      {TextInput::Validation::none, 0, "\x80half", "half"},
  };
  TextInput& input = box("input", {0, 0, 400, 40}).add<TextInput>();
  for (const Case& one : cases) {
    input.validation = one.validation;
    input.characterLimit = one.limit;
    input.setValue(one.text);
    EXPECT_EQ(input.value(), one.value);
  }
}

}  // namespace
}  // namespace widget
