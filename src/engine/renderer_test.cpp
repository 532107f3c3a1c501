/*
 * Tests how renderers share, copy and override materials, and which colour the shader properties
 * lead to in the drawn picture. The first two tests read values back from the material, without
 * drawing. The last one puts a table of shaders and values on one red sprite and compares the
 * colour at the middle, once with the values in the material and once with the same values in the
 * renderer's `overrides`.
 */
#include "engine/renderer.h"

#include <gtest/gtest.h>

#include "engine/clip.h"
#include "engine/sprite_renderer.h"
#include "engine/test_view.h"

namespace engine {
namespace {

using RendererTest = ViewTest;

// Made at the first call and shared from then on. The bytes of a pixel run alpha, blue, green, red
// from the highest down, so 0xff0000ff is opaque red and 0xffff0000 blue.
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
  // The first call of `material` puts a copy in place of the shared material. So 3200 reaches
  // `first` alone, while `second` stays at the 3100 set on the shared one.
  first.material().queue = 3200;
  EXPECT_EQ(first.order().queue, 3200);
  EXPECT_EQ(second.order().queue, 3100);
  EXPECT_EQ(&first.material(), first.sharedMaterial().get());
  EXPECT_NE(first.sharedMaterial(), shared);
}

TEST_F(RendererTest, AClipBeginsWithAnEmptyPictureThatWasFull) {
  auto& sprite = object.add<SpriteRenderer>();
  sprite.setSharedMaterial(Material::make("Sprites/Default"));
  auto& player = object.add<ClipPlayer>();
  player.add(Clip::parse("<clip name='fill'><move _FillAmount='0:0 1:1'/></clip>"));
  player.sample("fill", 0);
  // The 1 is the fallback for a missing value. If the clip had written nothing at time 0, this
  // would give 1 and fail.
  EXPECT_EQ(sprite.material().get<float>("_FillAmount", 1), 0);
}

TEST_F(RendererTest, MaterialsShowByTheirPropertyNames) {
  auto& sprite = object.add<SpriteRenderer>();
  sprite.setSprite(SpriteImage::whole(redTexture()));
  object.setScale({100, 100, 1});
  const TexturePtr green = Texture::make({1, 1, {0xff00ff00}}), blue = Texture::make({1, 1, {0xffff0000}});
  Picture hole{20, 1, std::vector<uint32_t>(20, 0xff0000ff)};
  // Pixels 8 to 12 of the 20 become clear. The middle lies among them, so the outline case can
  // show its blue there only if the outline reaches into the hole.
  std::fill_n(&hole.pixels[8], 5, 0);
  struct Case {
    const char* shader;
    std::vector<std::pair<const char*, Properties::Value>> values;
    uint32_t expected;
  };
  // The sprite is red, so a case without `_MainTex` shows what becomes of pure red: `_Color` with
  // 0.5 for red halves 255 to 127.5, which is expected rounded up as 0x80. For Characters/Colored,
  // a red, green or blue texture picks `_ColorR`, `_ColorG` or `_ColorB`.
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
      {"Characters/Colored", {{"_MainTex", green}, {"_ColorG", Color{1, 0, 0, 1}}}, 0xff0000ff},
      {"Characters/Colored", {{"_MainTex", blue}, {"_ColorB", Color{0, 1, 0, 1}}}, 0xff00ff00},
      {"Effects/ParticleScaleAlphaAdditive", {{"_TintColor", Color{0.25f, 1, 1, 0.5f}}}, 0xff000080},
      {"Custom/SimpleSpriteOutline",
       {{"_MainTex", Texture::make(hole)}, {"_OutLineSpread", 0.5f}, {"_Color", Color{0, 0, 1, 1}}},
       0xffff0000},
  };
  for (const Case& one : cases) {
    const MaterialPtr material = Material::make(one.shader);
    sprite.setSharedMaterial(material);
    // Set after the sprite has got the material, so this also checks that a later change to a
    // shared material shows.
    for (const auto& [name, value] : one.values) material->set(name, value);
    EXPECT_EQ(middle(), one.expected) << one.shader << std::hex << ' ' << middle();
    // The same values kept by the renderer itself look the same.
    sprite.setSharedMaterial(Material::make(one.shader));
    // The material is a fresh one by now, so what the first half has set can't make this half
    // pass.
    for (const auto& [name, value] : one.values) sprite.overrides.set(name, value);
    EXPECT_EQ(middle(), one.expected) << one.shader;
    // The sprite serves all cases; values left here would colour the next one.
    sprite.overrides.clear();
  }
}

}  // namespace
}  // namespace engine
