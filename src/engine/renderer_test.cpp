#include <gmock/gmock.h>

#include "engine/mesh.h"
#include "engine/object.h"
#include "engine/particles.h"
#include "engine/sprite_renderer.h"
#include "engine/world.h"

namespace engine {
namespace {

struct RendererTest : testing::Test {
  World world;
  Object& object = Object::create("thing");
  RendererTest() {
    Screen::resize(64, 36);
    Object::create("camera").add<Camera>().object().setPosition({0, 0, -10});
  }
  ~RendererTest() override { Screen::resize(1280, 720); }
  static uint32_t middle() {
    const Picture picture = Screen::draw();
    return picture.pixels[picture.height / 2 * picture.width + picture.width / 2];
  }
};

const TexturePtr& redTexture() {
  static const TexturePtr texture = Texture::make({2, 1, {0xff0000ff, 0xff0000ff}});
  return texture;
}

TEST_F(RendererTest, AnOwnMaterialLeavesTheSharedOneAlone) {
  const MaterialPtr shared = Material::make("Sprites/Default");
  auto& first = object.add<SpriteRenderer>();
  auto& second = Object::create("other").add<SpriteRenderer>();
  first.setSharedMaterial(shared);
  second.setSharedMaterial(shared);
  shared->queue = 3100;
  EXPECT_EQ(first.order().queue, 3100);
  first.material().queue = 3200;
  EXPECT_EQ(first.order().queue, 3200);
  EXPECT_EQ(second.order().queue, 3100);
  EXPECT_EQ(&first.material(), first.sharedMaterial().get());
  EXPECT_NE(first.sharedMaterial(), shared);
}

TEST_F(RendererTest, MaterialsShowByTheirPropertyNames) {
  auto& sprite = object.add<SpriteRenderer>();
  sprite.setSprite(SpriteImage::whole(redTexture()));
  object.setScale({100, 100, 1});
  const TexturePtr green = Texture::make({1, 1, {0xff00ff00}});
  struct Case {
    const char* shader;
    std::vector<std::pair<const char*, Properties::Value>> values;
    uint32_t expected;
  };
  const Case cases[] = {
      {"Sprites/Default", {}, 0xff0000ff},
      {"Sprites/Default", {{"_Color", Color{0.5f, 1, 1, 1}}}, 0xff000080},
      {"Sprites/Default", {{"_FillAmount", 0.25f}}, 0xff000000},
      {"Sprites/Default", {{"_MainTex", green}}, 0xff00ff00},
      {"Sprites/Default", {{"_Alpha", 1.f}}, 0xff0000ff},  // this shader has no such property
      {"Unlit/Transparent Colored GrayScale", {}, 0xff4d4d4d},
      {"Sprites/TeamTint", {{"_Alpha", 1.f}}, 0xff000000},
      {"Sprites/TeamTint", {{"_Val", 0.f}}, 0xff000000},
      {"Sprites/TeamTint", {{"_Sat", 0.f}}, 0xff4c4c4c},
      {"Characters/Colored", {{"_ColorR", Color{0, 0, 1, 1}}}, 0xffff0000},
  };
  for (const Case& one : cases) {
    const MaterialPtr material = Material::make(one.shader);
    sprite.setSharedMaterial(material);
    for (const auto& [name, value] : one.values) material->set(name, value);
    EXPECT_EQ(middle(), one.expected) << one.shader << std::hex << ' ' << middle();
    // The same values kept by the renderer itself look the same.
    sprite.setSharedMaterial(Material::make(one.shader));
    for (const auto& [name, value] : one.values) sprite.overrides.set(name, value);
    EXPECT_EQ(middle(), one.expected) << one.shader;
    sprite.overrides.clear();
  }
}

TEST_F(RendererTest, ADieShowsTheFaceThatIsTurnedToTheViewer) {
  object.setScale({20, 20, 20});
  auto& die = object.add<MeshRenderer>();
  die.mesh = Mesh::die();
  die.lit = false;
  Picture faces{3, 2, {}};
  for (uint32_t eyes = 1; eyes <= 6; ++eyes) faces.pixels.push_back(0xff000000 | eyes * 40);
  die.material().setTexture(Texture::make(faces));
  const std::pair<Vec3, int> cases[] = {{{0, 0, 0}, 2},   {{-90, 0, 0}, 1}, {{90, 0, 0}, 6},
                                        {{0, 90, 0}, 3},  {{0, -90, 0}, 4}, {{0, 180, 0}, 5},
                                        {{0, 0, 180}, 2}, {{180, 0, 0}, 5}};
  for (const auto& [angles, eyes] : cases) {
    object.setAngles(angles);
    EXPECT_NEAR((middle() & 255) / 40.0, eyes, 0.1) << angles.x << ' ' << angles.y << ' ' << angles.z;
  }
}

TEST_F(RendererTest, ParticlesLiveAsLongAsTheirNumbersSay) {
  struct Case {
    float delay, duration, lifetime, rate;
    int burst;
    bool emits;
    double life;  // of the whole effect
  };
  const Case cases[] = {{0.5f, 2, 1, 10, 0, true, 3.5},
                        {0.5f, 2, 1, 0, 5, true, 1.5},
                        {0, 1, 0.5f, 100, 3, true, 1.5},
                        {0.5f, 2, 1, 10, 5, false, 0}};
  for (const double frame : {0.03, 0.4}) {
    for (const Case& one : cases) {
      Object& effect = Object::create("effect");
      auto& particles = effect.add<ParticleSystem>();
      particles.startDelay = one.delay, particles.duration = one.duration, particles.lifetime = one.lifetime;
      particles.rate = one.rate, particles.burst = one.burst, particles.emits = one.emits;
      double lived = 0;
      while (particles.alive() && lived < 100) {
        world.frame(frame);
        lived += frame;
      }
      EXPECT_NEAR(lived, one.life, frame + 0.11) << one.delay << ' ' << one.rate << ' ' << frame;
      effect.destroyNow();
    }
  }
}

TEST_F(RendererTest, ALoopGoesOnUntilItIsStopped) {
  auto& particles = object.add<ParticleSystem>();
  particles.loop = true;
  particles.duration = 0.5f;
  particles.lifetime = 0.3f;
  particles.rate = 0;
  particles.burst = 4;
  for (int i = 0; i < 105; ++i) world.frame(0.01);
  EXPECT_EQ(particles.count(), 4u);
  world.frame(0.3);
  EXPECT_EQ(particles.count(), 0u);
  EXPECT_TRUE(particles.alive());
  particles.stop();
  EXPECT_FALSE(particles.alive());
  object.setActive(false);
  object.setActive(true);
  world.frame(0.01);
  EXPECT_EQ(particles.count(), 4u) << "activation plays it anew";
}

}  // namespace
}  // namespace engine
