#include "engine/particles.h"
#include "widgets/test_widgets.h"
#include "widgets/texture.h"

namespace widget {
namespace {

using engine::Object;
using engine::Screen;
using engine::Vec2;
using engine::Vec3;
using testing::ElementsAre;

struct PanelTest : WidgetTest {
  Texture& block(std::string_view name, uint32_t rgb, Object* parent = nullptr, Vec3 place = {}) {
    Texture& made = add<Texture>(name, parent, place);
    made.setTexture(picture(1, 1, {rgb}));
    made.setSize(20, 20);
    return made;
  }
  static std::vector<std::string> names(const Panel& panel) {
    std::vector<std::string> all;
    for (const Widget* widget : panel.widgets()) all.push_back(widget->object().name());
    return all;
  }
  static constexpr uint32_t red = 0xFF0000, green = 0x00FF00, blue = 0x0000FF;
};

TEST_F(PanelTest, DepthThenTreeOrderAndPanelDepthAboveBoth) {
  Texture &a = block("a", red), &b = block("b", green), &c = block("c", red, &a.object());
  EXPECT_THAT(names(*panel), ElementsAre("a", "c", "b"));
  a.setDepth(5);
  EXPECT_THAT(names(*panel), ElementsAre("c", "b", "a"));
  c.setDepth(5);
  b.object().setSiblingIndex(0);
  EXPECT_THAT(names(*panel), ElementsAre("b", "a", "c"));

  Panel& under = add<Panel>("under");
  under.setDepth(-1);
  Texture& d = block("d", green, &under.object());
  d.setDepth(100);
  EXPECT_LT(d.drawRank(), b.drawRank());
  EXPECT_EQ(pixel(Screen::draw(), 0, 0), red);
  EXPECT_LT(under.firstQueue(), panel->firstQueue());
  under.setDepth(1);
  EXPECT_EQ(pixel(Screen::draw(), 0, 0), green);
  EXPECT_GT(under.firstQueue(), panel->firstQueue());
}

TEST_F(PanelTest, ParticlesLieOverTheirPanelAndBelowTheNext) {
  block("a", red);
  auto& spark = add<engine::ParticleSystem>("spark");
  spark.rate = 0;
  spark.burst = 1;
  spark.speed = 0;
  spark.size = 40;
  spark.endColor = {};
  spark.material().setTexture(picture(1, 1, {green}));
  world.frame(0.1);
  EXPECT_EQ(pixel(Screen::draw(), 0, 0), green);
  Panel& next = add<Panel>("next");
  next.setDepth(1);
  block("b", blue, &next.object());
  EXPECT_EQ(pixel(Screen::draw(), 0, 0), blue);
}

TEST_F(PanelTest, WidgetsFindTheirPanelAgain) {
  Object& row = Object::create("row", &root);
  block("a", red, &row);
  EXPECT_THAT(names(*panel), ElementsAre("a"));
  Panel& own = row.add<Panel>();
  EXPECT_THAT(names(*panel), ElementsAre());
  EXPECT_THAT(names(own), ElementsAre("a"));
  own.destroyNow();
  EXPECT_THAT(names(*panel), ElementsAre("a"));
  Panel& other = add<Panel>("other");
  row.setParent(&other.object());
  EXPECT_THAT(names(*panel), ElementsAre());
  EXPECT_THAT(names(other), ElementsAre("a"));
  other.setEnabled(false);
  EXPECT_EQ(pixel(Screen::draw(), 0, 0), 0u);
  other.setEnabled(true);
  EXPECT_EQ(pixel(Screen::draw(), 0, 0), red);
  row.find("a")->destroyNow();
  EXPECT_EQ(pixel(Screen::draw(), 0, 0), 0u);
}

TEST_F(PanelTest, AWidgetOnAnyObjectIsDrawn) {
  Object& alone = Object::create("alone");
  alone.setScale({0.1f, 0.1f, 1});
  block("a", green, &alone);
  EXPECT_EQ(pixel(Screen::draw(), 0, 0), green);
}

TEST_F(PanelTest, AlphaFadesWhatIsBelow) {
  Widget& row = add<Widget>("row");
  Panel& inner = add<Panel>("inner", &row.object());
  block("a", red, &inner.object());
  const auto seen = [&] { return pixel(Screen::draw(), 0, 0) >> 16; };
  EXPECT_EQ(seen(), 255u);
  row.setAlpha(0.5f);
  EXPECT_NEAR(seen(), 128, 1);
  inner.setAlpha(0.5f);
  EXPECT_NEAR(seen(), 64, 1);
  panel->setAlpha(0);
  EXPECT_EQ(seen(), 0u);
  panel->setAlpha(1);
  inner.setAlpha(1);
  row.setEnabled(false);
  EXPECT_EQ(seen(), 255u);
  row.setEnabled(true);
  EXPECT_NEAR(seen(), 128, 1);
  row.setAlpha(1);
  EXPECT_EQ(seen(), 255u);
}

TEST_F(PanelTest, ClipsNestAndScroll) {
  Panel& outer = add<Panel>("outer");
  outer.setClipping(Clipping::soft);
  outer.setClipRegion({0, 0}, {40, 40});
  Panel& inner = add<Panel>("inner", &outer.object());
  inner.setClipping(Clipping::soft);
  inner.setClipRegion({20, 0}, {40, 10});
  Texture& wide = block("wide", red, &inner.object());
  wide.setSize(128, 72);
  Texture& far = block("far", green, &inner.object(), {-50, 0, 0});
  const auto row = [&](int y) {
    const engine::Picture picture = Screen::draw();
    std::string seen;
    for (const int x : {-10, 2, 18, 22}) seen += pixel(picture, x, y) == red ? 'r' : '.';
    return seen;
  };
  EXPECT_EQ(row(0), ".rr.");
  EXPECT_EQ(row(10), "....");
  EXPECT_TRUE(wide.visible());
  EXPECT_FALSE(far.visible());
  // Scrolling moves the object one way and the offset the other.
  inner.object().setPosition({50, 0, 0});
  inner.setClipOffset({-50, 0});
  EXPECT_TRUE(far.visible());
  EXPECT_EQ(pixel(Screen::draw(), 5, 0), green);
  EXPECT_TRUE(inner.sees(inner.object().toWorld().point({-40, 0})));
  EXPECT_FALSE(inner.sees(inner.object().toWorld().point({10, 0})));
}

TEST_F(PanelTest, OnlyWhatChangedIsFilledAndHandlersMayChangeItAgain) {
  Texture &a = block("a", red), &b = block("b", red);
  std::string calls;
  a.postFill.add([&](Widget&) { calls += 'a'; });
  b.postFill.add([&](Widget&) { calls += 'b'; });
  a.dimensionsChanged.add([&](Widget& widget) { calls += std::to_string(widget.width()); });
  world.frame(0.1);
  world.frame(0.1);
  EXPECT_EQ(calls, "20ab");
  calls.clear();
  a.setAlpha(0.5f);
  b.object().setPosition({1, 0, 0});
  world.frame(0.1);
  EXPECT_EQ(calls, "");
  const int id = a.postFill.add([&](Widget&) { a.setWidth(30); });
  a.setWidth(25);
  world.frame(0.1);
  EXPECT_EQ(calls, "25a30a");
  a.postFill.remove(id);
  b.postFill.set([&](Widget& widget) { widget.object().destroyNow(); });
  b.setGrey(true);
  world.frame(0.1);
  EXPECT_THAT(names(*panel), ElementsAre("a"));
}

}  // namespace
}  // namespace widget
