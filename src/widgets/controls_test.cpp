#include <gmock/gmock.h>

#include "widgets/progress_bar.h"
#include "widgets/test_screen.h"
#include "widgets/text_input.h"
#include "widgets/toggle.h"

namespace widget {
namespace {

using namespace engine;
using testing::ElementsAre;

struct ControlsTest : testing::Test, TestScreen {};

TEST_F(ControlsTest, OneToggleOfAGroupIsOnUnlessCodeSaysOtherwise) {
  Toggle* toggles[3];
  for (int i = 0; i < 3; ++i) {
    toggles[i] = &box("tab", {i * 100.f, 0, 50, 50}).add<Toggle>();
    toggles[i]->group = i < 2 ? 1 : 0;
  }
  const auto values = [&] {
    std::string text;
    for (const Toggle* toggle : toggles) text += toggle->value() ? '1' : '0';
    return text;
  };
  tap({0, 0}), tap({200, 0});
  EXPECT_EQ(values(), "101");
  tap({100, 0}), tap({100, 0}), tap({200, 0});
  EXPECT_EQ(values(), "010");
  EXPECT_EQ(Toggle::active(1).get(), toggles[1]);
  toggles[1]->setValue(false);
  EXPECT_EQ(values(), "000");
}

TEST_F(ControlsTest, ABarTellsChangesOnly) {
  ProgressBar& bar = box("bar", {0, 0, 200, 20}).add<ProgressBar>();
  std::vector<float> told;
  bar.changed.add([&] { told.push_back(bar.value()); });
  bar.setValue(0.5f), bar.setValue(0.5f), bar.setValue(7), bar.setValue(0.25f, false);
  bar.setValue(ProgressBar::unset), bar.setValue(0);
  EXPECT_THAT(told, ElementsAre(0.5f, 1, 0));
}

TEST_F(ControlsTest, ASliderFollowsTheTouchOnItselfAndItsThumb) {
  Object& object = box("volume", {0, 0, 200, 20});
  Slider& slider = object.add<Slider>();
  slider.foreground = object.get<Widget>();
  slider.thumb = box("thumb", {0, 0, 30, 30}, 1);
  frame();
  down({-50, 0});
  EXPECT_NEAR(slider.value(), 0.25f, 0.001f);
  EXPECT_NEAR(slider.thumb->position().x, -50, 0.1f);
  up({0, 0});
  down({0, 10});
  move({500, 10});
  EXPECT_EQ(slider.value(), 1);
}

TEST_F(ControlsTest, TextIsEditedByCharacters) {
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
  EXPECT_TRUE(input.selected());
  const auto type = [&](std::string_view text) { Input::get().type(text), frame(); };
  const auto press = [&](Key key) { Input::get().press(key), frame(); };
  type("가나[b]");
  press(Key::home), press(Key::right), press(Key::backspace), type("é");
  press(Key::end), press(Key::backspace), press(Key::enter);
  EXPECT_THAT(told, ElementsAre("가나[b]", "나[b]", "é나[b]", "é나[b", "enter"));
  EXPECT_FALSE(input.selected());
  EXPECT_FALSE(Input::get().wantsText());
}

TEST_F(ControlsTest, ANumberIsTypedInPlaceOfTheOldOne) {
  TextInput& input = box("input", {0, 0, 400, 40}).add<TextInput>();
  input.validation = TextInput::Validation::digits, input.characterLimit = 2;
  const auto type = [&](std::string_view text) { Input::get().type(text), frame(); };
  input.setValue("17"), frame();
  tap({0, 0}), type("x");
  EXPECT_EQ(input.value(), "17");
  type("2"), type("4");
  EXPECT_EQ(input.value(), "24");
  input.setSelected(false), frame(), tap({0, 0});
  Input::get().press(Key::left), frame(), Input::get().press(Key::backspace), frame(), type("5");
  EXPECT_EQ(input.value(), "54");
}

TEST_F(ControlsTest, TextInputLetsInWhatItMay) {
  struct Case {
    TextInput::Validation validation;
    int limit;
    const char *text, *value;
  };
  const Case cases[] = {
      {TextInput::Validation::none, 0, "a\n\tb [x]", "ab [x]"},
      {TextInput::Validation::none, 3, "가나다라", "가나다"},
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
