#include "engine/template.h"
#include "testing/log_watch.h"
#include "widgets/test_widgets.h"
#include "widgets/texture.h"

namespace widget {
namespace {

// A picture of four squares, red, green, blue and white, on a widget twice its size. What is seen comes as
// one letter for each 8 x 8 pixels, the top row first.
struct ImageTest : WidgetTest {
  Texture& image = add<Texture>("image");
  ImageTest() {
    std::vector<uint32_t> rgb;
    for (int i = 0; i < 256; ++i) {
      const bool right = i % 16 >= 8, low = i / 16 >= 8;
      rgb.push_back(low ? right ? 0xFFFFFF : 0x0000FF : right ? 0x00FF00 : 0xFF0000);
    }
    image.setSize(32, 32);
    image.setTexture(picture(16, 16, rgb));
  }
  void flip(const std::string& way) {
    engine::TemplateReader reader([&](std::string_view) {
      return std::optional(R"(<object><object path="image" flip=")" + way + R"("/></object>)");
    });
    ASSERT_TRUE(reader.read(root, "flip"));
  }
  static std::string seen() {
    const engine::Picture drawn = engine::Screen::draw();
    const std::map<uint32_t, char> letters{
        {0, '.'}, {0xFF0000, 'r'}, {0x00FF00, 'g'}, {0x0000FF, 'b'}, {0xFFFFFF, 'w'}};
    std::string all;
    for (int y = 12; y >= -12; y -= 8) {
      for (int x = -12; x <= 12; x += 8)
        all += letters.contains(pixel(drawn, x, y)) ? letters.at(pixel(drawn, x, y)) : '?';
      all += '/';
    }
    return all;
  }
};

TEST_F(ImageTest, IsDrawnByItsTypeFlipFillAndBorder) {
  const auto with = [&](const char* expected, const std::function<void()>& change) {
    image.setDrawType(DrawType::simple);
    flip("none");
    image.setFillAmount(1);
    change();
    EXPECT_EQ(seen(), expected);
  };
  const auto filled = [&](float amount, FillDirection direction, bool fromTheEnd = false) {
    return [=, this] {
      image.setDrawType(DrawType::filled);
      image.setFillDirection(direction, fromTheEnd);
      image.setFillAmount(amount);
    };
  };
  with("rrgg/rrgg/bbww/bbww/", [] {});
  with("ggrr/ggrr/wwbb/wwbb/", [&] { flip("horizontal"); });
  with("bbww/bbww/rrgg/rrgg/", [&] { flip("vertical"); });
  with("wwbb/wwbb/ggrr/ggrr/", [&] { flip("both"); });
  with("rgrg/bwbw/rgrg/bwbw/", [&] { image.setDrawType(DrawType::tiled); });
  with("rrg./rrg./bbw./bbw./", filled(0.75f, FillDirection::horizontal));
  with(".rgg/.rgg/.bww/.bww/", filled(0.75f, FillDirection::horizontal, true));
  with("..../..../..../bbww/", filled(0.25f, FillDirection::vertical));
  with("..gg/..gg/..../..../", filled(0.25f, FillDirection::radial360));
  with("rr../rr../..../..../", filled(0.25f, FillDirection::radial360, true));
  image.setBorder({.left = 8});
  with("rggg/rggg/bwww/bwww/", [&] { image.setDrawType(DrawType::sliced); });
  with("gggr/gggr/wwwb/wwwb/", [&] {
    image.setDrawType(DrawType::sliced);
    flip("horizontal");
  });
  with("rgg./rgg./bww./bww./", [&] {
    filled(0.75f, FillDirection::horizontal)();
    image.setDrawType(DrawType::sliced);
  });
  image.setInner({28, 16}, {8, 32});
  with("rrrg/rrrg/bbbw/bbbw/", [&] { image.setDrawType(DrawType::innerSliced); });
}

// Each has 4096 tiles.
TEST_F(ImageTest, ThousandsOfTiledOnesAreNotAllDrawn) {
  expectError("too much is drawn");
  const engine::TexturePtr dot = picture(1, 1, {0xFF0000});
  std::vector<Texture*> all;
  for (int i = 0; i < 300; ++i) {
    all.push_back(&add<Texture>("tiled"));
    all.back()->setSize(64, 64);
    all.back()->setTexture(dot);
    all.back()->setDrawType(DrawType::tiled);
  }
  world.frame(0.1);
  for (Texture* one : all) one->object().setActive(one == all.back());
  image.object().setActive(false);
  EXPECT_EQ(seen(), "..../..../..../..../");
}

}  // namespace
}  // namespace widget
