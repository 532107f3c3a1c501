#include <filesystem>
#include <fstream>
#include <random>

#include "engine/assets.h"
#include "engine/atlas.h"
#include "engine/clip.h"
#include "engine/template.h"
#include "widgets/collider.h"
#include "widgets/font.h"
#include "widgets/label.h"
#include "widgets/sprite.h"
#include "widgets/ui_test.h"

namespace widget {
namespace {

// A store with one atlas: a framed plate, and digits of a bitmap font whose "A" is a unit sign.
struct KindsTest : UiTest {
  const std::string before = engine::assets::folder();
  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("widgets" + std::to_string(std::random_device()()));

  KindsTest() {
    engine::Picture sheet{40, 10, std::vector<uint32_t>(400, 0xFF0000FF)};
    for (int i = 0; i < 400; ++i)
      if (i % 40 >= 30) sheet.pixels[i] = 0xFF00FF00;
    engine::Atlas atlas;
    const auto add = [&](std::string name, engine::Rect area, float border) {
      atlas.sprites[name] = {name, nullptr, area, {border, border, border, border}, {}, 100};
    };
    add("plate", {0, 0, 20, 10}, 2);
    add("0", {20, 0, 10, 10}, 0);
    add("A", {30, 0, 5, 10}, 0);
    std::filesystem::create_directories(folder / "Atlas");
    const auto png = sheet.encodePng();
    const auto write = [&](const std::string& name) {
      std::ofstream(folder / "Atlas" / (name + ".png"), std::ios::binary)
          .write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
      std::ofstream(folder / "Atlas" / (name + ".xml")) << atlas.write();
    };
    write("money");
    atlas.sprites = {{"A", atlas.sprites["0"]}};
    write("money_kr");
    engine::assets::setFolder(folder.string());
  }
  ~KindsTest() override {
    engine::assets::setFolder(before);
    std::filesystem::remove_all(folder);
  }
};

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

TEST_F(KindsTest, BitmapFontsDrawTheirSprites) {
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

TEST_F(KindsTest, AnUnknownSpriteDrawsNothing) {
  Sprite& sprite = add<Sprite>("sprite");
  sprite.set("money/plate");
  EXPECT_TRUE(sprite.valid());
  sprite.set("nothing");
  EXPECT_FALSE(sprite.valid());
  EXPECT_EQ(pixel(engine::Screen::draw(), 0, 0), 0u);
  sprite.setName("");
  EXPECT_FALSE(sprite.valid());
}

}  // namespace
}  // namespace widget
