#include "core/localised_sprites.h"

#include <gtest/gtest.h>

#include "core/resource_manager.h"
#include "engine/asset_mount.h"
#include "engine/sprite_renderer.h"
#include "engine/world.h"

namespace {

engine::assets::MountedFile png(std::string path, int width) {
  return {std::move(path), [width] {
            const auto file = engine::Picture{width, 1, std::vector<uint32_t>(width)}.encodePng();
            return std::optional(std::string(file.begin(), file.end()));
          }};
}

TEST(LocalisedSprites, TakeTheLanguagesSheetAndKeepTheirPlaceOnIt) {
  engine::World world;
  engine::assets::mount({png("Signs/go.png", 2), png("Signs/tree.png", 3), png("Sprite_en/go.png", 8)},
                        "none");
  ResourceManager::SetLangType(ResourceManager::LANGUAGE_TYPE::LT_THAI);
  auto& board = engine::Object::create("board");
  auto &tree = board.add<engine::SpriteRenderer>(),
       &sign = engine::Object::create("sign", &board).add<engine::SpriteRenderer>();
  tree.setPicture("Signs/tree");
  sign.setPicture("Signs/go");
  sign.object().setActive(false);
  AdjustSpriteRendererLocalizing(board);
  engine::assets::mount({}, {});
  EXPECT_EQ(sign.sprite()->texture->width(), 8);
  EXPECT_EQ(sign.sprite()->area.width, 2);
  EXPECT_EQ(tree.sprite()->texture->width(), 3);
}

}  // namespace
