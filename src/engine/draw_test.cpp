#include <gmock/gmock.h>

#include "engine/frame_list.h"
#include "engine/object.h"
#include "engine/world.h"

namespace engine {
namespace {

struct Block : Drawable {
  DrawOrder place;
  Paint paint;
  Color color;
  Rect area{-0.5f, -0.5f, 1, 1};
  std::vector<Rect> clips;
  DrawOrder order() const override { return place; }
  void draw(Canvas& canvas) override {
    for (const Rect& clip : clips) canvas.pushClip(clip);
    Shape shape;
    shape.quad(object().toWorld(), area, {0, 0, 1, 1}, color);
    canvas.shape(paint, shape);
  }
};

// A screen of 40 x 20 pixels over 4 x 2 world units.
struct DrawTest : testing::Test {
  World world;
  Camera& camera = addCamera("camera", 0);
  DrawTest() { Screen::resize(40, 20); }

  static Camera& addCamera(std::string_view name, float depth) {
    Camera& camera = Object::create(name).add<Camera>();
    camera.size = 1;
    camera.depth = depth;
    return camera;
  }
  static Block& add(Color color, Vec3 position = {}, DrawOrder place = {}) {
    Object& object = Object::create("block");
    object.setPosition(position);
    Block& block = object.add<Block>();
    block.color = color;
    block.place = place;
    return block;
  }
  static uint32_t pixel(const Picture& picture, int x, int y) {
    return picture.pixels[y * picture.width + x];
  }
};

constexpr Color red{1, 0, 0, 1}, green{0, 1, 0, 1};
constexpr uint32_t seenRed = 0xff0000ff, seenGreen = 0xff00ff00, seenBlue = 0xffff0000, black = 0xff000000;

TEST_F(DrawTest, ThingsStandWhereTheCameraSeesThem) {
  add(red, {1, 0.5f, 7});
  const Picture picture = Screen::draw();
  int seen = 0;
  for (int y = 0; y < 20; ++y)
    for (int x = 0; x < 40; ++x) {
      const bool inside = x >= 25 && x < 35 && y >= 0 && y < 10;
      EXPECT_EQ(pixel(picture, x, y), inside ? seenRed : black) << x << ' ' << y;
      seen += inside;
    }
  EXPECT_EQ(seen, 100);
}

TEST_F(DrawTest, OrderIsQueueThenZThenDepthThenTree) {
  struct Case {
    DrawOrder first, second;
    uint32_t above;
  };
  const Case cases[] = {{{3001, 9, 0}, {3000, 0, 5}, seenRed},
                        {{3000, 1, 5}, {3000, 0, 0}, seenGreen},
                        {{3000, 0, 5}, {3000, 0, 4}, seenRed},
                        {{3000, 0, 0}, {3000, 0, 0}, seenGreen}};
  for (const Case& one : cases) {
    Block &first = add(red, {}, one.first), &second = add(green, {}, one.second);
    EXPECT_EQ(pixel(Screen::draw(), 20, 10), one.above);
    first.object().setSiblingIndex(100);
    if (one.first.depth == one.second.depth && one.first.z == one.second.z)
      EXPECT_EQ(pixel(Screen::draw(), 20, 10), seenRed) << "moved behind its sibling";
    first.object().destroyNow();
    second.object().destroyNow();
  }
}

TEST_F(DrawTest, CamerasDrawTheirLayersByDepthIntoTheirViewport) {
  const int ui = layerByName("UI");
  Camera& upper = addCamera("upper", 1);
  upper.layers = 1ull << ui;
  upper.viewport = {0.5f, 0, 0.5f, 1};
  upper.object().setSiblingIndex(0);  // so that only its depth puts it above the other
  camera.layers = ~upper.layers;
  Block& block = add(green);
  block.object().setLayer(ui);
  add(red);
  add(red, {1, 0});  // where the upper camera shows the green one
  const Picture picture = Screen::draw();
  EXPECT_EQ(pixel(picture, 20, 10), seenRed);
  EXPECT_EQ(pixel(picture, 30, 10), seenGreen);
  camera.layers = upper.layers | 1;
  EXPECT_EQ(Camera::ofLayer(ui), Ref<Camera>(upper));

  for (int i = 0; i < 200; ++i) addCamera("one of too many", -1);
  EXPECT_EQ(Camera::all().size(), 100u);
  EXPECT_EQ(Camera::all().back(), Ref<Camera>(upper));
  EXPECT_EQ(layersFromText(layersToText(camera.layers)), camera.layers);
}

TEST_F(DrawTest, ClipsIntersectAndEndWithTheirDrawable) {
  Block& clipped = add(red);
  clipped.clips = {{-0.5f, -0.5f, 1, 0.5f}, {0, -5, 5, 10}};
  add(green, {-1, 0});
  const Picture picture = Screen::draw();
  EXPECT_EQ(pixel(picture, 22, 12), seenRed);
  EXPECT_EQ(pixel(picture, 22, 8), black);
  EXPECT_EQ(pixel(picture, 18, 12), black);
  EXPECT_EQ(pixel(picture, 10, 8), seenGreen);
}

TEST_F(DrawTest, PlacesGoFromWorldToScreenAndBack) {
  for (const bool orthographic : {true, false}) {
    camera.orthographic = orthographic;
    camera.viewport = {0.25f, 0, 0.5f, 0.5f};
    camera.object().setPosition({3, -2, -10});
    camera.object().setAngles({10, 20, 30});
    const Vec3 world{2.5f, -1.5f, 4};
    const Vec3 back = camera.screenToWorld(camera.worldToScreen(world));
    EXPECT_NEAR((back - world).length(), 0, 1e-4f);
  }
  camera.object().setAngles({});
  camera.orthographic = true;
  EXPECT_EQ(camera.worldToScreen({3, -2, 0}), Vec3(20, 5, 10));
}

TEST_F(DrawTest, EachBlendAndLookHasItsColour) {
  const TexturePtr half = Texture::make({1, 1, {0x80ff8040}}), full = Texture::make({1, 1, {seenRed}});
  const TexturePtr mask = Texture::make({2, 1, {0xff000000, 0x00000000}});
  struct Case {
    Paint paint;
    uint32_t expected;  // over red
  };
  const Case cases[] = {
      {{half}, 0xff80409f},
      {{half, Blend::additive}, 0xff8040ff},
      {{half, Blend::alpha, {.grey = true}}, 0xff3e3ebe},
      {{full, Blend::alpha, {.hueShift = 120}}, 0xffff2a18},
      {{full, Blend::alpha, {.saturation = 0}}, 0xff4c4c4c},
      {{full, Blend::alpha, {.value = 0.5f}}, 0xff000080},
      {{full, Blend::alpha, {.channels = true, .red = green}}, seenGreen},
  };
  add(red);
  Block& block = add({});
  for (const Case& one : cases) {
    block.paint = one.paint;
    const uint32_t seen = pixel(Screen::draw(), 20, 10);
    for (int shift = 0; shift < 32; shift += 8)
      EXPECT_NEAR(seen >> shift & 255, one.expected >> shift & 255, 2) << std::hex << seen;
  }
  block.paint = {Texture::make({2, 1, {seenBlue, seenBlue}}), Blend::alpha, {.mask = mask}};
  Picture picture = Screen::draw();
  EXPECT_EQ(pixel(picture, 16, 10), seenBlue);
  EXPECT_EQ(pixel(picture, 24, 10), seenRed);
  Picture narrow{10, 1, std::vector<uint32_t>(10)};  // as wide as the block on the screen
  narrow.pixels[5] = seenBlue;
  block.paint = {Texture::make(narrow), Blend::alpha, {.outline = true, .outlineColor = green}};
  picture = Screen::draw();
  for (const auto& [x, seen] : {std::pair(18, seenRed), {19, seenGreen}, {20, seenBlue}, {21, seenGreen}})
    EXPECT_EQ(pixel(picture, x, 10), seen) << x;
}

TEST_F(DrawTest, ACameraDrawsIntoATextureThatAnotherShows) {
  Camera& inner = addCamera("inner", 5);
  inner.target = Texture::target(10, 10);
  inner.layers = 1ull << layerByName("Dice");
  camera.layers = 1;
  Block& seen = add({0, 0, 1, 0.5f}, {-0.5f, 0});
  seen.object().setLayer(layerByName("Dice"));
  Block& shows = add({});
  shows.paint.texture = inner.target;
  const Picture picture = Screen::draw();
  EXPECT_EQ(pixel(picture, 17, 10), 0xff800000);
  EXPECT_EQ(pixel(picture, 23, 10), black);
  EXPECT_EQ(pixel(inner.target->picture(), 2, 5), 0x80ff0000);
}

TEST_F(DrawTest, NeighboursOfAKindShareABatchAndNothingChangesByItself) {
  const TexturePtr one = Texture::make({1, 1, {seenRed}}), other = Texture::make({1, 1, {seenBlue}});
  for (const TexturePtr& texture : {one, one, other, one}) add({}).paint.texture = texture;
  add({}, {50, 0}).paint.texture = other;  // out of sight
  FrameList first, second;
  recordFrame(first);
  EXPECT_EQ(first.batches.size(), 3u);
  EXPECT_EQ(first.vertices.size(), 16u);
  recordFrame(second);
  EXPECT_EQ(first, second);
  one->write({1, 1, {seenGreen}}, 0, 0);
  recordFrame(second);
  EXPECT_NE(first, second);
}

}  // namespace
}  // namespace engine
