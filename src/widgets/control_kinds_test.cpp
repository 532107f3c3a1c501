/*
 * Reads small templates and checks what the control kinds make of them: the parts and components
 * they add, where attributes on the whole end up, and how the results react to touches. Each test
 * feeds its text through a TemplateReader into a new object and then looks up children by path.
 */
#include <gmock/gmock.h>

#include "engine/template.h"
#include "widgets/button.h"
#include "widgets/grid.h"
#include "widgets/label.h"
#include "widgets/progress_bar.h"
#include "widgets/scroll_view.h"
#include "widgets/test_screen.h"
#include "widgets/text_input.h"
#include "widgets/toggle.h"

namespace widget {
namespace {

using namespace engine;

TEST(ControlKinds, BringWhatTheyAlwaysHave) {
  TestScreen screen;
  const std::string text = R"(<popup>
    <button path="Anchor/btn_ok" at="0,-200" width="200" text="ok"> <click target="sound" method="OnClick"/> </button>
    <toggle path="sound" at="0,-100" value="1"/>
    <tab path="tab/btn_all" text="all"/>
    <list path="ScrollView" width="300" height="200" cellHeight="50" itemsPerLine="2" movement="vertical"/>
    <list path="Scroll View" of="table" content="Table" spacing="0,5"/>
    <progress path="gage" value="0.5"/>
    <slider path="volume"/>
    <scrollBar path="bar"/>
    <camera path="Camera" layers="DEPTH1" depth="3"/>
    <input path="name" at="0,100" limit="12" validation="names" placeholder="name"/>
  </popup>)";
  // The reader gets this text whatever name it asks for, so the name given to read() doesn't
  // matter here.
  TemplateReader reader([&](std::string_view) { return std::optional(text); });
  Object& popup = Object::create("popup", &screen.root);
  reader.read(popup, "controls");
  // Fails if the reader reports a problem with the template, before the single controls are looked
  // at.
  EXPECT_THAT(reader.problems(), testing::IsEmpty());
  screen.frame();

  const Object& ok = *popup.find("Anchor/btn_ok");
  EXPECT_EQ(ok.find("label")->get<Label>()->text(), "ok");
  // The width stands on the button alone; touchArea() passes it on to the background.
  EXPECT_EQ(ok.find("background")->get<Widget>()->width(), 200);
  EXPECT_EQ(ok.get<Collider>()->size.x, 200);
  // The call names a toggle that comes later in the text, and it must be listed nevertheless.
  EXPECT_FALSE(ok.get<Button>()->clicked.empty());
  // The template sets the value to 1, so this is a real change, and the mark has to vanish.
  popup.find("sound")->get<Toggle>()->setValue(false);
  EXPECT_EQ(popup.find("sound/mark")->get<Widget>()->alpha(), 0);
  EXPECT_FALSE(popup.find("tab/btn_all/on")->active());
  EXPECT_EQ(popup.find("tab/btn_all/off/label")->get<Label>()->text(), "all");
  EXPECT_FALSE(popup.find("tab/btn_all/off/lock")->active());
  EXPECT_EQ(popup.find("ScrollView")->get<Panel>()->clipSize(), (Vec2{300, 200}));
  // Written on the list, but it has to arrive at the child that sets out the cells.
  EXPECT_EQ(popup.find("ScrollView/Grid")->get<Grid>()->itemsPerLine, 2);
  // Here the child is called "Table", so the attribute must follow the name given in `content`.
  EXPECT_EQ(popup.find("Scroll View/Table")->get<Table>()->spacing.y, 5);
  EXPECT_TRUE(popup.find("gage")->get<ProgressBar>()->foreground);
  EXPECT_TRUE(popup.find("volume")->get<Slider>()->thumb);
  EXPECT_TRUE(popup.find("bar")->get<ScrollBar>()->foreground);
  screen.tap({0, 100});
  EXPECT_TRUE(popup.find("name")->get<TextInput>()->selected());
  // The finger stays down, since a release would bring the button back to its normal size.
  screen.down({0, -200});
  screen.frame(2);
  EXPECT_LT(ok.scale().x, 1) << "it gives way to the finger";
}

// Where all depths are the same, the tree's order decides what is seen.
TEST(ControlKinds, AGreyCoverLiesBetweenAButtonsPictureAndItsWords) {
  TestScreen screen;
  const std::string text = R"(<button text="Buy"><disabled path="cover"/></button>)";
  TemplateReader reader([&](std::string_view) { return std::optional(text); });
  Object& button = Object::create("button", &screen.root);
  reader.read(button, "button");
  // The cover is read after the button has made its own parts, so without the move in its kind it
  // would come behind the label and hide the words.
  const size_t cover = button.find("cover")->siblingIndex();
  EXPECT_LT(button.find("background")->siblingIndex(), cover);
  EXPECT_LT(cover, button.find("label")->siblingIndex());
}

TEST(ControlKinds, AButtonsWordsAreDarkOnYellow) {
  TestScreen screen;
  const std::string text = R"(<button sprite="common/button_yellow" text="Take it"/>)";
  TemplateReader reader([&](std::string_view) { return std::optional(text); });
  Object& button = Object::create("button", &screen.root);
  reader.read(button, "button");
  // The ink's red is hexadecimal 24, which is 36 of 255 or about 0.14, while white letters would
  // have 1.
  EXPECT_LT(button.find("label")->get<Label>()->color().r, 0.5);
}

}  // namespace
}  // namespace widget
