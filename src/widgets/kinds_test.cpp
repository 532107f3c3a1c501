#include "engine/clip.h"
#include "engine/template.h"
#include "widgets/collider.h"
#include "widgets/label.h"
#include "widgets/sprite.h"
#include "widgets/test_store.h"

namespace widget {
namespace {

using KindsTest = StoreTest;

TEST_F(KindsTest, BringWhatSuchThingsHave) {
  engine::TemplateReader reader([](std::string_view) {
    return std::optional<std::string>(R"(<popup>
      <anchor path="AnchorTopRight"/>
      <sprite path="Anchor/own" sprite="money/plate"/>
      <sprite path="Anchor/wide" sprite="money/plate" width="90" height="30"/>
      <label path="Anchor/title" text="Title" fontSize="20"/>
      <label path="Anchor/text" text="A longer text" width="60"/>
      <row path="Anchor/row" width="50" height="8"/>
    </popup>)");
  });
  engine::Object& popup = engine::Object::create("popup", &root);
  ASSERT_TRUE(reader.read(popup, "popup"));
  EXPECT_THAT(reader.problems(), testing::ElementsAre());
  world.frame(0.1);
  const auto at = [&](std::string_view path) -> Widget& { return *popup.find(path)->get<Widget>(); };
  EXPECT_EQ(popup.find("AnchorTopRight")->get<Anchor>()->side, Side::topRight);
  EXPECT_EQ(at("Anchor/own").width(), 20);
  EXPECT_EQ(popup.find("Anchor/wide")->get<Sprite>()->drawType(), DrawType::sliced);
  EXPECT_EQ(popup.find("Anchor/title")->get<Label>()->overflow(), Overflow::resizeFreely);
  EXPECT_EQ(at("Anchor/text").height(), 24);
  EXPECT_LT(at("Anchor/own").depth(), at("Anchor/wide").depth());
  EXPECT_EQ(popup.find("Anchor/row")->get<Collider>()->size, engine::Vec3(50, 8, 0));
  EXPECT_TRUE(popup.get<engine::ClipPlayer>()->play("common_popup_in"));
}

}  // namespace
}  // namespace widget
